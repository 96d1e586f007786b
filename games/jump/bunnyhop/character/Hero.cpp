/*
 * Assembles the hero and wires it to the player. The body's nodes feed joysticks, the joysticks
 * feed the steering component, and that sets the speed of the horizontal movement; a detected jump
 * goes straight to CharacterJump. The state controller sits on the hero itself and finds the
 * detector and the steering among its children, so the order and the nesting in AddHero and
 * AddPoseControl matter.
 */
#include "games/jump/bunnyhop/character/Hero.h"

#include "engine/core/Rect.h"
#include "engine/motion/EffectSequence.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Color.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Look.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/body/JoystickController.h"
#include "gameframework/kit/body/PlayerTemplate.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/body/PoseFollowerNode.h"
#include "gameframework/kit/body/PoseWeightedNode.h"
#include "gameframework/toys/Toy.h"
#include "games/jump/bunnyhop/art/Effects.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/character/BunnyHopControlType.h"
#include "games/jump/bunnyhop/character/BunnyPoseHorizontalMovmentController.h"
#include "games/jump/bunnyhop/character/CharacterJumpEnhance.h"
#include "games/jump/bunnyhop/character/HeroAnimation.h"
#include "games/jump/bunnyhop/levels/LevelGeometry.h"
#include "games/jump/bunnyhop/session/BunnyHopAnalyticsManager.h"
#include "games/jump/detection/JumpDetectionConfig.h"
#include "games/jump/detection/VelocityBasedJumpDetector.h"
#include "games/jump/platformer/Character.h"
#include "games/jump/platformer/CharacterController.h"
#include "games/jump/platformer/CharacterHorizontalMovement.h"
#include "games/jump/platformer/CharacterInput.h"
#include "games/jump/platformer/CharacterJetpack.h"
#include "games/jump/platformer/CharacterJump.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/Pose.h"

