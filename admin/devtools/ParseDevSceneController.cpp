/*
 * Answers the buttons of the developer scene, each starting one trial and writing what came of it
 * as lines in a single message text. OnStart opens the backend, reports who is logged in and
 * begins to report upload tasks; OnFrame then brings the panel, the record button and the camera
 * preview in line with the text and with isRecording. The handlers that wait are coroutines that
 * catch their own failures and turn them into lines. Recording leaves behind a session id and a
 * video path, which playing, exporting and thumbnails work from, so these answer with a message
 * until a recording exists.
 */
#include "admin/devtools/ParseDevSceneController.h"

#include "admin/LogPanel.h"
#include "admin/devtools/GameDataStoreFields.h"
#include "admin/devtools/ParseDevUICameraPreview.h"
#include "admin/devtools/ParseDevUIVideoPlayer.h"
#include "backend/ParseCurrentUser.h"
#include "backend/ParseGraphQLManager.h"
#include "backend/generated/CreateGameSession.h"
#include "backend/generated/GetUserBestScoreAndSessionsCount.h"
#include "engine/async/Waits.h"
#include "engine/core/DataFolder.h"
#include "engine/core/Names.h"
#include "engine/core/Random.h"
#include "engine/device/Device.h"
#include "engine/input/Clipboard.h"
#include "engine/net/Http.h"
#include "engine/render/Camera.h"
#include "engine/render/Image.h"
#include "engine/render/RenderQuality.h"
#include "engine/render/Screen.h"
#include "engine/storage/JsonRecord.h"
#include "engine/storage/ProtectedStore.h"
#include "engine/text/TimeText.h"
#include "engine/ui/FileDialog.h"
#include "engine/ui/Label.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/common/RandomUtils.h"
#include "foundation/configuration/RemoteConfigManager.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/performance/DeviceSpeedChecker.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "media/capture/AssetImageGenerator.h"
#include "media/files/SessionFileManager.h"
#include "media/files/UploadManager.h"
#include "media/files/UploadTask.h"
#include "pose/detector/PoseDetectionConfig.h"

#include <fmt/format.h>

#include <csignal>

using Location = SessionFiles::Location;

// Initialize has to come before the first use of instance() below. The player's panel starts
// hidden and is shown by PlaySessionVideo.
void ParseDevSceneController::OnStart() {
    ParseGraphQLManager::Initialize();
    if (videoPlayer)
        videoPlayer->SetActive(false);
    if (const std::shared_ptr<ParseCurrentUser> user = ParseGraphQLManager::instance().currentUser().value())
        Append(fmt::format("Current user ID = {}. Name = {}.", user->userId, user->username.value_or("")));
    else
        Append("Not logged in.");
    // Uploads report themselves here, whoever started them. That is why the button that scans the
    // upload folder appends nothing itself: its results arrive as lines such as "<id> ->
    // Succeeded".
    UploadManager::instance().onTaskChanged().Subscribe(
        *this, [this](const std::shared_ptr<UploadTask>& task) {
            Append(fmt::format("UploadManager: {} -> {}", task->id(), NameOf(task->state.value())));
        });
}

// Runs each frame and derives the visible state anew, so handlers need only change the text or
// isRecording and never touch the widgets for them.
void ParseDevSceneController::OnFrame() {
    // Comparing lengths is enough to notice new lines because the text only grows. Code that
    // replaced the text by another of the same length would not be shown until the next Append.
    if (messagePanel && shownLength_ != messagePanelText.size())
        messagePanel->Show(messagePanelText);
    shownLength_ = messagePanelText.size();
    // isRecording changes at the end of ToggleRecording, so the button keeps its old label while a
    // recording is still starting or being saved.
    if (toggleRecordingButtonText)
        toggleRecordingButtonText->SetText(isRecording ? "Stop Recording" : "Start Recording");
    if (cameraPreview)
        cameraPreview->SetActive(isRecording);
}

// ---- The message text --------------------------------------------------------------------------------

void ParseDevSceneController::Append(const std::string& line) { messagePanelText += line + "\n"; }

void ParseDevSceneController::AppendAndLog(const std::string& line) {
    Log(LogLevel::Line, line);
    Append(line);
}

