/*
 * Turns a bare scene object into a boxing figure: a posed toy, an Animator full of moves, and
 * colliders that mark striking limbs and places to be struck. Each pose of a move is an offset
 * added to one shared guard, and the states are started from idle by triggers named after their
 * clips. Attacks and blocks report their end through the AnimationEventListener on the same
 * object, while a hit reports nothing. BuildBoxer puts the parts together and gives each collider
 * a reference to the fighter it belongs to.
 */
#include "games/drills/melee/boxing/Boxer.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Names.h"
#include "engine/motion/Animator.h"
#include "engine/physics3d/Collider3D.h"
#include "gameframework/toys/Toy.h"
#include "games/drills/melee/boxing/FighterController.h"
#include "games/drills/melee/hall/Hall.h"

namespace Game::Boxing {

namespace {

using SlayAttack::ToyMove;

// On top of the guard. They are written for the right side.
ToyPose PoseOfBlow(AttackType type) {
    switch (type) {
    case AttackType::LightPunch:
        return {{{"root", {8, 0, 0}}, {"chest", {5, -28, 0}}, {"armRight", {-55, 20, -14}},
            {"forearmRight", {105, 0, 0}}}};
    case AttackType::UpperCut:
        return {{{"root", {14, 0, 0}}, {"chest", {0, -35, 0}}, {"armRight", {-55, 20, -14}},
                    {"forearmRight", {65, 0, 0}}},
            1.04f, 0.08f};
    // The kick leaves the switch for the return at the end, so the function has a result for
    // whatever value comes in.
    case AttackType::Kick:
        break;
    }
    return {{{"chest", {-18, 0, 0}}, {"thighRight", {-92, 0, -10}}, {"shinRight", {-5, 0, 0}}}};
}

// The blow is reached at 35% of the time, held until 50% and drawn back by the end. An uppercut of
// 0.45 seconds is fully out at about 0.16, starts back at about 0.23 and completes at 0.45.
AnimatorState AttackMove(const Attack& attack) {
    // Indexed by the number of the attack type, so the order must follow the enumeration, and a
    // new type needs an entry here.
    static constexpr float durations[] = {0.3f, 0.45f, 0.55f};
    const float seconds = durations[int(attack.attackType)];
    const ToyPose right = PoseOfBlow(attack.attackType);
    const ToyPose blow =
        ToyPoses::Guard() + (attack.attackDir == AttackDirection::Right ? right : right.Mirrored());
    // Type, one space, side, as in "LightPunch Left": the form that BoxingUtils::AttackStringSplit
    // can read back. The lambda below keeps its own copy, because it runs long after this function
    // has returned.
    const std::string text =
        std::string(NameOf(attack.attackType)) + " " + std::string(NameOf(attack.attackDir));
    const auto swing = [](SceneObject&) { PlaySound(Sound("swing-2")); };
    const auto complete = [text](SceneObject& fighter) {
        // The listener is looked up when the event fires, so it may be added after the moves, as
        // BuildBoxer does.
        fighter.Find<AnimationEventListener>()->AttackAnimationDidCompleted(text);
    };
    return ToyMove(attack.TriggerString(),
        {{0, ToyPoses::Guard()}, {0.35f * seconds, blow, Easing::OutCubic}, {0.5f * seconds, blow},
            {seconds, ToyPoses::Guard()}},
        {{0, swing}, {seconds, complete}});
}

// A blow that goes on from the body to the head is one blow.
AnimationEvent ForgetRepeats(const std::string& trigger) {
    // Clears the trigger 0.2 seconds into the move that it started. If it was set again before
    // then, that repeat is dropped; one that comes later is left alone.
    return {0.2f, [trigger](SceneObject& fighter) { fighter.Find<Animator>()->ResetTrigger(trigger); }};
}

AnimatorState BlockMove(DefenseType type) {
    constexpr float seconds = 0.35f;
    const bool isLeft = type == DefenseType::Left || type == DefenseType::CenterBigLeft;
    const bool isBig = type == DefenseType::CenterBigLeft || type == DefenseType::CenterBigRight;
    // Left gives a turn of -30 with a lean of 8, CenterBigLeft the same turn with a lean of 20,
    // and CenterSmall a lean of 8 with no turn.
    const float turn = type == DefenseType::CenterSmall ? 0 : isLeft ? -30 : 30;
    const ToyPose block = ToyPoses::Guard() + ToyPose::Both("arm", {-40, -25, -14})
        + ToyPose {{{"chest", {isBig ? 20 : 8, turn, 0}}}, 0.95f};
    const auto complete = [type](SceneObject& fighter) {
        fighter.Find<AnimationEventListener>()->DefenseAnimationDidCompleted(type);
    };
    // The arms are up by 0.05 seconds and stay there until 0.2, the same moment at which the
    // repeated trigger is forgotten.
    AnimatorState move =
        ToyMove(Defense {type}.TriggerString(), {{0.05f, block}, {0.2f, block}, {seconds, ToyPoses::Guard()}},
            {ForgetRepeats(Defense {type}.TriggerString()), {seconds, complete}});
    move.onEnter = [](SceneObject&) { PlaySound(Sound("nail-hit-2")); };
    return move;
}

// The shortest move, 0.28 seconds. It has no completion event, so code that waits for the end of a
// move can't wait for this one.
AnimatorState HitMove() {
    const ToyPose struck = ToyPoses::Guard() + ToyPose {{{"root", {-13, 0, 0}}, {"head", {-14, 0, 0}}}}
        + ToyPose::Both("arm", {15, 0, 25});
    AnimatorState move = ToyMove(Hit::TriggerString(), {{0.05f, struck}, {0.28f, ToyPoses::Guard()}},
        {ForgetRepeats(Hit::TriggerString())});
    move.onEnter = [](SceneObject& fighter) {
        // The point is given in the fighter's own space, 1.35 up and 0.3 in front, so it stays
        // before the chest whichever way he is turned.
        SlayAttack::ImpactTemplate("hit-strong-1")
            .InstantiateAt(fighter.transform().ToWorld({0, 1.35f, 0.3f}));
    };
    return move;
}

// Every move begins from the guard, so none cuts off an attack that others wait for.
void AddMoves(Animator& animator) {
    std::vector<AnimatorState> moves {HitMove()};
    for (const AttackType type : {AttackType::LightPunch, AttackType::UpperCut, AttackType::Kick})
        for (const AttackDirection side : {AttackDirection::Left, AttackDirection::Right})
            moves.push_back(AttackMove({type, side}));
    // Runs up to the last enumerator by number. A defense type added after CenterBigLeft would get
    // no move unless this bound changes too.
    for (int type = 0; type <= int(DefenseType::CenterBigLeft); ++type)
        moves.push_back(BlockMove(DefenseType(type)));

    ToyPose bounce = ToyPoses::Guard();
    bounce.lift = 0.04f;
    AnimatorState idle {{.name = "Idle",
        .seconds = 0.5f,
        .isLooping = true,
        .tracks = {PoseTrack({{0, ToyPoses::Guard()}, {0.25f, bounce}, {0.5f, ToyPoses::Guard()}})}}};
    // The clip's name serves both as the target state and as the trigger, so it must equal the
    // TriggerString that the move was built with.
    for (const AnimatorState& move : moves)
        idle.transitions.push_back(
            {.to = move.clip.name, .conditions = {{move.clip.name}}, .blendSeconds = 0.03f});
    animator.states = {idle};
    animator.states.insert(animator.states.end(), moves.begin(), moves.end());
}

// Works for both kinds of part because each has a type and an owner. The area is a child of the
// joint and therefore moves with it.
template <class Part, class Type>
Part& AddPart(FighterController& fighter, SceneObject& joint, Type type, const Shape3D& shape, float y) {
    SceneObject& area = joint.Add(std::string(NameOf(type)));
    area.transform().SetLocalPosition({0, y, 0});
    area.Add<Collider3D>().shape = shape;
    Part& part = area.Add<Part>();
    part.type = type;
    part.owner = fighter;
    return part;
}

} // namespace

FighterController& BuildBoxer(SceneObject& object, const std::string& model) {
    Toy& toy =
        AddToy(object, {.model = model, .turn = 0, .pose = ToyPoses::Guard(), .order = SlayAttack::toyOrder});
    toy.shadowRadius = 0.45f;
    AddMoves(object.Add<Animator>());
    object.Add<AnimationEventListener>();
    object.Add<AttackController>();
    object.Add<DefenseController>();
    object.Add<HitController>();

    FighterController& fighter = object.Add<FighterController>();
    const std::pair<const char*, AttackCastableType> limbs[] = {{"forearmLeft", AttackCastableType::LeftHand},
        {"forearmRight", AttackCastableType::RightHand}, {"shinLeft", AttackCastableType::LeftFoot},
        {"shinRight", AttackCastableType::RightFoot}};
    // The striking spheres hang on the joints, 0.35 down from each joint's origin, so they follow
    // the limb through the pose of the blow.
    for (const auto& [joint, type] : limbs)
        AddPart<AttackCastable>(fighter, toy.joint(joint), type, Shape3D::Sphere(0.22f), -0.35f);
    // Body and head hang on the object itself and not on joints, so they stay in place while the
    // toy leans or bounces.
    fighter.attackReceivables = {AddPart<AttackReceivable>(fighter, object, AttackReceivableType::Body,
                                     Shape3D::Capsule(0.36f, 1.3f), 1.05f),
        AddPart<AttackReceivable>(fighter, object, AttackReceivableType::Head, Shape3D::Sphere(0.2f), 1.8f)};
    return fighter;
}

} // namespace Game::Boxing
