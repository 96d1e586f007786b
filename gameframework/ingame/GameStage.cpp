#include "gameframework/ingame/GameStage.h"

#include "engine/video/VideoPlayer.h"
#include "gameframework/ingame/BasicSessionController.h"
#include "gameframework/ingame/StageEquipment.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/frames/VideoFrameProvider.h"

static void PlayVideoInsteadOfCamera(CvDetectionManager& detection, const std::string& url) {
    detection.cameraFrameProvider->SetEnabled(false);
    VideoPlayer& player = detection.object().Add<VideoPlayer>();
    player.source = url;
    player.SetLooping(true);
    player.SetMuted(true);
    detection.videoUrlFrameProvider = detection.object().Add<VideoFrameProvider>();
    detection.videoUrlFrameProvider->videoPlayer = player;
}

static void Equip(ARGameCore& core, const StageEquipment& stage) {
    static_cast<StageEquipment&>(core) = stage;
    core.onSetDebugVideoPath.Subscribe(
        core, [&core](const std::string& url) { PlayVideoInsteadOfCamera(*core.detectionManager, url); });
}

ARGameCore& AddGameStage(SceneObject& game, const GameStageOptions& options) {
    ARGameCore* core = nullptr;
    game.Add("ARGameCore", [&](SceneObject& object) {
        core = &object.Add<ARGameCore>();
        core->activity = options.activity;
        Equip(*core, AddStageEquipment(object, options.numberOfPlayers));
        core->sessionController = object.Add<BasicSessionController>();
    });
    return *core;
}