// For failures whose own message says enough: the log gets the bare message, the panel gets it
// behind the given beginning.
void ParseDevSceneController::AppendFailure(const std::string& beginning, const std::exception& error) {
    Log(LogLevel::Error, error.what());
    Append(beginning + error.what());
}

// Finds the HTTP status behind a failed backend call. The client's exception carries a list of
// errors, and the first of them may hold the original exception as a pointer. Gives nothing for
// other exceptions, an empty list or an error without such a pointer.
static std::optional<HttpStatusError> StatusErrorIn(const std::exception& error) {
    const auto* client = dynamic_cast<const ClientException*>(&error);
    if (!client || client->errors.empty() || !client->errors.front().exception)
        return std::nullopt;
    try {
        // An exception_ptr does not reveal its type, so the exception is thrown again just to be
        // caught by type. The status is returned as a copy, which outlives the handler.
        std::rethrow_exception(client->errors.front().exception);
    } catch (const HttpStatusError& status) {
        return status;
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

// Tells a refusal by the server from other failures. A 503 with the body "later" becomes the first
// line, then "StatusCode: Service Unavailable" and "Content: later"; without a status the
// exception's own message follows instead.
void ParseDevSceneController::AppendBackendFailure(
    const std::string& firstLine, const std::exception& error) {
    Log(LogLevel::Error, error.what());
    Append(firstLine);
    if (const std::optional<HttpStatusError> status = StatusErrorIn(error))
        Append("StatusCode: " + status->statusName + "\nContent: " + status->body);
    else
        Append(std::string("error: ") + error.what());
}

// ---- The backend -------------------------------------------------------------------------------------

Task<void> ParseDevSceneController::LogIn() {
    try {
        // A login that yields no user without throwing appends nothing.
        if (const auto user = co_await ParseGraphQLManager::instance().GetCurrentLoginAnonymously())
            Append("Logged In with graphQL. ID = " + user->userId + ".");
    } catch (const std::exception& error) {
        AppendFailure("Failed to Log In: ", error);
    }
}

Task<void> ParseDevSceneController::LogOut() {
    try {
        if (co_await ParseGraphQLManager::instance().LogOut())
            Append("Logged out.");
    } catch (const std::exception& error) {
        AppendFailure("Failed to Log Out: ", error);
    }
}

// Sends a made-up session for activityId that starts now and ends ten minutes later. The score is
// a whole number from 0 to 99, so it prints without decimals when GetPersonalBest reads it back.
Task<void> ParseDevSceneController::CreateSession() {
    const DateTime start = DateTime::UtcNow();
    const DateTime end = start + std::chrono::minutes(10);
    const float score = float(Rng().Below(100));
    try {
        const auto answer = co_await First(ParseGraphQLManager::instance().CreateSession(
            RandomUtils::NewParseObjectId(), activityId, start, end, false, score));
        // Errors can also come inside an answer that arrived. Throwing them here, before the data
        // is read, brings both kinds of failure to the one handler below.
        answer.ThrowIfErrors();
        Append("Success to create session.\n" + WriteJson(ToJson(answer.data), JsonLayout::Indented));
    } catch (const std::exception& error) {
        AppendBackendFailure("Fail to create session.", error);
    }
}

Task<void> ParseDevSceneController::GetPersonalBest() {
    try {
        const auto answer =
            co_await First(ParseGraphQLManager::instance().GetUserBestScoreAndSessionsCount(activityId));
        answer.ThrowIfErrors();
        // A user without sessions is no failure: missing data, an empty list of nodes and a node
        // without a score all print as 0.
        const bool hasSession = answer.data && !answer.data->best.nodes().empty();
        const double score = hasSession ? answer.data->best.nodes().front().score.value_or(0) : 0;
        Append(fmt::format("Best score of {}: {}", activityId, score));
    } catch (const std::exception& error) {
        AppendBackendFailure("Fail to get best score.", error);
    }
}

// Lets the user choose a picture or video, uploads it and leaves its address in the clipboard. The
// path is reported before the upload starts, so a long upload already shows a line.
Task<void> ParseDevSceneController::PickAndUploadFile() {
    // Ignores further presses while the dialog is open. The flag is cleared as soon as the dialog
    // closes, not when the upload ends, so another file may be chosen while the first is still on
    // its way.
    if (isPicking_)
        co_return;
    isPicking_ = true;
    Log(LogLevel::Line, "Permission result: Granted"); // a desktop asks nobody
    const FileDialogOptions options {.title = "Select an image or video",
        .confirmLabel = "Upload",
        .cancelLabel = "Cancel",
        .folder = Album::Folder(Album::Kind::Pictures),
        .filterName = "Pictures and videos",
        .extensions = {"jpg", "jpeg", "png", "gif", "webp", "bmp", "mp4", "m4v", "mov", "mkv", "webm"}};
    const std::optional<std::filesystem::path> file = co_await ChooseFile(object(), options);
    isPicking_ = false;
    if (!file) {
        Log(LogLevel::Line, "Pick file cancelled.");
        co_return;
    }
    Log(LogLevel::Line, "Picked file: " + file->string() + ".");
    Append("Uploading file: " + file->string());
    try {
        const std::string url =
            (co_await ParseGraphQLManager::instance().UploadFile(*file)).createFile.fileInfo.url;
        Append("Uploaded file with graphQL: " + url + ".\n(Link copied to clipboard)");
        SetClipboardText(url);
    } catch (const std::exception& error) {
        AppendFailure("Failed to Upload file: ", error);
    }
}

// Prints the configuration held before the fetch begins. What the fetch brings is not reported
// here.
void ParseDevSceneController::FetchRemoteConfig() {
    RemoteConfigManager& remote = RemoteConfigManager::instance();
    Append("Remote config = " + WriteJson(ToJson(remote.remoteConfig.value())) + ".");
    remote.FetchRemoteConfig();
}

void ParseDevSceneController::SendBranchConversionEvents() {
    constexpr std::array events {
        "FIRST_ACTIVITY", "EXPORT_VIDEO", "HIGH_1WK_ENGAGEMENT", "HIGH_2WK_ENGAGEMENT"};
    // Below leaves out its bound, so the index runs from 0 to 3 for the four events and follows
    // the array if it grows.
    const std::string event = events[Rng().Below(events.size())];
    AnalyticsManager::shared().TrackBranchEvent(event);
    Append("Sent randon Branch event " + event + ".");
}

// ---- Recording ---------------------------------------------------------------------------------------

Task<void> ParseDevSceneController::ToggleRecording() {
    // Starting and saving both take several frames. A press in the meantime is dropped, since it
    // would otherwise begin a second change on the same recorder.
    if (isToggling_)
        co_return;
    isToggling_ = true;
    try {
        const Task<void> change = isRecording ? StopRecording() : StartRecording();
        co_await change;
    } catch (const std::exception& error) {
        AppendFailure("Failed to record: ", error);
    }
    // Taken from the recorder rather than from which branch ran. A failed start leaves
    // sceneRecorder_ null, and StopRecording gives it away before it waits, so a save that fails
    // midway also ends as "not recording" and the next press starts afresh.
    isRecording = sceneRecorder_ != nullptr;
    isToggling_ = false;
}

// A missing preview is logged but stops nothing: both callers skip the camera and go on with the
// recorder.
bool ParseDevSceneController::HasCameraPreview() const {
    if (!cameraPreview || !cameraPreviewScript)
        Log(LogLevel::Error, "cameraPreview object not found.");
    return cameraPreview && cameraPreviewScript;
}

// Brings up the camera, then the recorder. If StartCamera itself throws, the exception passes
// straight to ToggleRecording, because no recorder exists yet to undo.
Task<void> ParseDevSceneController::StartRecording() {
    if (HasCameraPreview()) {
        Logger::Log("Starting Camera");
        co_await cameraPreviewScript->StartCamera();
    }
    try {
        const std::shared_ptr<SceneRecorder> recorder = co_await SceneRecorder::CreateAsync(recordingQuality,
            {Camera::Main()}, AspectRatioUtils::AspectRatio::SixteenToNine,
            SceneRecorder::AudioInputType::CameraAudioListener, SceneRecorder::forever,
            SceneRecorder::forever);
        Logger::Log("Starting Recording");
        recorder->StartRecording();
        // Assigned last, so the member holds a recorder only once it has really started. Any
        // failure before this leaves it null.
        sceneRecorder_ = recorder;
    } catch (...) {
        // The camera is already running at this point and would stay on without a recording. The
        // exception is then passed on for ToggleRecording to report.
        if (cameraPreviewScript)
            cameraPreviewScript->StopCamera();
        throw;
    }
    Append("Started recording.");
}

// Goes on when the scene is closed. False if there is no thumbnail.
static Task<bool> SaveRecording(
    std::shared_ptr<SceneRecorder> recorder, std::filesystem::path video, std::filesystem::path thumbnail) {
    // Works only on its own parameters, taken by value, and touches no controller; the coroutine
    // itself keeps the recorder and both paths alive. A video that cannot be written throws to the
    // caller, while a failed thumbnail is merely logged and returned as false.
    co_await recorder->StopRecordingAsync(video);
    try {
        co_await AssetImageGenerator::GenerateAsync(video, thumbnail);
        co_return true;
    } catch (const std::exception& error) {
        Log(LogLevel::Error, fmt::format("Failed to generate asset image: {}", error.what()));
        co_return false;
    }
}

// Stops the camera first, then writes video and thumbnail under a new session id into the upload
// folder, where TriggerUploadManagerButtonPressed looks for files to send.
Task<void> ParseDevSceneController::StopRecording() {
    if (HasCameraPreview()) {
        Logger::Log("Stopping Camera");
        cameraPreviewScript->StopCamera();
    }
    Logger::Log("Stopping Recording");
    const std::string id = RandomUtils::NewParseObjectId();
    const SessionFileManager& files = SessionFileManager::instance();
    const std::filesystem::path video =
        files.GetLocalSessionVideoPath(id, recordingQuality, Location::Upload);
    const std::filesystem::path thumbnail =
        files.GetLocalSessionVideoThumbnailPath(id, recordingQuality, Location::Upload);
    // The move empties sceneRecorder_ at the call, before any waiting. ToggleRecording relies on
    // this when it sets isRecording.
    const bool hasThumbnail = co_await SaveRecording(std::move(sceneRecorder_), video, thumbnail);
    // Reached only when the video has been written, so after a failed save the previous recording
    // can still be played and exported. A missing thumbnail does not prevent this; it just leaves
    // out the line below.
    lastSessionId = id;
    lastRecordedVideoPath = video;
    if (hasThumbnail)
        Append(fmt::format("Saved recording to {}. Thumbnail = {}.", video.string(), thumbnail.string()));
}

// Plays the last recorded session, from the device or, once its local files are gone, from the
// backend.
Task<void> ParseDevSceneController::PlaySessionVideo() {
    if (!videoPlayer || !videoPlayerScript) {
        Append("Failed to locate VideoPlayer.");
        co_return;
    }
    if (!lastSessionId) {
        Append("Please make a recording first.");
        co_return;
    }
    // Asked for the message alone, to tell whether the video is local or has to be fetched. The
    // file that is played comes from GetSessionVideo below.
    const std::string source =
        SessionFileManager::instance().GetSessionVideoPath(*lastSessionId, recordingQuality);
    Append(fmt::format(
        "Loading video from {} {}.", SessionFiles::IsPathLocalPath(source) ? "local" : "remote", source));
    const auto file =
        co_await SessionFileManager::instance().GetSessionVideo(*lastSessionId, recordingQuality);
    if (!file) {
        Append("Unable to load video.");
        co_return;
    }
    // After a download this is a different file from the one first recorded. Remembering it lets
    // the export buttons work again after the local files were deleted.
    lastRecordedVideoPath = file;
    videoPlayer->SetActive(true);
    // The callback keeps its own copy of the panel reference instead of this, so it reads no field
    // of the controller when it runs.
    videoPlayerScript->PlayOrStopVideo(
        *file, [panel = videoPlayer](VideoPlayer&) { panel->SetActive(false); });
}

// ---- Exports -----------------------------------------------------------------------------------------

Task<void> ParseDevSceneController::SaveToGallery(
    std::filesystem::path file, Album::Kind kind, std::filesystem::path name, std::string what) {
    Log(LogLevel::Line, "Permission result: Granted");
    try {
        const std::filesystem::path copy = co_await Album::SaveAs(file, kind, name);
        // Prints the path that SaveAs returned, not the name asked for: with recording.mp4 already
        // there, the copy may be called recording-2.mp4.
        AppendAndLog(fmt::format("Saved {} to {}.", what, copy.string()));
    } catch (const std::exception& error) {
        Log(LogLevel::Error, error.what());
        AppendAndLog(fmt::format("Unable to save {}.", what));
    }
}

void ParseDevSceneController::ExportLastRecordedVideoButtonPressed() {
    if (lastRecordedVideoPath)
        Forget(
            SaveToGallery(*lastRecordedVideoPath, Album::Kind::Videos, "Recording/recording.mp4", "video"));
    else
        AppendAndLog("No video to export.");
}

Task<void> ParseDevSceneController::ExportThumbnail() {
    if (!lastRecordedVideoPath) {
        AppendAndLog("No video thumbnail to export.");
        co_return;
    }
    // The time in the name keeps thumbnails made in different seconds apart: one made at 14:07:09
    // ends in "_140709.jpg".
    const std::filesystem::path file =
        CacheFolder() / ("thumbnail_" + DateText(DateTime::LocalNow(), "yyyyMMdd_HHmmss", "en") + ".jpg");
    try {
        co_await AssetImageGenerator::GenerateAsync(*lastRecordedVideoPath, file);
        co_await SaveToGallery(file, Album::Kind::Pictures, "Thumbnail/thumbnail.jpg", "thumbnail");
    } catch (const std::exception& error) {
        // Catches a thumbnail that could not be made. A copy that fails is already reported by
        // SaveToGallery, so the user sees one message, not two.
        AppendFailure("Failed to generate video thumbnail: ", error);
    }
}

// Takes the image by value, so the worker thread has its own to write while the main thread goes
// on.
static Task<void> SaveImage(Image image, std::filesystem::path file) {
    co_await OnWorker();
    image.Save(file);
}

Task<void> ParseDevSceneController::TakeScreenshotAndSave() {
    co_await EndOfFrame();
    const std::filesystem::path file = CacheFolder() / "screenshot.png";
    try {
        // The screenshot is an argument, so it is taken here, before SaveImage moves to the
        // worker. Only the writing of the file leaves this thread.
        co_await SaveImage(Screen::Current().Screenshot(), file);
        co_await SaveToGallery(file, Album::Kind::Pictures, "Screenshot/screenshot.png", "screenshot");
    } catch (const std::exception& error) {
        Log(LogLevel::Error, error.what());
        AppendAndLog("Unable to save screenshot.");
    }
}

// ---- The folders of sessions -------------------------------------------------------------------------

void ParseDevSceneController::TriggerUploadManagerButtonPressed() {
    Forget(SessionFileManager::instance().ScanUploadDirectoryAndUpload());
}

void ParseDevSceneController::ListLocalDirectoryFilesButtonPressed() {
    const auto list = [this](const char* heading, Location location) {
        Append(heading);
        // Append takes a string, and a path turns into one by itself only where native paths are
        // made of char, as on POSIX systems.
        for (const std::filesystem::path& file : SessionFileManager::instance().ListFiles(location))
            Append(file);
    };
    list("Upload Directory: ", Location::Upload);
    list("\nCache Directory: ", Location::Cache);
    list("Temp Directory: ", Location::Temp);
}

void ParseDevSceneController::ClearCacheDirectoryFilesButtonPressed() {
    SessionFileManager::Initialize();
    const int cached = SessionFileManager::PurgeFiles(Location::Cache);
    const int waiting = SessionFileManager::PurgeFiles(Location::Upload);
    const int temporary = SessionFileManager::PurgeFiles(Location::Temp);
    // The order in the text differs from the order of deletion: temp, cache, then the upload
    // folder, which the text calls persistent.
    Append(
        fmt::format("Deleted {} files from temp, {} files from cache and {} files from persistent directory.",
            temporary, cached, waiting));
}

// ---- What the device keeps ---------------------------------------------------------------------------

void ParseDevSceneController::ClearPlayerPrefsButtonPressed() {
    PlayerPrefsStore::DeleteAll();
    Protected().DeleteAll(); // the stored user
    Append("Player prefs are all cleared.");
}

void ParseDevSceneController::GameDataStoreEditorButtonPressed() {
    if (gameDataStoreEditor)
        gameDataStoreEditor->SetActive(!gameDataStoreEditor->IsActive());
}

void ParseDevSceneController::GetSessionVideoThumbnailButtonPressed() {
    for (const GameDataStoreField& field : GameDataStoreFields())
        Logger::Log(fmt::format("{} ({}) = {}", field.name, field.typeName, field.value));
}

void ParseDevSceneController::NewUserSeed() {
    PlayerPrefsStore::SetUserSeed(0); // which makes the next reading draw one
    // This reading is the one that draws the new seed, so the printed value is the one now in use.
    Append(fmt::format("New userSeed = {}.", PlayerPrefsStore::userSeed()));
}

// Collects the scene names of the tiles whose game is addressable and clears the cache for those
// alone; other tiles have no key to give.
Task<void> ParseDevSceneController::ClearDownloadedGames() {
    std::vector<std::string> keys;
    for (Template<GameTile>& tile : gameTiles)
        if (tile.prototype().isAddressable())
            keys.push_back(tile.prototype().gameSceneName);
    co_await AddressableSceneLoader::shared().ClearCacheAsync(keys);
    Append("Cleared Addressable caches");
}

void ParseDevSceneController::CheckAvailableSpace() {
    Append(fmt::format("Available size: {}MB", ThisDevice().freeMegabytes()));
}

// ---- Speed and quality -------------------------------------------------------------------------------

Task<void> ParseDevSceneController::MeasurePoseDetection() {
    const std::vector<PoseDetectionTestResult> results =
        co_await DeviceSpeedChecker::GetAllAverageFPSForPoseDetection();
    for (const PoseDetectionTestResult& result : results)
        Append(fmt::format(
            "[{}] {}: {}fps", NameOf(result.processorType), result.modelName, int(result.averageFPS)));
}

// The scene must have set poseDetectionConfig before this or the next handler is used.
void ParseDevSceneController::GetCurrentPoseDetectionConfig() {
    Append("currentModel: " + poseDetectionConfig->CurrentPoseModelName());
    Append("currentProcessorType: " + poseDetectionConfig->CurrentProcessorlName());
}

void ParseDevSceneController::SwitchPoseDetectionModel() {
    // Written before the switch because the same call gives the new name afterwards.
    Append("Change pose detection model\nfrom: " + poseDetectionConfig->CurrentPoseModelName());
    poseDetectionConfig->SetDefaultModelToNext();
    Append("to: " + poseDetectionConfig->CurrentPoseModelName());
}

void ParseDevSceneController::GetQualityLevel() {
    Append(fmt::format("Current quality level is {}", RenderQuality::Current().level()));
}

// Serves both directions, with a step of 1 or -1. The level is read again after setting it, since
// the setting may not take the step: at the top it reports "from 2 to 2".
void ParseDevSceneController::ChangeQualityLevel(const char* verb, int step) {
    RenderQuality& quality = RenderQuality::Current();
    const int before = quality.level();
    quality.SetLevel(before + step);
    Append(fmt::format("{} quality level from {} to {}", verb, before, quality.level()));
}

// ---- Failures on purpose -----------------------------------------------------------------------------

void ParseDevSceneController::ThrowExceptionButtonPressed() {
    // Has to come before the throw, which leaves the handler at once. Nothing here catches the
    // exception, so it goes to whoever called the button.
    Append("Thrown Test Exception.");
    throw std::runtime_error("Test Exception");
}

// Raises the signal in this very thread. Under the default handling the process ends at once,
// without unwinding the stack or running destructors.
void ParseDevSceneController::CrashDeliberatelyButtonPressed() { std::raise(SIGSEGV); }
