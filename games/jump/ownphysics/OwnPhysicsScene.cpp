/*
 * Builds a testbed scene in which the physics solver moves the hero: a generated level of
 * platforms, a fairground beside it, the player with its probes and spring, and the detectors that
 * make it jump. BuildOwnPhysicsScene runs the parts in order, because the detectors need the
 * player, which gets its scoreboard afterwards. Small helpers fill one object each and serve the
 * level's templates as well as the objects placed by hand. Tags and layers tie the pieces
 * together: the probes, HandleContact and HandleItem go by the tags set here.
 */
#include "games/jump/ownphysics/OwnPhysicsScene.h"
#include "gameframework/kit/ObjectAt.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/motion/EffectSequence.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/HingeJoint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SpringJoint.h"
#include "engine/render/Camera.h"
#include "engine/render/Drawing.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "engine/tiles/TileMap.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/body/PlayerTemplate.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/Scoreboard.h"
#include "gameframework/toys/Toy.h"
#include "gameframework/toys/ToyPose.h"
#include "games/jump/AddMotion.h"
#include "games/jump/bunnyhop/CameraFollower.h"
#include "games/jump/bunnyhop/art/Effects.h"
#include "games/jump/bunnyhop/art/Sticker.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"
#include "games/jump/bunnyhop/levels/LevelGeometry.h"
#include "games/jump/bunnyhop/platforms/MovingPlatform.h"
#include "games/jump/bunnyhop/platforms/ZUPathMovement.h"
#include "games/jump/detection/CollisionBasedJumpDetector.h"
#include "games/jump/detection/CollisionTracker.h"
#include "games/jump/detection/JumpDetectionConfig.h"
#include "games/jump/detection/PoseNodeHorizontalPositionTracker.h"
#include "games/jump/detection/VelocityBasedJumpDetector.h"
#include "games/jump/ownphysics/FitnessMoveJumpDetector.h"
#include "games/jump/ownphysics/JumpItems.h"
#include "games/jump/ownphysics/JumpPlayer.h"
#include "games/jump/ownphysics/JumpSpringJoint.h"
#include "games/jump/ownphysics/PlatformGenerator.h"
#include "games/jump/platformer/Character.h"
#include "games/jump/platformer/CharacterController.h"
#include "games/jump/platformer/CharacterHorizontalMovement.h"
#include "games/jump/platformer/CharacterInput.h"
#include "games/jump/platformer/CharacterJump.h"
#include "games/jump/platformer/PathMovement.h"
#include "games/jump/testbed/JumpTestbedUI.h"
#include "games/jump/testbed/JumpTestbeds.h"
#include "pose/CvDetectionManager.h"
#include "pose/fitness/FitnessMoveType.h"

#include <glm/gtc/constants.hpp>
#include <glm/gtc/matrix_transform.hpp>

namespace BunnyHop {

namespace {

constexpr float levelWidth = 1.8f;
constexpr float floorHeight = 0.1f;
constexpr glm::vec2 playerSize(0.18f, 0.28f);
constexpr float itemSize = 0.55f; // of a cell

// Draws one cell of a platform, one unit wide, below its object's origin.
class PlatformPiece : public Renderer {
public:
    PlatformPiece() { order = platformOrder; }

    TileRef tile;
    TileNeighbours neighbours;

