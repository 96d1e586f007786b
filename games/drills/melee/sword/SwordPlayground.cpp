/*
 * Puts the sword game together and enters it in the catalogue, once for a player and once with a
 * demo player. BuildSwordScene makes the hall, then the knight, who needs the hall's body tracking
 * and screen, and then the raiders, who need the knight. Body movements pass through the detectors
 * built here to MainCharacterController, while raiders come from a template that the spawner uses
 * at three entrances. The knight stands at the origin, and distances to him rely on that.
 */
#include "games/drills/melee/sword/SwordPlayground.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Rotation.h"
#include "engine/motion/Animator.h"
#include "engine/render/components/MeshRenderer.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/body/PoseFollowerNode.h"
#include "gameframework/kit/body/PoseNodeRelationship.h"
#include "gameframework/kit/hud/Hud.h"
#include "games/drills/melee/detection/CompoundAttackDetector.h"
#include "games/drills/melee/hall/Hall.h"
#include "games/drills/melee/sword/Enemy.h"
#include "games/drills/melee/sword/EnemySpawnManager.h"
#include "games/drills/melee/sword/MainCharacterController.h"
#include "games/drills/melee/sword/Paladin.h"
#include "pose/body/Pose.h"

namespace Game::SlayAttack {

namespace {

// Shared by the raiders, who attack from here, and the demo player, who has to know when they are
// near.
constexpr float strikingDistance = 1.4f;
constexpr float shoulderToRight = 0.14f; // of the middle, for the drawn player

// Raises the sword arm, and brings it down whenever a raider is near.
class SwordDemoPlayer : public DemoPlayerBase {
    void Play() override {
        const glm::vec2 shoulder(
            HomeX() + shoulderToRight, Shoulder(Side::Right).y); // or he would wander off
        const glm::vec2 high = shoulder + glm::vec2(0.15f, 0.42f), low = shoulder + glm::vec2(0.2f, -0.4f);
        const float height = Hand(Side::Right).y;
        // Two heights keep the swing from flickering. It starts when the hand is more than 0.3
        // above the shoulder and a raider is near, and goes on until the hand is 0.25 below it,
        // even if the raider is gone by then.
        if (isSwinging_)
            isSwinging_ = height > low.y + 0.15f;
        else
            isSwinging_ = height > high.y - 0.12f && IsRaiderNear();
        body().SetQuickness(1.5f * skill().quickness);
        Reach(Side::Right, isSwinging_ ? low : high);
    }

    bool IsRaiderNear() {
        for (const Ref<EnemyMeleeController>& raider :
            ActiveScene().FindAllInChildren<EnemyMeleeController>())
            if (raider->hp > 0 && glm::length(raider->transform().position()) < strikingDistance + 0.5f
                && HasNoticed(*raider))
                return true;
        return false;
    }

