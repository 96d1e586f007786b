/*
 * Builds the developer page in code: three columns of buttons on the left, and camera preview,
 * video player and log on the right. The controller is made first, because the buttons call its
 * methods and the later steps store in it the panels, scripts and labels it works with. This code
 * only wires things together; what a button does is up to the controller. The editor for stored
 * values is added last and starts hidden.
 */
#include "admin/devtools/ParseDevScene.h"

#include "admin/LogPanel.h"
#include "admin/ToolElements.h"
#include "admin/devtools/GameDataStoreEditor.h"
#include "admin/devtools/ParseDevSceneController.h"
#include "admin/devtools/ParseDevUICameraPreview.h"
#include "admin/devtools/ParseDevUIVideoPlayer.h"
#include "engine/audio/AudioListener.h"
#include "engine/render/Camera.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/catalogue/ActivityBase.h"
#include "pose/detector/PoseDetectionConfig.h"

using Controller = ParseDevSceneController;

static constexpr float margin = 32;
static constexpr float columnWidth = 440;
static constexpr float titleHeight = 110;
// Three columns with a margin before, between and after them: 3 * 472 + 32 = 1448, which is where
// the results begin.
static constexpr float buttonsWidth = 3 * (columnWidth + margin) + margin;
static constexpr float pictureHeight = 540;
static constexpr glm::vec2 editorSize {1080, 1180};

namespace {

// Pairs a caption with a method of the controller, so that a section can be written as a table.
// The handlers take no arguments and return nothing.
struct Entry {
    const char* text;
    void (Controller::*handler)();
};

void AddSection(
    Controller& controller, ElementParent column, const char* heading, std::initializer_list<Entry> entries) {
    Tool::AddHeading(column, heading);
    // The handler is copied into the callback because the table is gone once the section is built.
    // The controller is held by reference and has to live as long as the buttons.
    for (const Entry& entry : entries)
        Tool::AddButton(
            column, entry.text, [&controller, handler = entry.handler] { (controller.*handler)(); });
}

LineLayout& AddButtonColumn(ElementParent screen, int index) {
    // The columns start one width and one margin apart: the third one, with index 2, begins at 32
    // + 2 * 472 = 976.
    const glm::vec2 corner(margin + float(index) * (columnWidth + margin), titleHeight);
    return Tool::AddStack(screen, TopLeft(corner, {columnWidth, 0}), "Buttons");
}

// The order of the entries is the order on the page. For the second column it also matters to the
// code, as its first button is looked up below.
void AddButtons(Controller& controller, ElementParent screen) {
    LineLayout& first = AddButtonColumn(screen, 0);
    AddSection(controller, first, "Backend",
        {{"Log In Anonymously", &Controller::LoginAnonymouslyButtonPressed},
            {"Log Out", &Controller::LogoutButtonPressed},
            {"Create Session", &Controller::CreateSessionButtonDidPressed},
            {"Get Personal Best", &Controller::GetPersonalBestButtonDidPressed},
            {"Upload File", &Controller::UploadFileButtonPressed},
            {"View Session", &Controller::ViewSessionPressed},
            {"Fetch Remote Config", &Controller::FetchRemoteConfig},
            {"Send Conversion Event", &Controller::SendBranchConversionEvents}});
    AddSection(controller, first, "Trials",
        {{"Satisfaction Survey", &Controller::TriggerVqmSurvey},
            {"Jump Testbed", &Controller::OpenZedudeJumpTestbed},
            {"Throw Exception", &Controller::ThrowExceptionButtonPressed},
            {"Crash Deliberately", &Controller::CrashDeliberatelyButtonPressed}});

    LineLayout& second = AddButtonColumn(screen, 1);
    AddSection(controller, second, "Recording",
        {{"Start Recording", &Controller::ToggleRecordingButtonPressed},
            {"Play / Stop Last Video", &Controller::GetSessionVideoButtonPressed},
            {"Export Last Video", &Controller::ExportLastRecordedVideoButtonPressed},
            {"Export Thumbnail", &Controller::ExportLastRecordedVideoThumbnailButtonPressed},
            {"Save Screenshot", &Controller::DownloadScreenshotButtonPressed},
            {"Upload Waiting Files", &Controller::TriggerUploadManagerButtonPressed},
            {"List Session Files", &Controller::ListLocalDirectoryFilesButtonPressed},
            {"Delete Session Files", &Controller::ClearCacheDirectoryFilesButtonPressed}});
    // Finds the first button of the column, so "Start Recording" has to stay at the top; otherwise
    // the controller would hold the label of another button.
    controller.toggleRecordingButtonText = second.object().FindInChildren<Button>()->label;

    LineLayout& third = AddButtonColumn(screen, 2);
    AddSection(controller, third, "Stored on this device",
        {{"Edit GameDataStore", &Controller::GameDataStoreEditorButtonPressed},
            {"Log GameDataStore", &Controller::GetSessionVideoThumbnailButtonPressed},
            {"New User Seed", &Controller::NewUserSeed},
            {"Clear Player Prefs", &Controller::ClearPlayerPrefsButtonPressed},
            {"Clear Downloaded Games", &Controller::ClearAddressableCaches},
            {"Check Available Space", &Controller::CheckAvailableSpace}});
    AddSection(controller, third, "Speed and quality",
        {{"Measure Pose Models", &Controller::GetPoseDetectionFPS},
            {"Current Pose Model", &Controller::GetCurrentPoseDetectionConfig},
            {"Next Pose Model", &Controller::SwitchPoseDetectionModel},
            {"Current Quality", &Controller::GetQualityLevel},
            {"Decrease Quality", &Controller::DecreaseQualityLevel},
            {"Increase Quality", &Controller::IncreaseQualityLevel}});
}

// Returns the picture and not the black panel around it; callers reach the panel as the picture's
// parent.
UIImage& AddPicturePanel(ElementParent stack, const char* name) {
    ShapeImage& panel =
        AddPanel(stack, {.color = black, .cornerRadius = 0, .place = TopStrip(pictureHeight), .name = name});
    return AddPicture(panel, {});
}

void AddCameraPreview(Controller& controller, ElementParent stack) {
    UIImage& image = AddPicturePanel(stack, "CameraPreview");
    // The controller keeps the whole panel, so switching that object off takes the black ground
    // away together with the picture.
    controller.cameraPreview = *image.object().parent();
    controller.cameraPreviewScript = controller.cameraPreview->Add<ParseDevUICameraPreview>();
    controller.cameraPreviewScript->rawImage = image;
    // The fitter sits on the picture, so that the panel keeps its fixed height while the picture
    // inside can follow the shape of the camera image.
    controller.cameraPreviewScript->aspectFitter = image.object().Add<AspectRatioFitter>();
}

void AddVideoPlayer(Controller& controller, ElementParent stack) {
    UIImage& image = AddPicturePanel(stack, "VideoPlayer");
    controller.videoPlayer = *image.object().parent();
    controller.videoPlayerScript = controller.videoPlayer->Add<ParseDevUIVideoPlayer>();
    // The player and the script that uses it share the panel's object, while the picture that
    // shows the video is a child of it.
    controller.videoPlayerScript->videoPlayer = controller.videoPlayer->Add<VideoPlayer>();
    controller.videoPlayerScript->display = image;
}

// An activity put together by hand, with the id of ZedudeJump but a scene and a name of its own.
// Code that goes by the id alone cannot tell it from the game.
std::shared_ptr<ActivityBase> JumpTestbed() {
    const auto testbed = std::make_shared<ActivityBase>();
    testbed->id = GameId::ZedudeJump;
    testbed->name = "Jump Testbed";
    testbed->sceneName = "ZedudeJumpTestbed";
    return testbed;
}

} // namespace

