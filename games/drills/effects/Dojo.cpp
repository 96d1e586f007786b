/*
 * Builds a scene in which props answer the player's hands through colliders, tags and animations.
 * Spheres on the wrists of the hall's body touch the ninja's head, the gong and the bag, while the
 * paw follows the right wrist directly. The ninja's punches reach the gong through a collider on
 * his forearm. Gong and bag spawn bursts that carry a screen effect, and the number keys set off
 * such effects without any touch. The hall has to be built first, since hands and paw hang on its
 * body.
 */
#include "games/drills/effects/Dojo.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Rotation.h"
#include "engine/input/Keys.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Camera.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/kit/HandTrail.h"
#include "gameframework/kit/body/JoystickController.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/kit/body/PoseFollowerNode.h"
#include "gameframework/toys/Toy.h"
#include "games/drills/effects/Props.h"
#include "games/drills/effects/ScreenEffectTriggers.h"
#include "games/drills/melee/hall/Hall.h"
#include "pose/body/Pose.h"

namespace Dojo {

namespace {

using namespace Game::SlayAttack;

// The player's hands are in the plane of z = 0, as high as they are in the camera's picture.
constexpr glm::vec3 ninjaPlace(-1.2f, 0, 0), gongPlace(-0.5f, 1.15f, 0), bagPlace(1.2f, 1.2f, 0);
// The ninja's object is this far above the floor and his toy hangs as far below it, so that the
// collider is at the head while the feet stay at 0.
constexpr float headHeight = 1.5f;

void AddCamera(SceneObject& scene) {
    SceneObject& object = scene.Add("Camera");
    // The camera is 2.9 in front of the plane in which hands and props meet. Moving it changes the
    // size of both in the picture, but not what touches what.
    object.transform().SetLocalPosition({0, 1.25f, -2.9f});
    Camera& camera = object.Add<Camera>();
    camera.projection = Projection::Perspective;
    camera.fieldOfView = 46;
    camera.background = Look::ink;
}

// The shape gets a child object of its own, so a caller can shift the picture without moving the
// collider on the parent. Any outline given in the look is replaced.
ShapeRenderer& AddShape(SceneObject& parent, glm::vec2 size, const ShapeLook& look, int order = toyOrder) {
    ShapeRenderer& shape = parent.Add("Shape").Add<ShapeRenderer>();
    shape.order = order;
    shape.size = size;
    shape.look = look;
    shape.look.outline = 0.02f;
    shape.look.outlineColor = Look::ink;
    return shape;
}

// ---- The player ------------------------------------------------------------------------------------

void AddHands(const Hall& hall) {
    for (const OwnHand hand : {OwnHand::Left, OwnHand::Right}) {
        SceneObject& object = hall.body->poseNodes[std::size_t(WristNodeOf(hand))]->object().Add("Hand");
        // The bag answers only to this tag. The ninja and the gong do not ask for it.
        object.tag = "PlayerHand";
        object.Add<Collider3D>().shape = Shape3D::Sphere(0.12f);
        object.Add<HandTrail>().order = effectOrder;
    }
}

// ---- What answers them -----------------------------------------------------------------------------

AnimatorState NinjaMove(const char* name, const ToyPose& pose, float seconds) {
    // The pose is added to the guard, so its angles are differences from it. It is reached after
    // 0.1 seconds whatever the length of the move, and the rest is the way back; seconds must
    // therefore be more than 0.1.
    return ToyMove(name, {{0.1f, ToyPoses::Guard() + pose}, {seconds, ToyPoses::Guard()}});
}

// His object is his head, which feels hits. He strikes the gong.
void AddNinja(SceneObject& scene) {
    SceneObject& ninja = scene.Add("Ninja");
    ninja.tag = "Head";
    ninja.transform().SetLocalPosition(ninjaPlace + glm::vec3(0, headHeight, 0));
    Collider3D& head = ninja.Add<Collider3D>();
    head.shape = Shape3D::Sphere(0.3f);
    head.touchedLayers = ~LayerNamed("Ninja"); // his own fist passes it at every blow
    ninja.Add<AudioSource>().SetClip(Sound("hit-strong-1"));

    Toy& toy = AddToy(ninja,
        {.model = "rival",
            .position = {0, -headHeight, 0},
            .scale = 0.85f,
            .turn = 90,
            .pose = ToyPoses::Guard(),
            .order = toyOrder});
    // This has to be the layer that the head leaves out above, or each punch would count as a hit
    // on himself.
    toy.joint("forearmRight").layer = LayerNamed("Ninja");
    Collider3D& fist = toy.joint("forearmRight").Add<Collider3D>();
    fist.shape = Shape3D::Sphere(0.25f);
    // The joint is at the upper end of the forearm, so the sphere is moved down to where the fist
    // is.
    fist.offset = {0, -0.35f, 0};

    Animator& animator = ninja.Add<Animator>();
    animator.states = {
        {{.name = "Idle", .seconds = 1, .isLooping = true, .tracks = {PoseTrack({{0, ToyPoses::Guard()}})}},
            {{.to = "Punch", .conditions = {{"PunchTrigger"}}, .blendSeconds = 0.03f}}},
        NinjaMove("Punch",
            {{{"root", {12, 0, 0}}, {"chest", {5, -28, 0}}, {"armRight", {-55, 20, -14}},
                {"forearmRight", {105, 0, 0}}}},
            0.35f),
        NinjaMove("Hit", {{{"root", {-13, 0, 0}}, {"head", {-14, 0, 0}}}}, 0.4f)};
    // A hit can start from any state and so breaks off a punch, whereas a punch starts only from
    // Idle.
    animator.fromAnyState = {{.to = "Hit", .conditions = {{"IsHitTrigger"}}, .blendSeconds = 0.03f}};
    // KungfuNinja hands this to its timer when it starts, so it is set while the scene is being
    // built.
    ninja.Add<KungfuNinja>().punchInterval = 3;
}

// A burst that also does something to the picture.
template <class Effect> Template<SceneObject> BurstWith(const char* sound) {
    Template<SceneObject> burst = ImpactTemplate(sound);
    // The effect becomes part of the template, so every burst made from it acts on the picture as
    // it appears.
    burst.Change([](SceneObject& object) { object.Add<Effect>(); });
    return burst;
}

void AddGong(SceneObject& scene) {
    SceneObject& gong = scene.Add("Gong");
    gong.transform().SetLocalPosition(gongPlace);
    AddShape(gong, {0.14f, 0.6f}, {.kind = ShapeKind::Ellipse, .color = Look::sun});
    // The gong is seen from its edge: 0.14 wide in the picture, but 0.6 deep for whatever touches
    // it.
    gong.Add<Collider3D>().shape = Shape3D::Box({0.14f, 0.6f, 0.6f});
    // The plain trigger is needed here, because the ninja's fist has no "PlayerHand" tag and a
    // ToonEffect would ignore it.
    gong.Add<ToonEffectTrigger>().myVFX = BurstWith<CameraShockWaveEffect>("nail-hit-1");
}

void AddBag(SceneObject& scene) {
    SceneObject& bag = scene.Add("Bag");
    bag.transform().SetLocalPosition(bagPlace);
    // The rope is 2 long around a point 1.3 above the bag's middle, so it starts at 0.3, inside
    // the bag's upper half of 0.475. Its lower order keeps that end behind the bag.
    AddShape(bag, {0.03f, 2}, {.color = white}, hallOrder).transform().SetLocalPosition({0, 1.3f, 0});
    AddShape(bag, {0.38f, 0.95f}, {.color = Look::magenta, .cornerRadius = 0.12f});
    bag.Add<Collider3D>().shape = Shape3D::Capsule(0.19f, 0.95f);
    bag.Add<ToonEffect>().myVFX = BurstWith<boom_camera_effects1>("hit-strong-1");
}

// It comes nearer while the right hand rises over the chest, and turns as it does.
void AddPaw(SceneObject& scene, const Hall& hall) {
    SceneObject& paw = scene.Add("Paw");
    paw.transform().SetLocalPosition({0.4f, 0.8f, -0.3f});
    SpriteRenderer& picture = paw.Add<SpriteRenderer>();
    picture.picture = Picture("icons/paw");
    picture.order = effectOrder;
    picture.size = glm::vec2(0.4f);

    JoystickController& joystick = paw.Add<JoystickController>();
    joystick.node = hall.body->poseNodes[std::size_t(WristNodeOf(OwnHand::Right))];
    joystick.relativeNode = hall.body->poseNodes[Pose::kChestNodeIndex];
    // The joystick only supplies a value; the paw itself stays where it was put.
    joystick.updateSelfPosition = false;

    Animator& animator = paw.Add<Animator>();
    // The length of a second hardly matters, as Pseudo3DPawController sets the fraction from the
    // joystick. At 0 the paw has scale 1 and angle -30; near 1 it approaches 2.5 and 40. The
    // controller ignores the sign, so -1 gives the same as 1.
    animator.states = {{{.name = "Swipe",
        .seconds = 1,
        .tracks = {KeyTrack<glm::vec3>(LocalScaleOf, {{0, glm::vec3(1)}, {1, glm::vec3(2.5f)}}),
            KeyTrack<float>(LocalAngleOf, {{0, -30}, {1, 40}})}}}};
    Pseudo3DPawController& controller = paw.Add<Pseudo3DPawController>();
    controller.animator = animator;
    controller.joystickController = joystick;
}

// ---- Keys ------------------------------------------------------------------------------------------

template <class Effect> void ShowEffect() {
    // Each press needs a new object, since most of the effects act in OnStart, which runs once for
    // a component.
    SceneObject& object = ActiveScene().Add("Effect");
    object.Add<Effect>();
    object.DestroyAfter(1);
}

// 1 to 8 show the effects, 0 the area where the ninja can be hit.
class DojoKeys : public Component {
public:
    Ref<DebugAreaColorChange> area; // set by the scene

private:
    void OnFrame() override {
        // The position in this list decides the key: index 0 is Digit1 and index 7 is Digit8. The
        // digit keys must follow each other in Key for that.
        static constexpr void (*effects[])() = {ShowEffect<accelarationAnimation>,
            ShowEffect<accelarationAnimationLevel2>, ShowEffect<cameraFilterFail>, ShowEffect<flyVision>,
            ShowEffect<boom_camera_effects1>, ShowEffect<CameraShockWaveEffect>,
            ShowEffect<CameraEffectPerfect>, ShowEffect<CameraEffectTooLate>};
        for (std::size_t i = 0; i < std::size(effects); ++i)
            if (WentDown(Key(std::size_t(Key::Digit1) + i)))
                effects[i]();
        if (WentDown(Key::Digit0)) {
            isAreaShown_ = !isAreaShown_;
            area->Toggle(isAreaShown_);
        }
    }

