/*
 * Builds a paladin in code: a toy figure, an Animator with named moves, and colliders on its
 * joints that strike or can be struck. Most poses are edits of Ready, moves are timed rows of
 * poses, and events at set times in a move call PaladinAnimationEventController, which ties the
 * animation to the fight. BuildPaladin is the way in: it adds toy, moves, event receiver and
 * character, and then Equip hangs the areas on the joints and lists them in the character. Names
 * hold the moves together, since the state and the trigger of an attack share the text from
 * AttackTypeToString.
 */
#include "games/drills/melee/sword/Paladin.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/components/ShapeRenderer.h"
#include "gameframework/kit/BillBoard.h"
#include "gameframework/kit/HandTrail.h"
#include "gameframework/toys/Toy.h"
#include "games/drills/melee/hall/Hall.h"
#include "games/drills/melee/sword/CharacterController.h"

namespace Game::SlayAttack {

namespace {

// ---- Poses -----------------------------------------------------------------------------------------

ToyPose With(ToyPose pose, const std::map<std::string, glm::vec3>& joints) {
    // Listed joints get these angles in place of the old ones, not on top of them; the others keep
    // what the base pose gave them.
    for (const auto& [joint, degrees] : joints)
        pose.degrees[joint] = degrees;
    return pose;
}

// The pose that attacks start from and return to, so that they join the idle loop without a jump.
ToyPose Ready() {
    return With(ToyPoses::Guard(),
        {{"forearmRight", {-40, 0, 0}}, {"sword", {25, 0, 0}}, {"armLeft", {-10, 0, -25}},
            {"forearmLeft", {-35, 0, 0}}});
}

// `side` is 1 where the blade is at the paladin's right.
ToyPose Raised(float side) {
    return With(Ready(),
        {{"chest", {-8, 45 * side, 0}}, {"armRight", {-150, 0, 15}}, {"forearmRight", {-25, 0, 0}},
            {"sword", {50, 0, 0}}});
}

// Chest at `side` 0 faces ahead, which is the middle of a slash; the sign then tells on which side
// it ends.
ToyPose Struck(float side, float armDegrees) {
    return With(Ready(),
        {{"chest", {10, 40 * side, 0}}, {"armRight", {armDegrees, 0, 0}}, {"forearmRight", {-5, 0, 0}},
            {"sword", {75, 0, 0}}});
}

ToyPose Tipped(float degrees) {
    return With(Ready(), {{"root", {-degrees, 0, 0}}, {"head", {-degrees / 4, 0, 0}}});
}

// ---- Moves -----------------------------------------------------------------------------------------

PaladinAnimationEventController& EventsOf(SceneObject& paladin) {
    // BuildPaladin puts this component on the same object as the Animator.
    return *paladin.Find<PaladinAnimationEventController>();
}

// It hurts between the two times.
AnimatorState AttackMove(AttackType attack, std::vector<TrackKey<ToyPose>> poses, float from, float until) {
    // The handlers copy the attack, because they run long after this function has returned.
    const auto start = [attack](SceneObject& paladin) {
        PlaySound(Sound("swing-1"));
        EventsOf(paladin).AttackStart(attack);
    };
    const auto end = [attack](SceneObject& paladin) { EventsOf(paladin).AttackEnd(attack); };
    const auto complete = [attack](SceneObject& paladin) {
        EventsOf(paladin).AttackAnimationDidCompleted(attack);
    };
    // Read before the poses are moved away below. There must be at least one pose, and the time of
    // the last one is also when the attack is reported as completed.
    const float seconds = poses.back().seconds;
    return ToyMove(SlayAttackUtils::AttackTypeToString(attack), std::move(poses),
        {{from, start}, {until, end}, {seconds, complete}});
}

AnimatorState Slash(AttackType attack, float windUp) {
    // A slash from right to left is raised at the right, passes the middle and ends at the left;
    // the other one is its mirror image.
    const float side = attack == AttackType::SlashRightToLeft ? 1 : -1;
    // The wind-up delays the blow but not its speed. Without one, the blade is up at 0.1 s, hurts
    // from 0.15 to 0.35 s and is done at 0.55 s. With 0.6 s, it is up at 0.4 s, hurts from 0.75 to
    // 0.95 s and is done at 1.15 s.
    return AttackMove(attack,
        {{0, Ready()}, {0.1f + windUp / 2, Raised(side)}, {0.15f + windUp, Raised(side)},
            {0.25f + windUp, Struck(0, -85), Easing::InQuadratic},
            {0.35f + windUp, Struck(-side, -55), Easing::OutQuadratic}, {0.55f + windUp, Ready()}},
        0.15f + windUp, 0.35f + windUp);
}

std::vector<AnimatorState> AttackMoves(float windUp) {
    const ToyPose kick =
        With(Ready(), {{"root", {-10, 0, 0}}, {"thighRight", {-90, 0, 0}}, {"shinRight", {0, 0, 0}}});
    const ToyPose gather = ToyPoses::Standing() + ToyPose::Both("arm", {20, 0, 80});
    const ToyPose push = With(ToyPoses::Guard(), {{"chest", {12, 0, 0}}})
        + ToyPose::Both("arm", {-60, 0, -25}) + ToyPose::Both("forearm", {100, 0, 0});
    const ToyPose salute =
        With(Ready(), {{"armRight", {-170, 0, 10}}, {"forearmRight", {0, 0, 0}}, {"sword", {85, 0, 0}}});
    // Only the slashes take the wind-up; the other moves have the same times for knight and
    // raider.
    return {Slash(AttackType::SlashLeftToRight, windUp), Slash(AttackType::SlashRightToLeft, windUp),
        AttackMove(
            AttackType::Kicking, {{0, Ready()}, {0.22f, kick}, {0.35f, kick}, {0.6f, Ready()}}, 0.12f, 0.4f),
        AttackMove(AttackType::TwoHandLeftRightMove,
            {{0, Ready()}, {0.35f, gather}, {0.5f, push}, {0.95f, push}, {1.2f, Ready()}}, 0.45f, 1),
        AttackMove(AttackType::SwordCasting, {{0, Ready()}, {0.25f, salute}, {0.7f, salute}, {1, Ready()}},
            0.1f, 0.7f)};
}

// He goes in a white puff.
void Vanish(SceneObject& paladin) {
    constexpr float seconds = 0.4f;
    Toy& toy = *paladin.FindInChildren<Toy>();
    // Only the toy is switched off. The paladin's object must stay active, or the puff, which is
    // its child, would not be seen.
    toy.SetEnabled(false);
    ShapeRenderer& puff = paladin.Add("Puff").Add<ShapeRenderer>();
    puff.object().Add<BillBoard>();
    puff.transform().SetLocalPosition({0, 0.4f, -0.9f});
    puff.order = effectOrder;
    puff.size = glm::vec2(1.6f);
    puff.look = {.kind = ShapeKind::Star, .color = white, .cornerRadius = 0.15f, .points = 8, .inner = 0.8f};
    // The puff shrinks to nothing but is not removed here; it goes when the paladin's object does.
    Animate(LocalScaleOf(puff.object()), glm::vec3(0), {.seconds = seconds, .easing = Easing::InBack});
    PlaySound(Sound("pop-1"));
    // Told at once, while the puff still has its 0.4 s to run.
    EventsOf(paladin).DeathAnimationDidCompleted();
}

// Stiffly, as a toy falls.
AnimatorState Fall(const char* name, float lift) {
    // `lift` is how high he flies on the way: 0 just tips him over, 0.9 throws him up first.
    ToyPose flying = Tipped(50);
    flying.lift = lift;
    const auto land = [](SceneObject&) { PlaySound(Sound("boing")); };
    // He lands at 0.45 s with the sound, bounces from 86 degrees to 76 and back by 0.7 s, and lies
    // still until he vanishes at 1 s.
    return {{.name = name,
        .seconds = 1,
        .tracks = {PoseTrack(
            {{0, Tipped(10)}, {0.3f, flying, Easing::Linear}, {0.45f, Tipped(86), Easing::InQuadratic},
                {0.58f, Tipped(76), Easing::OutQuadratic}, {0.7f, Tipped(86), Easing::InQuadratic}})},
        .events = {{0.45f, land}, {1, Vanish}}}};
}

AnimatorState Loop(const char* name, float seconds, const ToyPose& one, const ToyPose& other,
    std::vector<AnimatorTransition> transitions) {
    // The first pose comes again at the end, so the loop closes without a jump.
    return {{.name = name,
                .seconds = seconds,
                .isLooping = true,
                .tracks = {PoseTrack({{0, one}, {seconds / 2, other}, {seconds, one}})}},
        std::move(transitions)};
}

void AddMoves(Animator& animator, float windUp) {
    // Makes a transition that depends on a flag being set or cleared, for states that last as long
    // as their flag.
    const auto when = [](const char* flag, bool isSet, const char* state) {
        using enum AnimatorCondition::Test;
        return AnimatorTransition {
            .to = state, .conditions = {{flag, isSet ? IsTrue : IsFalse}}, .blendSeconds = 0.12f};
    };
    ToyPose breathing = Ready();
    breathing.stretch = 0.98f;
    const auto step = [](float degrees) {
        return With(Ready(), {{"thighRight", {degrees, 0, 4}}, {"thighLeft", {-degrees, 0, -4}}});
    };
    // Used for both halves of its loop, so the shield is held still.
    const ToyPose shielded = With(Ready(), {{"armLeft", {-60, 35, 0}}, {"forearmLeft", {-70, 0, 0}}});

    // Walk and Shield lead only to Idle, so going from one to the other passes through it.
    animator.states = {Loop("Idle", 1.2f, Ready(), breathing,
                           {when("WalkForward", true, "Walk"), when("ShieldIsOn", true, "Shield")}),
        Loop("Walk", 0.7f, step(28), step(-28), {when("WalkForward", false, "Idle")}),
        Loop("Shield", 1, shielded, shielded, {when("ShieldIsOn", false, "Idle")}), Fall("Death", 0),
        Fall("FlyingBackDeath", 0.9f)};
    // A death may cut off any state, and its own state has no transition back.
    animator.fromAnyState = {when("Death", true, "Death"), when("FlyingBackDeath", true, "FlyingBackDeath")};

    std::vector<AnimatorState> triggered = AttackMoves(windUp);
    triggered.push_back(ToyMove("SimpleDamage", {{0.06f, Tipped(13)}, {0.35f, Ready()}}));
    triggered.push_back(ToyMove("SevereDamage", {{0.08f, Tipped(22)}, {0.55f, Ready()}}));
    for (const AnimatorState& move : triggered) {
        animator.states.push_back(move);
        // The name of the clip is both the state to enter and the condition for it, so a new move
        // needs no further wiring. The blend is shorter than between the lasting states, because a
        // blow must show at once.
        animator.fromAnyState.push_back(
            {.to = move.clip.name, .conditions = {{move.clip.name}}, .blendSeconds = 0.05f});
    }
}

// ---- Equipment and hit areas -----------------------------------------------------------------------

SceneObject& AddArea(SceneObject& parent, const Shape3D& shape, const glm::vec3& place) {
    // Each area is an object of its own under the joint: it follows the joint's movement and can
    // carry its own Equipment or Attackable.
    SceneObject& area = parent.Add("Area");
    area.transform().SetLocalPosition(place);
    area.Add<Collider3D>().shape = shape;
    return area;
}

void AddAttackable(CharacterController& character, SceneObject& area, AttackableType type) {
    Attackable& attackable = area.Add<Attackable>();
    attackable.type = type;
    // The owner keeps a paladin from hitting himself, since Attackable ignores equipment with the
    // same owner as its own.
    attackable.owner = character;
    character.attackables.push_back(attackable);
}

Equipment& AddEquipment(
    CharacterController& character, SceneObject& object, EquipmentType type, SceneObject& mesh) {
    Equipment& equipment = object.Add<Equipment>();
    equipment.type = type;
    equipment.owner = character;
    // The mesh can be another object than the one with the collider. Equipment whose mesh is
    // hidden no longer hits, even if its collider still touches something.
    equipment.meshObject = mesh;
    character.equipments.push_back(equipment);
    return equipment;
}

PaladinWeapon& AddWeapon(SceneObject& object, const glm::vec3& tipPlace) {
    PaladinWeapon& weapon = object.Add<PaladinWeapon>();
    weapon.explosionPrefab = ImpactTemplate("hit-strong-1");
    weapon.tip = object.Add("Tip");
    weapon.tip->transform().SetLocalPosition(tipPlace);
    // The trail is a separate object, because PaladinWeapon switches it on and off and moves it to
    // the tip in each frame.
    weapon.trail = object.Add("Trail");
    HandTrail& trail = weapon.trail->Add<HandTrail>();
    trail.order = effectOrder;
    trail.color = white;
    trail.orbSize = 0;
    trail.width = 0.16f;
    return weapon;
}

// Makes a flying ball that hits by itself. Its owner is left empty, and until that is set, the
// parts of the caster would count it as someone else's.
Equipment& BuildProjectile(SceneObject& object) {
    object.Add<Collider3D>().shape = Shape3D::Sphere(0.7f);
    object.Add<ProjectileMotion>().velocity = 6;
    HandTrail& ball = *AddWeapon(object, {}).trail->Find<HandTrail>();
    ball.color = Look::lime;
    ball.width = 0.6f;
    // No move of an animation switches this on for a projectile, so the trail shows from the
    // start; the same goes for isAttacking below.
    object.Find<PaladinWeapon>()->showTrail = true;

    Equipment& equipment = object.Add<Equipment>();
    equipment.type = EquipmentType::PaladinProjectile;
    equipment.meshObject = object;
    equipment.isAttacking = true;
    equipment.damageAmount = 3;
    return equipment;
}

// Blades and shields are larger than they look: nobody can aim a toy's arm.
void Equip(CharacterController& character, const Toy& toy) {
    // The box is 1.1 long and its centre lies 0.55 along the blade, so it begins at the joint.
    SceneObject& blade = AddArea(toy.joint("sword"), Shape3D::Box({0.6f, 0.4f, 1.1f}), {0, 0, 0.55f});
    AddWeapon(blade, {0, 0, 0.4f});
    SceneObject& foot = AddArea(toy.joint("shinRight"), Shape3D::Sphere(0.45f), {0, -0.4f, 0});
    AddWeapon(foot, {});
    // This one area serves twice: as equipment, and below as a part that can be hit.
    SceneObject& shield = AddArea(toy.joint("shield"), Shape3D::Sphere(0.6f), {0, -0.14f, 0});

    AddEquipment(character, foot, EquipmentType::PaladinKick, foot);
    // The kick is left out, as there is nothing of it to hide.
    character.hiddenableEquipments = {
        AddEquipment(character, blade, EquipmentType::PaladinSword, toy.joint("sword")),
        AddEquipment(character, shield, EquipmentType::PaladinShield, toy.joint("shield"))};
    // The helmet gets no collider here, so it is there to be seen and not to hit.
    if (character.role == CharacterRole::MainCharacter)
        AddEquipment(character, toy.joint("helmet"), EquipmentType::PaladinHelmet, toy.joint("helmet"));
    character.projectile = {"Projectile", BuildProjectile};

    AddAttackable(character, shield, AttackableType::PaladinShield);
    AddAttackable(character, AddArea(toy.joint("head"), Shape3D::Sphere(0.28f), {0, 0.24f, 0}),
        AttackableType::PaladinHead);
    AddAttackable(
        character, AddArea(toy.joint("hips"), Shape3D::Capsule(0.3f, 1.3f), {}), AttackableType::PaladinBody);
}

} // namespace

// Raiders wind up first, so that a shield can be in time.
CharacterController& BuildPaladin(SceneObject& object, CharacterRole role) {
    const bool isPlayer = role == CharacterRole::MainCharacter;
    Toy& toy = AddToy(
        object, {.model = isPlayer ? "knight" : "raider", .turn = 0, .pose = Ready(), .order = toyOrder});
    toy.shadowRadius = 0.45f;
    AddMoves(object.Add<Animator>(), isPlayer ? 0 : 0.6f);
    object.Add<PaladinAnimationEventController>();
    CharacterController& character = object.Add<CharacterController>();
    // Must come before Equip, which looks at the role to decide about the helmet.
    character.role = role;
    Equip(character, toy);
    return character;
}

} // namespace Game::SlayAttack