    void Draw(Drawing& drawing) override {
        // The rectangle below is columnWidth wide, so this scales it to one unit, and the object's
        // own scale then sets the width of the cell. Its top edge is at the origin, like the top
        // of the collider.
        const glm::mat4 toWorld = glm::scale(transform().worldMatrix(), glm::vec3(1 / columnWidth));
        tile->draw(drawing, toWorld, {{-columnWidth / 2, -0.1f}, {columnWidth / 2, 0}}, neighbours);
    }
};

// The height is where the middle of the box goes: one that is 0.2 high at -0.1 has its top at the
// object's origin.
BoxCollider& AddBox(SceneObject& object, glm::vec2 size, float height, bool isTrigger) {
    return object.Add<BoxCollider>([&](BoxCollider& box) {
        box.isTrigger = isTrigger;
        // Friction would work against the sideways speed that the player sets at each step.
        box.friction = 0;
        box.SetSize(size);
        box.SetOffset({0, height});
    });
}

// ---- The level ---------------------------------------------------------------------------------------

SceneObject& FillPlatform(SceneObject& object, TileRef tile, TileNeighbours neighbours) {
    // The tag makes probes and contacts count it as a platform; the layer is the one a squeezed
    // player passes through.
    object.tag = "JumpPlatform";
    object.layer = Platformer::OneWayLayer();
    AddBox(object, {1, 0.2f}, -0.1f, false).isOneWay = true;
    PlatformPiece& piece = object.Add<PlatformPiece>();
    piece.tile = std::move(tile);
    piece.neighbours = neighbours;
    return object;
}

Template<SceneObject> LedgeTemplate(const char* name, TileNeighbours neighbours) {
    // The neighbours are captured by value, because the generator calls this after LedgeTemplate
    // has returned.
    return {name, [neighbours](SceneObject& object) -> SceneObject& {
                return FillPlatform(object, ThemeOf(ThemeId::Basic)->staticPlatformRuleTile, neighbours);
            }};
}

SceneObject& BuildMovingPlatform(SceneObject& object) {
    MovingPlatform& platform = object.Add<MovingPlatform>();
    // A box of its own just above the surface, from 0 to 0.1, notices who stands there without
    // being solid.
    platform.trigger = AddBox(object.Add("Trigger"), {1, 0.1f}, 0.05f, true);
    platform.pathMovement = object.Add<ZUPathMovement>();
    platform.pathMovement->points = {{{-0.7f, 0}}, {{0.7f, 0}}};
    return FillPlatform(object, ThemeOf(ThemeId::Basic)->movingPlatformRuleTile, {});
}

SceneObject& AddItemModel(SceneObject& object, const char* figure, float size) {
    // The trigger stays on the object while the picture is a child, so the picture can be moved,
    // scaled or hidden alone.
    AddBox(object, glm::vec2(0.5f), 0, true);
    SceneObject& model = object.Add("Model");
    AddSticker(model, figure, size);
    return model;
}

SceneObject& BuildStar(SceneObject& object) {
    object.Add<AudioSource>().SetClip(Sound("hit-bonus"));
    object.Add<JumpSpeedUpItem>().star = AddItemModel(object, "star", itemSize);
    return object;
}

SceneObject& BuildCoin(SceneObject& object) {
    AddBox(object, glm::vec2(0.5f), 0, true);
    // No child here: JumpItem takes the sprite on its own object.
    AddSticker(object, "coin", itemSize);
    object.Add<AudioSource>();
    object.Add<JumpItem>().collisionSound = Sound("coin");
    return object;
}

SceneObject& BuildGoal(SceneObject& object) {
    object.tag = "JumpGoal";
    AddItemModel(object, "goal-flag", 1.1f);
    JumpGoal& goal = object.Add<JumpGoal>();
    goal.feedbacks = AddFeedbacks(object, "winner");
    AddConfetti(*goal.feedbacks);
    return object;
}

void AddGeneratedLevel(SceneObject& scene) {
    SceneObject& level = scene.Add("Level");
    PlatformGenerator& generator = level.Add("Generator").Add<PlatformGenerator>();
    generator.numberOfTile = TileCountType::Five;
    generator.levelWidth = levelWidth;
    generator.initialY = floorHeight;
    // The neighbours tell the tile on which sides the ledge goes on: a left end has one only on
    // its right, a single piece none.
    generator.singlePlatform = LedgeTemplate("Single", {});
    generator.leftPlatform = LedgeTemplate("Left", {.right = true});
    generator.middlePlatform = LedgeTemplate("Middle", {.left = true, .right = true});
    generator.rightPlatform = LedgeTemplate("Right", {.left = true});
    generator.movingPlatform = {"Moving", BuildMovingPlatform};
    generator.goal = {"Goal", BuildGoal};
    generator.star = {"Star", BuildStar};
    generator.coin = {"Coin", BuildCoin};

    SceneObject& floor = level.Add("Floor"); // catches whoever steps beside the lowest line
    floor.tag = "JumpPlatform";
    floor.layer = Platformer::SolidLayer();
    // It is 1 high with its middle at -0.4, so its top is at the floor height of 0.1.
    AddBox(floor, {8, 1}, floorHeight - 0.5f, false);
    // This makes the squeezed layer work. Only the one-way layer is named, so the solid floor
    // still holds a squeezed player.
    Physics::Current().SetLayersTouch(SqueezedLayer(), Platformer::OneWayLayer(), false);
}

// ---- Beside the level --------------------------------------------------------------------------------

void AddMushroom(SceneObject& scene, glm::vec2 foot) {
    SceneObject& object = AddObjectAt(scene, "Mushroom", foot);
    object.tag = "JumpMushroom";
    AddBox(object, {0.14f, 0.06f}, 0.13f, true);
    // Scaling happens about the stem's origin at the ground, with the picture 0.1 above, so a
    // squashed mushroom keeps its foot in place.
    SceneObject& stem = object.Add("Stem");
    AddSticker(AddObjectAt(stem, "Model", {0, 0.1f}), "mushroom", 0.22f).order = itemOrder;

    JumpMushroom& mushroom = object.Add<JumpMushroom>();
    mushroom.animator = stem.Add<Animator>();
    // Hit begins wide and flat, springs back to full size in 0.6 s and leads back to Stand without
    // a condition.
    mushroom.animator->states = {{{.name = "Stand"}, {{"Hit", {{"hit"}}}}},
        {{.name = "Hit",
             .seconds = 0.6f,
             .tracks = {KeyTrack<glm::vec3>(
                 LocalScaleOf, {{0, {1.4f, 0.5f, 1}}, {0.6f, glm::vec3(1), Easing::OutElastic}})}},
            {{"Stand", {}, true}}}};
}

void AddFruit(SceneObject& scene, const char* tag, const char* figure, glm::vec2 position) {
    // The figure also names the object, and the tag decides in HandleItem what the fruit gives.
    SceneObject& object = AddObjectAt(scene, figure, position);
    object.tag = tag;
    AddBox(object, glm::vec2(0.16f), 0, true);
    SceneObject& model = object.Add("Model");
    AddSticker(model, figure, 0.2f).order = itemOrder;

    JumpFruit& fruit = object.Add<JumpFruit>();
    fruit.autoRespawnDuration = 3;
    fruit.consumptionFeedbacks = AddFeedbacks(object, "coin");
    // Shrinks the picture away, and the respawn effect below grows it again; the trigger on the
    // object keeps its size.
    AddMotion(*fruit.consumptionFeedbacks, LocalScaleOf(model), glm::vec3(1), glm::vec3(0), 0.2f);
    fruit.respawnFeedbacks = AddFeedbacks(object);
    AddMotion(*fruit.respawnFeedbacks, LocalScaleOf(model), glm::vec3(0), glm::vec3(1), 0.2f);
}

// Carries the platformer's character, which the arrows move.
void AddFerry(SceneObject& scene, glm::vec2 position) {
    constexpr glm::vec2 passengerSize(0.14f, 0.2f);
    SceneObject& ferry = AddObjectAt(scene, "Ferry", position);
    ferry.transform().SetLocalScale(glm::vec3(columnWidth));
    ferry.Add<Platformer::PathMovement>([](Platformer::PathMovement& path) {
        path.points = {{{0, 0}, 1}, {{0.4f, 0}, 1}};
        path.speed = 0.3f;
    });
    FillPlatform(ferry, ThemeOf(ThemeId::Basic)->movingPlatformRuleTile, {});
    SceneObject& deck = ferry.Add("Deck");
    AddBox(deck, {1, 0.2f}, 0.1f, true);
    deck.Add<TakeJumpPlayerIfColliding>();

    // Starts as a child of the scene, with its feet on the ferry's surface; the deck takes it over
    // once it is in the trigger.
    SceneObject& passenger = AddObjectAt(scene, "Passenger", position);
    // It has no rigid body: the platformer's components move it, and the trigger lets the deck
    // notice it.
    AddBox(passenger, passengerSize, passengerSize.y / 2, true);
    passenger.Add<Platformer::CharacterInput>();
    passenger.Add<Platformer::Character>();
    passenger.Add<Platformer::CharacterController>().size = passengerSize;
    passenger.Add<Platformer::CharacterHorizontalMovement>().movementSpeed = 1;
    passenger.Add<Platformer::CharacterJump>();
    AddToy(passenger, {.model = "monkey", .scale = passengerSize.y, .pose = {}, .order = heroOrder})
        .shadowRadius = 0;
}

// Begins to turn when the player comes near.
void AddFerrisWheel(SceneObject& scene, glm::vec2 position) {
    constexpr float radius = 0.42f;
    JumpFerrisWheel& wheel = AddObjectAt(scene, "FerrisWheel", position).Add<JumpFerrisWheel>();
    wheel.center = wheel.object().Add("Center");
    wheel.background = wheel.center->Add<SpriteRenderer>();
    wheel.background->picture = Picture("icons/ferris-wheel-rim");
    wheel.background->size = glm::vec2(2 * radius);
    wheel.background->order = platformOrder - 1;
    RigidBody& hub = wheel.center->Add<RigidBody>();
    // A kinematic hub turns at the speed it is given, and neither gravity nor the cabins' weight
    // can move it.
    hub.type = BodyType::Kinematic;

    for (std::size_t i = 0; i < wheel.cabins.size(); ++i) {
        // Half a turn is four cabins: 0 is at π, the left, 2 at π/2, the top, 4 at 0, the right,
        // and 6 at -π/2, the bottom.
        const float angle = glm::pi<float>() * (1 - float(i) / float(wheel.cabins.size() / 2));
        const glm::vec2 place = radius * glm::vec2(std::cos(angle), std::sin(angle));
        SceneObject& cabin = AddObjectAt(wheel.object(), "Cabin", place);
        cabin.transform().SetLocalScale(glm::vec3(0.2f));
        FillPlatform(cabin, ThemeOf(ThemeId::Basic)->movingPlatformRuleTile, {});
        // Hinged but unable to turn, a cabin goes round with the hub and stays upright.
        cabin.Add<RigidBody>().canTurn = false;
        wheel.cabins[i] = {cabin, cabin.Add<HingeJoint>([&](HingeJoint& hinge) {
                               hinge.connectedBody = hub;
                               // The hub is at the wheel's origin, so the cabin's place on the
                               // wheel is also the anchor in the hub's own frame and goes round
                               // with it.
                               hinge.connectedAnchor = place;
                           })};
    }

    SceneObject& entrance = AddObjectAt(scene, "Entrance", position);
    // At a height of 0.95 this is 0.84 wide and 1.9 high, from y 0 to well above the rim's top at
    // 1.37.
    const glm::vec2 size = 2.0f * glm::vec2(radius, position.y); // down to the floor
    AddBox(entrance, size, 0, true);
    entrance.Add<SpriteRenderer>([&](SpriteRenderer& sprite) {
        sprite.size = size;
        sprite.order = platformOrder - 2;
    });
    JumpTriggerArea& area = entrance.Add<JumpTriggerArea>();
    area.visible = true;
    // The speed is set, not added, so coming in again does not make the wheel faster.
    area.onPlayerEnterTrigger.Subscribe(hub, [&hub] { hub.SetAngularVelocity(-30); });
}

void AddFairground(SceneObject& scene) {
    AddMushroom(scene, {-1.05f, floorHeight});
    // Over the mushroom, within reach of its bounce: with height 1 the take-off speed is about
    // 4.29, which carries the player up by about 1.1.
    AddFruit(scene, "JumpCherry", "cherries", {-1.05f, 1.2f});
    AddFruit(scene, "JumpItemCarrotGolden", "golden-carrot", {-1.4f, 0.25f});
    AddFerry(scene, {-1.6f, 0.6f});
    AddFerrisWheel(scene, {1.28f, 0.95f});
}

// ---- The player --------------------------------------------------------------------------------------

CollisionTracker& AddProbe(SceneObject& player, const char* name, float height, float thickness) {
    SceneObject& object = player.Add(name);
    // Narrower than the player, 0.144 against 0.18, so that a platform beside it is not taken for
    // one above or below.
    AddBox(object, {0.8f * playerSize.x, thickness}, height, true);
    return object.Add<CollisionTracker>([](CollisionTracker& probe) { probe.tag = "JumpPlatform"; });
}

void AddSpring(SceneObject& scene, JumpPlayer& player, CvDetectionManager& detection) {
    player.springJointRigidbody = scene.Add("SpringAnchor").Add<RigidBody>();
    // OnLateFrame puts the anchor at the goal, and the spring cannot pull a kinematic body away.
    player.springJointRigidbody->type = BodyType::Kinematic;
    SceneObject& receiver = scene.Add("SpringReceiver");
    player.springJointReceiver = receiver.Add<RigidBody>();
    // The receiver serves for its sideways speed, so it must not fall.
    player.springJointReceiver->gravityScale = 0;
    receiver.Add<SpringJoint>([&](SpringJoint& spring) {
        spring.connectedBody = player.springJointRigidbody;
        // With length 0 the pull ends where the goal is reached, and a damping ratio of 1 brings
        // it there without swinging past.
        spring.length = 0;
        spring.frequency = 2.5f;
        spring.dampingRatio = 1;
    });

    JumpSpringJoint& landing = receiver.Add<JumpSpringJoint>();
    JumpDetectionConfig& jumps = AddJumpDetector(receiver, detection).jumpDetectionConfigs.front();
    jumps.onJumpDetected.Subscribe(landing, [&landing](const auto& jump) { landing.JumpDetected(jump); });
    jumps.onFallDetected.Subscribe(landing, [&landing] { landing.FallDetected(); });
}

Animator& AddLook(SceneObject& player) {
    using Test = AnimatorCondition::Test;
    constexpr float blendSeconds = 0.1f;
    AddToy(player, {.model = "bunny", .scale = playerSize.y, .pose = {}, .order = heroOrder}).shadowRadius =
        0;
    Animator& animator = player.Add<Animator>();
    // SetMotionState sets "jumping" to true only for Jumping, so the hop ends when the fall begins
    // and the bunny comes down in its standing pose.
    animator.states = {{{.name = "Stand", .tracks = {PoseTrack({{0, ToyPose()}})}},
                           {{"Jump", {{"jumping", Test::IsTrue}}, false, blendSeconds}}},
        {{.name = "Jump", .tracks = {PoseTrack({{0, ToyPoses::Hop()}})}},
            {{"Stand", {{"jumping", Test::IsFalse}}, false, blendSeconds}}}};
    return animator;
}

JumpPlayer& AddJumpPlayer(SceneObject& scene, ARGameCore& core) {
    SceneObject& object = scene.Add("Player");
    object.tag = "JumpPlayer";
    // Starts 0.05 above the floor and drops onto it, rather than beginning in touch with it.
    object.transform().SetLocalPosition({0, floorHeight + 0.05f, 0});
    AddBox(object, playerSize, playerSize.y / 2, false);

    JumpPlayer& player = object.Add<JumpPlayer>();
    player.rigidbody = object.Add<RigidBody>();
    player.rigidbody->canTurn = false;
    player.animator = AddLook(object);
    // The probes touch the one-way platforms that a jump passes on the way up, so a request made
    // then has to wait.
    player.queuesJumpsWhileRising = true;
    player.jumpingHeight = 0.5f; // one line of the map
    // With the heights beside it this gives a gravity of about 8.16 and a take-off speed of 3.57
    // for a small jump and 4.29 for a large one, which climbs two lines.
    player.jumpingDuration = 0.7f;
    player.boostedJumpHeight = 1;
    player.head = AddProbe(object, "Head", playerSize.y, 0.04f);
    player.body = AddProbe(object, "Body", playerSize.y / 2, playerSize.y / 2);
    player.foot = AddProbe(object, "Foot", -0.01f, 0.04f);
    // Reaches 0.07 below the feet where the foot probe reaches 0.03, so a jump is possible shortly
    // before the landing.
    player.jumpableArea = AddProbe(object, "JumpableArea", -0.03f, 0.08f);
    player.takeOffFeedbacks = AddFeedbacks(object, "jump-1");
    player.powerUpTakeOffFeedbacks = AddFeedbacks(object, "jump-3");
    player.landingFeedbacks = AddFeedbacks(object, "land-1");
    player.powerUpFeedbacks = AddFeedbacks(object);
    AddTrail(*player.powerUpFeedbacks, {Look::sun}, 0.05f);
    AddSpring(scene, player, *core.detectionManager);

    player.poseNodeHorizontalPositionTracker =
        object.Add<PoseNodeHorizontalPositionTracker>([&](auto& tracker) {
            tracker.cvDetectionManager = core.detectionManager;
            tracker.projectionRect = core.videoFrameTransform;
            tracker.nodeConfigs = {{{PoseNode::RightHip, PoseNode::LeftHipN}, 2}, {{PoseNode::Chest}, 1}};
        });
    return player;
}

void AddDetectors(SceneObject& scene, ARGameCore& core, JumpPlayer& player, Canvas& screen) {
    constexpr float jumpMetres = 0.12f;
    SceneObject& byCollision = scene.Add("ByCollision");
    PoseFollower& follower = PlayerTemplate({.hitsWithHands = false}).Instantiate(byCollision);
    follower.cvDetectionManager = core.detectionManager;
    follower.videoFrameTransform = core.videoFrameTransform;
    AddCollisionJumpDetector(byCollision, follower, jumpMetres).onJumpDetected.Subscribe(player, [&player] {
        player.OnJumpDetected();
    });

    core.detectionManager->detectFitnessMove = true;
    core.detectionManager->fitnessMoveType = FitnessMoveType::JumpRope;
    core.detectionManager->fitnessMoveSettings = FitnessMoveSettings::ForPlayers();
    SceneObject& byFitness = scene.Add("ByFitness");
    // Off at the start, so that one movement of the person is not taken for two jumps by two
    // detectors.
    byFitness.SetActive(false);
    FitnessMoveJumpDetector& fitness = byFitness.Add<FitnessMoveJumpDetector>();
    fitness.cvDetectionManager = core.detectionManager;
    fitness.jumpPlayer = player;

    JumpDebugUIController& panel = screen.object().Add<JumpDebugUIController>();
    panel.collisionBasedJumpDetector = byCollision;
    panel.fitnessMoveJumpDetector = byFitness;
    panel.text = AddButton(screen,
        {.label = " ",
            .kind = ButtonKind::Plain,
            .isSmall = true,
            .place = BottomRight({Look::safeX, Look::safeY}),
            .name = "Detector",
            .onClick = [&panel] {
                panel.OnTapJumpDetectorType();
            }}).label;
}

} // namespace

void BuildOwnPhysicsScene(SceneObject& scene) {
    ARGameCore& core = AddTestbedStage(scene);
    Canvas& screen = AddTestbedScreen(scene);
    AddGeneratedLevel(scene);
    AddFairground(scene);
    JumpPlayer& player = AddJumpPlayer(scene, core);
    AddDetectors(scene, core, player, screen);

    const Pill coins = AddPill(screen,
        {.text = "×0",
            .size = Look::clockText,
            .color = Look::sun,
            .height = Hud::height,
            .inside = Hud::inside,
            .place = TopRight({Look::safeX, Look::safeY})});
    // SetPoint uses the scoreboard without a check, so it has to be there before the first point.
    player.scoreboard = screen.object().Add<Scoreboard>();
    player.scoreboard->scoreLabel = coins.label;
    player.scoreboard->background = coins.surface;

    // The video hangs on the camera from now on, so it keeps its place in the view as the camera
    // follows the player.
    core.videoInputCanvas->object().SetParent(core.camera->object(), Placement::KeepInWorld);
    core.camera->object().Add<CameraFollower>([&](CameraFollower& follower) {
        follower.target = player.object();
        follower.scrollUpOffset = 0.1f;
        follower.scrollDownOffset = floorHeight - 1;
        follower.enabled = true;
    });
}

} // namespace BunnyHop
