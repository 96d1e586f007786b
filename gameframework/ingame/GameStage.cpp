/*
 * Builds the stage of a camera game below one object and connects the core with its equipment, its
 * activity and its session controller.
 */
#include "gameframework/ingame/GameStage.h"

#include "gameframework/ingame/BasicSessionController.h"
#include "gameframework/ingame/StageEquipment.h"
#include "pose/debug/PlayVideoInsteadOfCamera.h"

static void Equip(ARGameCore& core, const StageEquipment& stage) {
    // Assigns only the StageEquipment part of the core and leaves its other members as they are.
    static_cast<StageEquipment&>(core) = stage;
    core.onSetDebugVideoPath.Subscribe(
        core, [&core](const std::string& url) { PlayVideoInsteadOfCamera(*core.detectionManager, url); });
}

ARGameCore& AddGameStage(SceneObject& game, const GameStageOptions& options) {
    ARGameCore* core = nullptr;
    // The callback has to run within Add, since the core it finds is dereferenced on return.
    game.Add("ARGameCore", [&](SceneObject& object) {
        core = &object.Add<ARGameCore>();
        core->activity = options.activity;
        Equip(*core, AddStageEquipment(object, options.numberOfPlayers));
        core->sessionController = object.Add<BasicSessionController>();
    });
    return *core;
}