namespace BunnyHop {

using namespace Platformer;

namespace {

// Shared by the trigger box, the character controller and the scale of the models, so that they
// change together.
constexpr glm::vec2 heroSize(0.2f, 0.3f);

void AddAbilities(SceneObject& hero) {
    hero.Add<CharacterHorizontalMovement>().movementSpeed = 3.2f;

    CharacterJump& jump = hero.Add<CharacterJump>();
    jump.jumpHeight = 0.58f; // one row, never two
    jump.startFeedbacks = AddFeedbacks(hero, "jump-1");
    AddPuffs(*jump.startFeedbacks);

    // The boost has two sequences. The trail is its own and runs until EndBoost; the sparks are
    // put in the place of the jump's normal feedbacks, so they belong to the jumps made meanwhile.
    CharacterJumpEnhance& boost = hero.Add<CharacterJumpEnhance>();
    boost.startFeedbacks = AddFeedbacks(hero);
    AddTrail(*boost.startFeedbacks, {Look::sun}, 0.05f);
    boost.boostedJumpStartFeedback = AddFeedbacks(hero, "jump-3");
    AddSparks(*boost.boostedJumpStartFeedback);

    CharacterJetpack& jetpack = hero.Add<CharacterJetpack>();
    jetpack.isPermitted = false;
    jetpack.speed = 1.1f;
    jetpack.startFeedbacks = AddFeedbacks(hero);
    AddTrail(*jetpack.startFeedbacks, {Look::sun, Color::Hex(0xFF9F1A), white}, 0.6f);
}

// Makes one of the looks, switched off; the state controller's ShowModel turns on the one that is
// wanted. Each look has its own animation, and all of them follow the same controller.
SceneObject& AddModel(
    BunnyHopCharacterGameStateController& state, CharacterController& controller, const char* name) {
    Toy& toy = AddToy(state.object(), {.model = name, .scale = heroSize.y, .pose = {}, .order = heroOrder});
    toy.shadowRadius = 0;
    HeroAnimation& animation = toy.object().Add<HeroAnimation>();
    animation.controller = controller;
    animation.toy = toy;
    // The animation is the subscriber and is captured by reference, so the subscription is tied to
    // the object that it calls.
    state.onReachGoal.Subscribe(animation, [&animation] { animation.Spin(); });
    toy.object().SetActive(false);
    return toy.object();
}

// ---- Steering ----------------------------------------------------------------------------------------

PoseFollowerNode& AddMiddle(PoseFollower& body, std::initializer_list<int> nodes) {
    SceneObject& object = body.object().Add("Middle");
    object.Add<CustomLabel>();
    PoseWeightedNode& middle = object.Add<PoseWeightedNode>();
    for (const int node : nodes)
        middle.nodeConfigs.push_back({body.poseNodes[std::size_t(node)]});
    // The middle is worked out from other nodes, so it has to be renewed whenever the body reports
    // new positions for them.
    body.onPoseNodePositionsUpdated.Subscribe(
        middle, [&middle](const auto&, const auto&) { middle.UpdatePositions(); });
    return middle;
}

JoystickController& AddJoystick(
    SceneObject& parent, Ref<PoseFollowerNode> node, float gain, Ref<PoseFollowerNode> relativeNode = {}) {
    return parent.Add<JoystickController>([&](JoystickController& joystick) {
        // The limit is in joystick units, which the steering multiplies by steeringWidth. Dividing
        // here makes the farthest goal exactly the middle of the last column: were that at x =
        // 1.65, the limit would be 1.5, and 1.5 x 1.1 = 1.65.
        constexpr float outermost = ColumnMiddle(columnCount - 1) / steeringWidth;
        joystick.node = node;
        joystick.relativeNode = relativeNode;
        joystick.sensitivity = 8;
        // Only sideways motion counts; up and down is left to the jump detector.
        joystick.outputMultiplier = {gain, 0};
        joystick.outputLimits = Rect::FromCenter({0, 0}, glm::vec2(2 * outermost));
        joystick.updateSelfPosition = false;
    });
}

// The detector sees a mirror image: the player's left hand is its right wrist.
BunnyHopControlTypeJoystickControllerDict AddJoysticks(SceneObject& parent, PoseFollower& body) {
    using enum BunnyHopControlType;
    // Used by the separate hands, whose sum is a share of the full speed and not a place. With a
    // movementSpeed of 3.2, a sum of 0.5 means 1.6 units a second.
    constexpr float speedGain = 2;
    const Ref<PoseFollowerNode> left = body.poseNodes[Pose::kRightWristNodeIndex];
    const Ref<PoseFollowerNode> right = body.poseNodes[Pose::kLeftWristNodeIndex];
    PoseFollowerNode& hands = AddMiddle(body, {Pose::kLeftWristNodeIndex, Pose::kRightWristNodeIndex});
    PoseFollowerNode& belly =
        AddMiddle(body, {Pose::kChestNodeIndex, Pose::kLeftHipNodeIndex, Pose::kRightHipNodeIndex});
    // TwoHandsSeparate has no entry of its own. JoystickValue asks for its two halves instead, and
    // `at` would throw for a type that is missing here.
    return {{LeftHand, AddJoystick(parent, left, steeringGain)},
        {RightHand, AddJoystick(parent, right, steeringGain)},
        {TwoHandsMidPoint, AddJoystick(parent, hands, steeringGain)},
        {Belly, AddJoystick(parent, belly, steeringGain)},
        {TwoHandsSeparateLeftHand, AddJoystick(parent, left, speedGain, belly)},
        {TwoHandsSeparateRightHand, AddJoystick(parent, right, speedGain, belly)}};
}

void AddPoseControl(SceneObject& parent, Character& character, BunnyHopCharacterGameStateController& state,
    ARGameCore& core) {
    PoseFollower& body = PlayerTemplate({.hitsWithHands = false}).Instantiate(parent);
    body.cvDetectionManager = core.detectionManager;
    body.videoFrameTransform = core.videoFrameTransform;

    // This must be a child of the hero, because the state controller looks for the detector and
    // the steering with FindInChildren. The player's body, in contrast, hangs under the hero's
    // parent and does not move along with the hero.
    SceneObject& control = character.object().Add("PoseControl");
    const BunnyHopControlTypeJoystickControllerDict joysticks = AddJoysticks(control, body);
    control.Add<BunnyPoseHorizontalMovmentController>([&](auto& steering) {
        steering.character = character;
        steering.movingAreaWidth = steeringWidth;
        steering.controllers = joysticks;
    });

    VelocityBasedJumpDetector& detector = AddJumpDetector(control, *core.detectionManager);
    detector.jumpDetectionConfigs.front().onJumpDetected.Subscribe(
        character, [&character, &state](const JumpDetectionInfo& info) {
            // The detector goes on watching the player while the hero is hidden; such jumps are
            // neither made nor reported.
            if (!character.object().IsActiveInScene())
                return;
            character.FindAbility<CharacterJump>()->JumpStart();
            state.PlayerJumped();
            BunnyHopAnalyticsManager::Instance()->OnJumpDetected(info);
        });
}

} // namespace

BunnyHopCharacterGameStateController& AddHero(SceneObject& parent, ARGameCore& core) {
    SceneObject& hero = parent.Add("Hero");
    hero.tag = "JumpPlayer";
    hero.Add<CharacterInput>();
    Character& character = hero.Add<Character>();
    hero.Add<BoxCollider>([](BoxCollider& collider) {
        collider.isTrigger = true;
        collider.SetSize(heroSize);
        // Raises the box by half its height, so that it spans y = 0 to 0.3 and the hero's position
        // is at its feet. RouteFinder counts on that too.
        collider.SetOffset({0, heroSize.y / 2});
    });
    AddAbilities(hero);

    CharacterController& controller = hero.Add<CharacterController>();
    controller.size = heroSize;
    EffectSequence& landing = AddFeedbacks(hero, "land-1", 0.7f);
    controller.landed.Subscribe(landing, [&landing] { landing.Play(); });

    // The state comes before the models and the pose control, since both subscribe to it or call
    // it.
    auto& state = hero.Add<BunnyHopCharacterGameStateController>();
    state.bunny = AddModel(state, controller, "bunny");
    state.monkey = AddModel(state, controller, "monkey");
    state.alicorn = AddModel(state, controller, "alicorn");
    AddPoseControl(parent, character, state, core);
    return state;
}

} // namespace BunnyHop
