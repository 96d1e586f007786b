/*
 * Builds the boxing scenes and enters them in the game catalogue. BuildRing makes what they share:
 * the hall, ropes, a rival, four movement detectors and the player's boxer, with the controller
 * type as its parameter. The builders around it then set only that controller's options. While
 * playing, movements go from the detectors through their manager to the controller, which tells
 * the boxer what to perform. The demo is the Boxing scene with a component added that punches by
 * itself.
 */
#include "games/drills/melee/boxing/BoxingPlayground.h"

#include "engine/core/Rotation.h"
#include "engine/core/Time.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/ui/Look.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/body/PoseFollowerNode.h"
#include "games/drills/melee/boxing/Boxer.h"
#include "games/drills/melee/boxing/BoxingControllers.h"
#include "games/drills/melee/detection/PunchingActionDetector.h"
#include "games/drills/melee/detection/SlayingAttackDetector.h"
#include "games/drills/melee/hall/CameraManager.h"
#include "games/drills/melee/hall/Hall.h"
#include "games/drills/melee/hall/PlayerViewController.h"
#include "pose/body/Pose.h"

namespace Game::SlayAttack {

namespace {

constexpr float rivalDistance = 1.1f;
// Each interval flips the mode once, so a full round of blocking and not blocking takes eight
// seconds.
constexpr float secondsBetweenMoods = 4; // the rival blocks, and then he doesn't

// Keeps the guard up every frame and punches with alternate hands. The hand changes before the
// punch, so the first one comes from the side opposite to the initial Left.
class BoxingDemoPlayer : public DemoPlayerBase {
    void Play() override {
        body().RaiseGuard();
        if (Now().gameSeconds() < nextPunchTime_)
            return;
        // Counted from the current frame, so a late frame delays the next punch instead of causing
        // two in quick succession. With 0.25 seconds to react, the punches come at least 0.6
        // apart.
        nextPunchTime_ = Now().gameSeconds() + 0.35 + skill().secondsToReact;
        hand_ = Other(hand_);
        body().Punch(hand_);
    }