    bool isAreaShown_ = false;
};

DebugAreaColorChange& AddHeadArea(SceneObject& scene) {
    SceneObject& object = scene.Add("HeadArea");
    // The area is 0.4 nearer to the camera than the head, so that it lies over him. Its size of
    // 0.6 is the diameter of the head's collider.
    object.transform().SetLocalPosition(ninjaPlace + glm::vec3(0, headHeight, -0.4f));
    SpriteRenderer& area = object.Add<SpriteRenderer>();
    area.picture = Picture("icons/basketball");
    area.order = effectOrder;
    area.size = glm::vec2(0.6f);
    // It starts out invisible, in keeping with isAreaShown_, so the first press of 0 shows it.
    area.color.alpha = 0;
    return object.Add<DebugAreaColorChange>();
}

void BuildScene(SceneObject& scene) {
    const Hall hall = AddHall(scene, "dojo_hint");
    AddCamera(scene);
    AddHands(hall);
    AddNinja(scene);
    AddGong(scene);
    AddBag(scene);
    AddPaw(scene, hall);
    scene.Add<DojoKeys>().area = AddHeadArea(scene);
}

} // namespace

} // namespace Dojo

void AddDojo(GameCatalogue& games) { games.AddScene("Dojo", Dojo::BuildScene); }
