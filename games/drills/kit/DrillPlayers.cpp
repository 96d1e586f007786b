/*
 * Puts players into a game and connects them to the core's detection and camera picture.
 * AddTwoPlayers builds on AddPlayer: it has the players told apart by side, then gives both of
 * them boxes and circles for trunk, arms and hands, and the components that work with these areas.
 */
#include "games/drills/kit/DrillPlayers.h"

#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/body/PoseBox.h"
#include "gameframework/kit/body/PoseCircle.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/drills/targets/AvoidPoseController.h"
#include "games/drills/targets/TwoPlayerAreaTransform.h"
#include "pose/CvDetectionManager.h"

using Part = CustomLabel::Key;

PoseFollower& AddPlayer(SceneObject& game, ARGameCore& core, const PlayerOptions& options) {
    PoseFollower& player = PlayerTemplate(options).Instantiate(game);
    player.cvDetectionManager = core.detectionManager;
    player.videoFrameTransform = core.videoFrameTransform;
    // Any key but Player2 follows pose 0, so a lone player needs no special option.
    player.poseIndex = options.player == Part::Player2 ? 1 : 0;
    return player;
}

// The vertices keep the order of the names. Nodes are looked up among inactive objects too, since
// a body part may be hidden while the player is being built.
static void AddBox(SceneObject& player, std::initializer_list<const char*> nodeNames) {
    player.Add<PoseBox>([&](PoseBox& box) {
        box.requireAllVertices = true;
        for (const char* name : nodeNames)
            box.vertices.push_back(player.FindNamed(name, Search::InactiveToo));
    });
}

std::vector<Ref<SceneObject>> AddTwoPlayers(SceneObject& game, ARGameCore& core) {
    core.detectionManager->trackingConfig = PlayerTrackingConfig {.goesBySide = true};
    std::vector<Ref<SceneObject>> players;
    for (const Part key : {Part::Player1, Part::Player2}) {
        SceneObject& player = AddPlayer(game, core, {.player = key}).object();
        player.tag = player.name;
        AddBox(player, {"Nose", "LeftShoulder", "RightShoulder", "LeftHip", "RightHip"});
        AddBox(player, {"LeftElbow", "LeftHand"});
        AddBox(player, {"RightElbow", "RightHand"});
        for (const char* hand : {"LeftHand", "RightHand"}) // in whose middle the boxes end
            player.Add<PoseCircle>().poseNode = player.FindNamed(hand, Search::InactiveToo);
        player.Add<TwoPlayerAreaTransform>();
        AvoidPoseController& avoid = player.Add<AvoidPoseController>();
        avoid.gameCore = core;
        avoid.shiftsCirclesLikeBoxes = true; // they are hands, which are where the body is
        // Player1 is added first, so the place in the list equals the poseIndex.
        players.push_back(player);
    }
    return players;
}