void BuildParseDevScene(SceneObject& scene) {
    // Comes before the screen, since the functions below take the controller by reference and fill
    // in its fields.
    Controller& controller = scene.Add("ParseDevSceneController").Add<Controller>();
    controller.poseDetectionConfig = PoseDetectionConfig::Shared();
    controller.zedudeJumpTestbed = JumpTestbed();

    SceneObject& camera = scene.Add("Main Camera");
    camera.Add<AudioListener>();
    Canvas& screen = AddScreen(scene);
    screen.space = CanvasSpace::Camera; // so that a recording shows the page
    // A canvas in camera space is drawn through a camera, so it has to be given one.
    screen.camera = camera.Add<Camera>();
    Tool::SetUpScreen(screen.object());

    AddLabel(screen,
        {.text = "Developer scene (D closes it)", .place = TopLeft(glm::vec2(margin)), .name = "Title"});
    AddButtons(controller, screen);
    // Begins where the three button columns end and takes the rest of the width.
    LineLayout& results = Tool::AddStack(screen, Stretched(buttonsWidth, margin, margin, margin), "Results");
    // The order of these calls is the order in the stack. The two pictures have a height of 540
    // each, and the log comes last to fill what remains.
    AddCameraPreview(controller, results);
    AddVideoPlayer(controller, results);
    controller.messagePanel = LogPanel::AddTo(results, LogPanel::Newest::Last, Stretched());
    Tool::FillRestOfStack(*controller.messagePanel);
    // Placed at the top right, where it covers part of the results when shown, and therefore
    // hidden at first. The controller holds its object rather than the editor component, because
    // showing and hiding works on the object.
    controller.gameDataStoreEditor =
        GameDataStoreEditor::AddTo(screen, TopRight(glm::vec2(margin), editorSize)).object();
    controller.gameDataStoreEditor->SetActive(false);
}
