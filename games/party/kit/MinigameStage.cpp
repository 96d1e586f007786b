/*
 * Assembles what all minigame scenes have in common: the core with its equipment and score pills,
 * two player bodies and the screens. The constructor does this in a fixed order, since each later
 * part takes references from the core. The state of the core then decides when the pills, the
 * curtain and the camera notice are seen. A rule joins in through Connect.
 */
#include "games/party/kit/MinigameStage.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Names.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/interaction/InputDispatcher.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/setup/AnimatedSetupInstruction.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/kit/PictureEdge.h"
#include "gameframework/kit/body/PlayerTemplate.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/Scoreboard.h"
#include "games/party/art/PartyFloor.h"
#include "games/party/core/BestOfNMinigameSummaryView.h"
#include "games/party/core/PartyGameUIManager.h"
#include "games/party/core/PartySetup.h"
#include "games/party/kit/ToolPhysics.h"
#include "games/party/scores/PartyHud.h"
#include "pose/CvDetectionManager.h"

#include <stdexcept>

namespace Bomblin {

using Key = CustomLabel::Key;
using GameState = PartyGameCore::GameState;

// The label and the pose index both come from playerIndex, so a body has the same owner in
// HasLabel as in the detected poses.
PoseFollower& AddPlayerBody(SceneObject& parent, const StageEquipment& stage, int playerIndex) {
    PoseFollower& player = PlayerTemplate({.player = PlayerKey(playerIndex)}).Instantiate(parent);
    player.poseIndex = playerIndex;
    player.cvDetectionManager = stage.detectionManager;
    player.videoFrameTransform = stage.videoFrameTransform;
    return player;
}

MinigameStage::MinigameStage(SceneObject& ownScene, std::shared_ptr<ActivityBase> activity)
    : scene(ownScene) {
    HideBeyondPicture(scene);
    // The core must exist before the rest: AddPlayer passes it on as the equipment, and AddScreens
    // reads its detection manager and its state.
    AddCore(std::move(activity));
    for (const int playerIndex : bothPlayers)
        AddPlayer(playerIndex);
    AddScreens();
}

void MinigameStage::AddCore(std::shared_ptr<ActivityBase> activity) {
    SceneObject& object = scene.Add("PartyGameCore");
    core = object.Add<PartyGameCore>();
    // The cast limits the assignment to the part of the core that comes from StageEquipment; its
    // other members stay as they are. The detection manager used on the next line arrives with it.
    static_cast<StageEquipment&>(*core) = AddStageEquipment(object, playerCount);
    core->detectionManager->trackingConfig = PlayerTrackingConfig {.goesBySide = true};
    core->activity = std::move(activity);
    core->bestOfNMetagameConfig.endMinigameSound = Sound("time-up");

    sessionController = object.Add<JambooPartyGameSessionController>();
    sessionController->leftScoreController = AddScorePill(object, 0);
    sessionController->rightScoreController = AddScorePill(object, 1);
    core->sessionController = sessionController;
    for (const int playerIndex : bothPlayers) // the set-up has its heading there
        core->state().Subscribe(
            *core, [score = sessionController->GetScoreController(playerIndex)](GameState state) {
                // This relies on the order of GameState: states before Playing hide the pill,
                // while Playing and those after it show it.
                score->scoreboard->canvas->object().SetActive(state >= GameState::Playing);
            });

    object.Add<ToolPhysics>();
}

void MinigameStage::AddPlayer(int playerIndex) {
    players[playerIndex] = AddPlayerBody(scene, *core, playerIndex);

    // What follows a player who was not seen yet waits where people usually stand.
    const float x = SideOf(playerIndex) * worldWidth / 4;
    // The world is about 3.56 wide, so a quarter is 0.89: the left player waits at x = -0.89 and
    // the right one at 0.89.
    Node(playerIndex, Key::Nose).transform().SetLocalPosition({x, 1.38f, 0});
    // The right hand has the smaller x: for the left player it waits at -1.19 and the left hand at
    // -0.59.
    Node(playerIndex, Key::RightHand).transform().SetLocalPosition({x - 0.3f, 0.9f, 0});
    Node(playerIndex, Key::LeftHand).transform().SetLocalPosition({x + 0.3f, 0.9f, 0});
}

// Looks only at the direct children of the player's body and returns the first with the label.
// AddPlayer must have filled players before.
SceneObject& MinigameStage::Node(int playerIndex, Key key) const {
    for (const auto& node : players[playerIndex]->object().children())
        if (HasLabel(*node, key))
            return *node;
    throw std::logic_error("A player has no node " + std::string(NameOf(key)));
}

// The constructor does not call this, so a game asks for it in its build function. Each call adds
// another component to the nose.
StandingNose& MinigameStage::AddStandingNose(int playerIndex) const {
    StandingNose& nose = Node(playerIndex, Key::Nose).Add<StandingNose>();
    nose.playerSize = core->playerSize;
    return nose;
}

// Hides the stage until the camera's first picture is there.
static void AddCurtain(SceneObject& parent, const PartyGameCore& core) {
    constexpr int aboveTheGame = 50;
    Canvas& curtain = AddScreen(parent, {.name = "Curtain", .order = aboveTheGame});
    AddPartyFloor(curtain);
    // The subscription is tied to the curtain, which it captures by reference. The first state
    // other than Initializing removes the curtain for good.
    core.state().Subscribe(curtain, [&curtain](GameState state) {
        if (state != GameState::Initializing)
            curtain.object().Destroy();
    });
}

void MinigameStage::AddScreens() {
    PartyGameUIManager& screens = scene.Add("Screens").Add<PartyGameUIManager>();
    screens.gameCore = core;
    screens.cvDetectionManager = core->detectionManager;
    screens.controlViewTemplate = GameControlView::StandardTemplate();
    screens.summaryViewTemplate = BestOfNMinigameSummaryView::StandardTemplate();
    screens.object().Add<InputDispatcher>(); // that of the party's scene is off meanwhile
    AddCurtain(screens.object(), *core);

    GameSetupView& setup = PartySetupTemplate().Instantiate(screens.object());
    setup.object().SetActive(false);
    screens.gameSetupView = setup;
    // The duration is read from the template's prototype, as this set-up has only the template of
    // the card and not a card of its own.
    const float ruleCardSeconds = setup.setupAnimation.prototype().animationDuration;
    // Seconds become whole milliseconds, so a card of 2.5 seconds gives a delay of 2500.
    screens.setupConfig.transitionToCountdownStageDelayMs = int(1000 * ruleCardSeconds);
    AddCameraNotice(screens.object(), *core->detectionManager,
        [core = core] { return core->state().value() == GameState::Setup; });
}

// Has to happen before the rule's OnStart, which uses gameCore at once, and before StartTimer,
// which makes the clock from timerTemplate.
void MinigameStage::Connect(MinigameRule& rule) const {
    rule.gameCore = core;
    rule.sessionController = sessionController;
    rule.timerTemplate = Hud::Clock();
}

} // namespace Bomblin
