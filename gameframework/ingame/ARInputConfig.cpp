/*
 * Shows the camera's picture, raises the poses as didCapturePose and puts the players' bodies into
 * the scene. OnStart chooses where the camera draws, then the shape of the picture, and then
 * begins to listen to the detection manager. Bodies appear only when CreatePlayer() is called,
 * which reads the number of players from that manager, so SetNumPlayers() has to come first.
 */
#include "gameframework/ingame/ARInputConfig.h"

#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ShowCameraFrame.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/frames/FrameInformation.h"

constexpr float landscape = 16.0f / 9;

void ARInputConfig::OnStart() {
    UpdateRenderingMode();
    SetupForLandscapeOrPortrait();
    ResetInput();
}

void ARInputConfig::UpdateRenderingMode() {
    mainCamera->target = enableLetterBox ? renderTexture : nullptr;
    videoDisplayCanvas->object().SetActive(enableLetterBox);
}

void ARInputConfig::SetupForLandscapeOrPortrait() {
    // The width follows from the height: at a height of 1080 it is 1920 in landscape and 607.5 in
    // portrait.
    const float aspect = usePortraitMode ? 1 / landscape : landscape;
    // Without the letter box the camera keeps the landscape aspect, even in portrait mode.
    mainCamera->leastAspect = enableLetterBox ? aspect : landscape;
    for (UIRectangle* input : {&videoInputCanvas->rectangle(), &*videoInputRectTransform})
        input->SetSize(Axis::Horizontal, input->size().y * aspect);
}

void ARInputConfig::ResetInput() {
    // A new Lifetime ends the subscriptions of an earlier call; otherwise each picture and pose
    // would be handled twice.
    detection_ = Lifetime();
    detectionManager->captureCameraFrame.Subscribe(detection_, [this](const FrameInformation& frame) {
        ShowCameraFrame(frame, *videoBackground, *videoInputRectTransform);
    });
    detectionManager->capturePoseDetection.Subscribe(
        detection_, [this](const PoseDetection& detection) { didCapturePose.Raise(detection); });
}

void ARInputConfig::SetNumPlayers(int numPlayers) { detectionManager->numOfPlayers = numPlayers; }

void ARInputConfig::TurnOffPreviewVideo() { videoDisplayCanvas->object().SetActive(false); }

void ARInputConfig::CreatePlayer() {
    if (!IsComplete())
        return;
    // Clears the followers of the whole scene, hidden ones too, not just those made here.
    for (const Ref<PoseFollower>& player :
        World::Current().scenes.root().FindAllInChildren<PoseFollower>(Search::InactiveToo))
        player->object().DestroyNow();
    for (int i = 0; i < detectionManager->numOfPlayers; ++i) {
        PoseFollower& player = playerTemplate.Instantiate(object());
        // Three players are named Player, Player1 and Player2.
        player.object().name = i == 0 ? "Player" : "Player" + std::to_string(i);
        player.poseIndex = i;
        player.videoFrameTransform = videoInputRectTransform;
        player.cvDetectionManager = detectionManager;
    }
}

bool ARInputConfig::IsComplete() const {
    const auto require = [](bool isThere, const char* error) {
        if (!isThere)
            Log(LogLevel::Error, error);
        return isThere;
    };
    // Each check runs on its own before they are combined, so that one call logs everything that
    // is missing.
    const bool hasTemplate = require(bool(playerTemplate), "Player prefab is not provided.");
    const bool hasManager = require(bool(detectionManager), "CvDetectionManager is not provided.");
    const bool hasPlace =
        require(bool(videoInputRectTransform), "Video input rect transform is not provided.");
    return hasTemplate && hasManager && hasPlace;
}