    bool isSwinging_ = false;
};

// ---- The knight ------------------------------------------------------------------------------------

AttackDetectorsManager& AddSwordDetectors(SceneObject& scene, const Hall& hall) {
    using enum AttackActionType;
    CompoundAttackDetector& bothHands = scene.Add<CompoundAttackDetector>();
    bothHands.attackActionType = TwoHandLeftAndRight;
    bothHands.maxDiffMs = 250;
    // The two sideways strokes go to the compound detector and not to the manager, so that one
    // hand alone starts no attack with them.
    bothHands.subDetectors = {AddStrokeDetector(scene, hall, OwnHand::Left, {-1, 0}, TwoHandSubMoveLeft),
        AddStrokeDetector(scene, hall, OwnHand::Right, {1, 0}, TwoHandSubMoveRight)};

    AttackDetectorsManager& manager = scene.Add<AttackDetectorsManager>();
    // Downward strokes of a single hand are the slashes; MainCharacterController then picks the
    // move.
    manager.attackDetectors = {bothHands, AddStrokeDetector(scene, hall, OwnHand::Left, {0, 1}, LeftHandDown),
        AddStrokeDetector(scene, hall, OwnHand::Right, {0, 1}, RightHandDown)};
    return manager;
}

// The left hand is higher than the nose.
ShieldActionDetector& AddShieldDetector(SceneObject& scene, const Hall& hall) {
    PoseNodeRelationship& raised = scene.Add<PoseNodeRelationship>();
    raised.poseTarget1 = hall.body->poseNodes[std::size_t(WristNodeOf(OwnHand::Left))]->object();
    raised.poseTarget2 = hall.body->poseNodes[Pose::kNoseNodeIndex]->object();
    ShieldActionDetector& detector = scene.Add<ShieldActionDetector>();
    detector.constraints = {raised};
    // A raider's slash begins to hurt 0.75 s after its start, so about 0.4 s are left for lifting
    // the hand.
    detector.detectionTriggerThreshold = 350; // within a raider's wind-up
    return detector;
}

TextStatusBox& AddStatusLine(ShapeImage& panel, float top) {
    Label& label = AddLabel(panel, {.alignment = HorizontalAlignment::Left, .place = TopStrip(52, top, 44)});
    TextStatusBox& line = label.object().Add<TextStatusBox>();
    line.textLabel = label;
    return line;
}

// He cannot be hurt, but a blow shows.
void ShowImpacts(CharacterController& knight) {
    knight.impactObserver.Subscribe(knight, [&knight](const auto&, const auto&) {
        // With the shield up there is just a sound. He staggers only from Idle, because the damage
        // move can cut off any state and would break his own attack or step.
        if (knight.state() == CharacterState::ShieldUp)
            PlaySound(Sound("nail-hit-1"));
        else if (knight.state() == CharacterState::Idle)
            knight.TriggerSimpleDamage();
    });
}

SceneObject& AddKnight(SceneObject& scene, const Hall& hall) {
    SceneObject& object = scene.Add("Knight");
    CharacterController& knight = BuildPaladin(object, CharacterRole::MainCharacter);
    ShowImpacts(knight);
    // Has to be on the knight's own object, where MainCharacterController looks for its view.
    RotationalPlayerViewController& view = object.Add<RotationalPlayerViewController>();
    view.cvDetectionManager = hall.detection;
    view.videoFrameTransform = hall.videoFrame;
    view.maxAngle = 40;

    ShapeImage& panel = AddPanel(
        *hall.screen, {.cornerRadius = 48, .place = TopLeft({Look::safeX, Look::safeY}, {640, Hud::height})});
    MainCharacterController& player = object.Add<MainCharacterController>();
    player.characterController = knight;
    player.attackDetectorsManager = AddSwordDetectors(scene, hall);
    player.shieldActionDetector = AddShieldDetector(scene, hall);
    player.cameraManager = CameraManager::AddAround(object, {1.9f, 2.3f, -3});
    player.stateMessage = AddStatusLine(panel, 16);
    player.shieldMessage = AddStatusLine(panel, 68);
    player.enableCombo = true;
    // With this list, the first slash is from right to left whichever hand strikes, and a quick
    // second one after a hit comes back from the left.
    player.swordComboList = {AttackType::SlashRightToLeft, AttackType::SlashLeftToRight};
    return object;
}

// ---- The raiders -----------------------------------------------------------------------------------

CharacterController& BuildRaider(SceneObject& object) {
    CharacterController& raider = BuildPaladin(object, CharacterRole::BasicMeleeEnemy);
    EnemyWalkingController& walking = object.Add<EnemyWalkingController>();
    walking.attackDistanceThreshold = strikingDistance;
    walking.walkingSpeed = 1.2f;
    object.Add<EnemyAttackController>();
    object.Add<EnemyMeleeController>();
    return raider;
}

// A cone of light that opens from its lamp, and closes again.
Animator& AddSpotlight(SceneObject& place, float height) {
    constexpr float radius = 0.9f;
    SceneObject& lamp = place.Add("Spotlight");
    MeshRenderer& beam = lamp.Add<MeshRenderer>();
    beam.order = hallOrder;
    beam.color = white.WithAlpha(0.16f);
    // The light is drawn downward from the lamp's origin, so the lamp must hang at `height` for
    // the pool to lie on the floor.
    beam.vertices = {
        {.position = {0, 0, 0}}, {.position = {-radius, -height, 0}}, {.position = {radius, -height, 0}}};
    beam.indices = {0, 1, 2};
    ShapeRenderer& pool = lamp.Add("Pool").Add<ShapeRenderer>();
    pool.transform().SetLocalPosition({0, -height, 0});
    // Shapes stand upright by themselves; this lays the ellipse flat.
    pool.transform().SetLocalRotation(RotationFromDegrees({90, 0, 0}));
    pool.order = hallOrder;
    pool.size = glm::vec2(2 * radius);
    pool.look = {.kind = ShapeKind::Ellipse, .color = white.WithAlpha(0.4f)};

    // Closed takes away width and depth but keeps the height, so the beam narrows to a line
    // instead of shrinking up into the lamp. The pool is a child of the lamp and closes with it.
    constexpr glm::vec3 closed(0, 1, 0), open(1);
    Animator& animator = lamp.Add<Animator>();
    animator.states = {{{.name = "Dark", .tracks = {KeyTrack<glm::vec3>(LocalScaleOf, {{0, closed}})}}},
        {{.name = "Entrance",
            .seconds = 3.5f,
            .tracks = {
                KeyTrack<glm::vec3>(LocalScaleOf, {{0, closed}, {0.4f, open}, {3, open}, {3.5f, closed}})}}}};
    // The transitions are added by position, so Dark must stay the first state and Entrance the
    // second.
    animator.states[0].transitions = {{"Entrance", {{"Entrance"}}}};
    // The light goes dark by itself after 3.5 s. Both clips have it closed at this point, so
    // nothing jumps.
    animator.states[1].transitions = {{.to = "Dark", .waitsForEnd = true}};
    return animator;
}

void AddRaiders(SceneObject& scene, SceneObject& knight) {
    constexpr float distance = 6;
    EnemySpawnManager& spawner = scene.Add("Raiders").Add<EnemySpawnManager>();
    spawner.enemyPrefab = {"Raider", BuildRaider};
    spawner.mainCharacter = knight;
    // As much as the damage of one projectile, while other equipment does 1 by default.
    spawner.initialHp = 3;
    for (const float degrees : {-25.f, 0.f, 25.f}) {
        SceneObject& place = scene.Add("Entrance");
        // Turning a point straight ahead keeps all entrances 6 from the knight: the outer two are
        // about 2.5 to the side and 5.4 ahead.
        place.transform().SetLocalPosition(RotationFromDegrees({0, degrees, 0}) * glm::vec3(0, 0, distance));
        EnemySpawnLocationController& location = place.Add<EnemySpawnLocationController>();
        location.spotLight = AddSpotlight(place, location.spotLightHeight);
        spawner.spawnLocations.push_back(location);
    }
}

void BuildSwordScene(SceneObject& scene) {
    AddRaiders(scene, AddKnight(scene, AddHall(scene, "melee_sword_hint")));
}

} // namespace

void AddSwordPlayground(GameCatalogue& games) {
    games.AddScene("Sword", BuildSwordScene);
    // The demo is the same scene with a player added, so changes to the game show in both.
    games.AddDemo("SwordDemo", [](SceneObject& scene) {
        BuildSwordScene(scene);
        scene.Add<SwordDemoPlayer>();
    });
}

} // namespace Game::SlayAttack