    double nextPunchTime_ = Now().gameSeconds() + 1;
    Side hand_ = Side::Left;
};

// Two components share the object: one recognizes the punch from the pose nodes, the other ties it
// to the action type. The second is returned, as it is the kind that the manager's list takes.
PunchingAttackDetector& AddPunchDetector(
    SceneObject& scene, const Hall& hall, OwnHand hand, AttackActionType type) {
    SceneObject& object = scene.Add("PunchDetector");
    PunchingActionDetector& punches = object.Add<PunchingActionDetector>();
    punches.cvDetectionManager = hall.detection;
    punches.nodeIndex = WristNodeOf(hand);
    punches.referenceIndex = Pose::kChestNodeIndex;
    punches.shoulderIndex =
        hand == OwnHand::Left ? Pose::kRightShoulderNodeIndex : Pose::kLeftShoulderNodeIndex;
    punches.validTimeWindow = 0.45f;
    // The smaller players look, the more the depth of a bent arm jumps by itself.
    punches.idleThreshold = 20;
    punches.leastReach = 80;
    punches.quickSeconds = 0.25f;
    punches.settleSeconds = 0.04f;

    PunchingAttackDetector& detector = object.Add<PunchingAttackDetector>();
    detector.detector = punches;
    detector.attackActionType = type;
    return detector;
}

// On the two sides that the camera looks at.
void AddRopes(SceneObject& scene) {
    // The three posts are joined in order, which gives ropes on the left and at the far end. The
    // right and near sides stay open, towards the camera offset used in BuildRing.
    constexpr float side = 2.6f, near = -2.2f, far = 3;
    const auto addLine = [&](std::vector<glm::vec3> points, float width, const Color& color) {
        LineRenderer& line = scene.Add("Rope").Add<LineRenderer>();
        line.order = hallOrder;
        line.points = std::move(points);
        line.SetWidth(width);
        line.SetColor(color);
    };
    const glm::vec3 posts[] = {{-side, 0, near}, {-side, 0, far}, {side, 0, far}};
    // Starts at 1 because each run joins a post to the one before it: two runs at three heights
    // make six ropes.
    for (std::size_t i = 1; i < std::size(posts); ++i)
        for (const float height : {0.4f, 0.8f, 1.2f})
            addLine(
                {posts[i - 1] + glm::vec3(0, height, 0), posts[i] + glm::vec3(0, height, 0)}, 0.05f, white);
    for (const glm::vec3& post : posts)
        addLine({post, post + glm::vec3(0, 1.3f, 0)}, 0.18f, post.x < 0 ? Look::sun : Look::magenta);
}

// The half turn makes him face the player's boxer. He gets no controller of his own here, and his
// input is off so that the player's keys don't move him.
void AddRival(SceneObject& scene) {
    SceneObject& object = scene.Add("Rival");
    object.transform().SetLocalPosition({0, 0, rivalDistance});
    object.transform().SetLocalRotation(RotationFromDegrees({0, 180, 0}));
    Boxing::FighterController& rival = Boxing::BuildBoxer(object, "rival");
    rival.enableInput = false;
    // The timer belongs to the same component that the lambda refers to.
    rival.CallEvery(secondsBetweenMoods, [&rival] { rival.defenseMode = !rival.defenseMode; });
}

// Fits any controller derived from BoxingController, since it needs only the fighter and the
// manager. The hall comes first because the detectors and the view take their sources from it.
template <class Controller> Controller& BuildRing(SceneObject& scene) {
    using enum AttackActionType;
    const Hall hall = AddHall(scene, "melee_boxing_hint");
    NameControls(scene, {Control::Punch});
    NeedPoses(scene, 12);
    AddRopes(scene);
    AddRival(scene);

    AttackDetectorsManager& detectors = scene.Add<AttackDetectorsManager>();
    // The upward strokes have the direction {0, -1}: y grows downwards here.
    detectors.attackDetectors = {AddPunchDetector(scene, hall, OwnHand::Left, LeftPunch),
        AddPunchDetector(scene, hall, OwnHand::Right, RightPunch),
        AddStrokeDetector(scene, hall, OwnHand::Left, {0, -1}, LeftHandUp),
        AddStrokeDetector(scene, hall, OwnHand::Right, {0, -1}, RightHandUp)};

    // View, controller and boxer share this object. The controllers look for the view on their own
    // object each frame, so it can't be moved to another one.
    SceneObject& object = scene.Add("Boxer");
    LateralPlayerViewController& view = object.Add<LateralPlayerViewController>();
    view.chestPosition = hall.body->poseNodes[Pose::kChestNodeIndex]->object();
    view.maxDistance = 0.3f; // the rival stays within reach
    CameraManager::AddAround(object, {2.6f, 1.9f, -1.6f});

    Controller& controller = object.Add<Controller>();
    // The controller subscribes through both of these references in OnCreated, so neither may be
    // left out.
    controller.fighter = Boxing::BuildBoxer(object, "boxer");
    controller.attackDetectorsManager = detectors;
    return controller;
}

// The default state is Basic, which gives light punches only; Combo lets a quick row of them earn
// an uppercut or a kick.
void BuildBoxingScene(SceneObject& scene) {
    BuildRing<BoxingBasicController>(scene).state = FighterState::Combo;
}

// Only for controllers that have enableInput, that is the strict one and those derived from it.
// With the fighter's own input left on, one key press could reach both.
template <class Controller> void BuildRingWithKeys(SceneObject& scene) {
    Controller& controller = BuildRing<Controller>(scene);
    controller.enableInput = true;
    controller.fighter->enableInput = false; // some of its keys are the same
}

} // namespace

void AddBoxingPlayground(GameCatalogue& games) {
    games.AddScene("Boxing", BuildBoxingScene);
    games.AddScene("BoxingStrict", BuildRingWithKeys<BoxingStrictController>);
    games.AddScene("BoxingCasual", BuildRingWithKeys<BoxingCasualController>);
    // The player component is added last, to a scene that is already complete.
    games.AddDemo("BoxingDemo", [](SceneObject& scene) {
        BuildBoxingScene(scene);
        scene.Add<BoxingDemoPlayer>();
    });
}

} // namespace Game::SlayAttack
