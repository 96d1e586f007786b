/*
 * Builds three pages: toys in rows, a space with depth, and a map of tiles with physics. Each page
 * function sets up its camera and objects once; after that, tweens, particles, physics and two
 * components with an OnFrame do the moving. Both components poll the same tap and take the pointer
 * into the world through Camera::Main(), so they need the page's camera.
 */
#include "app/showcase/WorldPages.h"

#include "engine/core/DataFolder.h"
#include "engine/core/Rotation.h"
#include "engine/input/DroppedFiles.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/WeldJoint.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Drawing.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/tiles/TileMap.h"
#include "engine/tiles/TileMapCollider.h"
#include "engine/ui/FileDialog.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/ScrollBar.h"
#include "gameframework/toys/ToyImage.h"

#include <fmt/format.h>

namespace {

constexpr Color sky = Color::Hex(0x8FDCFF);

Camera& AddCamera(SceneObject& scene, const glm::vec3& position, const Color& background) {
    Camera& camera = scene.Add("Camera").Add<Camera>();
    camera.transform().SetLocalPosition(position);
    camera.background = background;
    return camera;
}

// True in the frame in which the button goes down, so holding it does not repeat the action.
bool WasTapped() { return Input::Current().buttonPress(PointerButton::Left).wentDown; }

// ---- All toys ----------------------------------------------------------------------------------------

Toy& AddExhibit(ElementParent row, ToyImageOptions options) {
    LineLayout& column = AddColumn(row, {.spacing = 16});
    options.place = Center({}, {160, options.height > 2 ? 290 : 220});
    const ToyImage& image = AddToyImage(column, options);
    AddLabel(column, {.text = options.model, .size = Look::smallText, .color = Look::ink});
    return *image.toy;
}

// ---- Space -------------------------------------------------------------------------------------------

// Glows while something is in its trigger, and hops when the pointer's ray meets it.
class LivelyToy : public Component {
protected:
    void OnCreated() override {
        Toy& toy = *object().Find<Toy>();
        Collider3D& body = object().Add<Collider3D>();
        body.shape = Shape3D::Capsule(0.3f, 1);
        body.offset = {0, 0.5f, 0};
        // The walking fox sets this off. It circles at 1.5 from the middle and the animals stand
        // 2.2 to 2.3 from it, so the capsule's 0.3 and the 0.6 of the sphere on the fox's head
        // bridge the gap.
        body.triggerEntered.Subscribe(toy, [&toy](const auto&) { toy.glow = Look::lime.WithAlpha(0.6f); });
        body.triggerExited.Subscribe(toy, [&toy](const auto&) { toy.glow = transparent; });
    }

    void OnFrame() override {
        if (!WasTapped())
            return;
        const auto hit =
            Physics3D::Current().CastRay(Camera::Main()->RayThrough(Input::Current().pointerPosition()));
        // On a tap each lively toy casts the same ray, and this test lets only the one that was
        // hit go on. A hit on the fox's head moves none of them.
        if (!hit || !hit->collider->object().IsWithin(object()))
            return;
        Toy& toy = *object().Find<Toy>();
        // The toy goes back to rest first, or a tap in mid-hop would start from a half-raised pose
        // and return to it.
        toy.SetPose({});
        Animate(PoseOf(toy), ToyPoses::Hop() + ToyPose {.stretch = 1.15f, .lift = 0.6f},
            {.seconds = 0.25f, .loops = 2, .loop = Loop::BackAndForth});
    }
};

void AddWalker(SceneObject& scene) {
    SceneObject& pivot = scene.Add("Pivot");
    const auto turn = [&pivot](float degrees) {
        pivot.transform().SetLocalRotation(RotationFromDegrees({0, degrees, 0}));
    };
    Toy& fox = AddToy(pivot, {.model = "fox", .position = {0, 0, -1.5f}, .turn = -90});
    // The getter's constant 0 makes the turn start from 0 degrees. 360 looks the same, so the
    // endless loop shows no jump, and linear easing keeps an even 360 / 12 = 30 degrees a second.
    Animate(PropertyOf(
                fox, [] { return 0.0f; }, turn),
        360, {.seconds = 12, .easing = Easing::Linear, .loops = TweenOptions::endless});
    const ToyPose step = ToyPoses::Walk();
    // One stride is the step, its mirror image at 0.3 seconds and the step again at 0.6. The first
    // and last pose must be equal, or the loop would jerk.
    const AnimationClip walk {.name = "Walk",
        .seconds = 0.6f,
        .isLooping = true,
        .tracks = {PoseTrack({{0, step}, {0.3f, step.Mirrored()}, {0.6f, step}})}};
    fox.object().Add<Animator>().states = {{.clip = walk}};
    fox.joint("head").Add<Collider3D>().shape = Shape3D::Sphere(0.6f);
}

void AddGlows(SceneObject& scene) {
    ParticleSystem& fire = scene.Add("Fire").Add<ParticleSystem>();
    fire.blending = Blending::Additive;
    fire.picture = GlowPicture();
    fire.colorOverLife = {Look::sun, Look::red, Look::magenta};
    fire.rate = 50;
    fire.direction = {75, 105};
    fire.forwardSpeed = {-0.3f, 0.3f};
    fire.size = {0.5f, 0.9f};

    ParticleSystem& stars = scene.Add("Stars").Add<ParticleSystem>();
    // From z 22 a star comes 18 to 27 nearer in its 3 seconds, to between z 4 and -5, with the
    // camera at -6. At 60 a second, about 180 are alive at once.
    stars.transform().SetLocalPosition({0, 0, 22});
    stars.order = -2;
    stars.area = {34, 16};
    stars.areaDepth = 10;
    stars.rate = 60;
    stars.speed = {0, 0};
    stars.forwardSpeed = {-9, -6};
    stars.lifetime = {3, 3};
    stars.streakSeconds = 0.2f;
}

// ---- Tiles -------------------------------------------------------------------------------------------

void DrawEarth(Drawing& drawing, const glm::mat4& toWorld, const Rect& area, TileNeighbours neighbours) {
    drawing.DrawPicture(toWorld, area, {}, Look::clay);
    // This is the upper half, as y points up here, painted over the clay. A tile has it only while
    // no tile lies on it, so clearing one brings out grass on the next below.
    if (!neighbours.above)
        drawing.DrawPicture(toWorld, {{area.min.x, area.center().y}, area.max}, {}, Look::grass);
}

RigidBody& AddBall(SceneObject& scene, glm::vec2 position, const Color& color) {
    constexpr float radius = 0.1f;
    SceneObject& ball = scene.Add("Ball");
    ball.transform().SetLocalPosition({position, 0});
    ShapeRenderer& shape = ball.Add<ShapeRenderer>();
    shape.size = glm::vec2(2 * radius);
    shape.look = {.kind = ShapeKind::Ellipse, .color = color, .outline = 0.01f, .outlineColor = Look::ink};
    CircleCollider& collider = ball.Add<CircleCollider>();
    collider.SetRadius(radius);
    collider.bounciness = 0.6f;
    return ball.Add<RigidBody>();
}

// Clears the tile under a tap and shows the weld's force in each frame. It has to sit on the map's
// own object, and both Refs must be set before the first frame, because OnFrame uses them
// untested.
class Digger : public Component {
public:
    Ref<WeldJoint> weld;
    Ref<Label> forceText;

protected:
    void OnFrame() override {
        forceText->SetText(
            fmt::format("Tap a tile. The weld holds {:.0f}", glm::length(weld->reactionForce())));
        TileMap& map = *object().Find<TileMap>();
        if (WasTapped())
            map.ClearTile(map.CellAt(Camera::Main()->ToWorld(Input::Current().pointerPosition())));
    }
};

// Takes a Ref by value because the label may be gone by the time the dialog is answered. Without a
// chosen file the text stays as it was.
Task<void> ShowChosenFile(Ref<Label> label) {
    const auto file = co_await ChooseFile(ActiveScene(),
        {.title = "Open", .confirmLabel = "Open", .cancelLabel = "Cancel", .folder = DataFolder()});
    if (file && label)
        label->SetText(file->string());
}

void AddFileChoice(Canvas& screen) {
    Label& label = AddLabel(screen,
        {.text = "or drop one on the window", .color = Look::ink, .place = TopLeft({Look::safeX, 200})});
    const Button& button = AddButton(
        screen, {.label = "Choose a file", .place = TopLeft({Look::safeX, Look::safeY}), .onClick = [&label] {
                     Forget(ShowChosenFile(label));
                 }});
    Select(button.object());
    // Of several files dropped together, only the first is shown.
    DroppedFiles::Current().dropped.Subscribe(
        label, [&label](const auto& files, glm::vec2) { label.SetText(files.front().string()); });
}

} // namespace

void AddToysPage(SceneObject& scene) {
    AddCamera(scene, {0, 1, -10}, sky);
    LineLayout& rows = AddColumn(AddScreen(scene), {.spacing = 40});
    LineLayout& first = AddRow(rows);
    for (const char* name : {"cat", "hen", "pig", "duck", "sheep", "bunny", "cow", "frog", "fox"})
        AddExhibit(first, {.model = name, .turn = 170});
    LineLayout& second = AddRow(rows);
    for (const char* name : {"panda", "alpaca", "bull", "monkey", "alicorn"})
        AddExhibit(second, {.model = name, .pose = ToyPoses::Hop()});
    for (const float turn : {130, 90, 20})
        AddExhibit(second, {.model = "cat", .turn = turn, .pose = ToyPoses::Walk()});
    AddExhibit(second, {.model = "cat"}).isLocked = true;

    LineLayout& third = AddRow(rows, {.spacing = 20});
    AddExhibit(third, {.model = "coach", .height = 2.2f, .pose = ToyPoses::Standing()});
    for (const char* name : {"knight", "raider", "boxer", "rival"})
        AddExhibit(third, {.model = name, .height = 2.2f, .turn = 150, .pose = ToyPoses::Guard()});
    for (const char* name : {"tree", "bush", "fence", "hay", "pole"})
        AddExhibit(third, {.model = name, .height = 2.2f});
}

void AddSpacePage(SceneObject& scene) {
    Camera& camera = AddCamera(scene, {0, 2.4f, -6}, Look::ink);
    camera.projection = Projection::Perspective;
    camera.fieldOfView = 40;
    // Tilted down by 17 degrees at a height of 2.4, the camera looks at the ground about 7.9
    // ahead, near z 1.9, a little behind the floor's middle.
    camera.transform().SetLocalRotation(RotationFromDegrees({17, 0, 0}));

    ShapeRenderer& floor = scene.Add("Floor").Add<ShapeRenderer>();
    floor.transform().SetLocalRotation(RotationFromDegrees({90, 0, 0}));
    floor.order = -1;
    floor.size = glm::vec2(6);
    floor.look = {.kind = ShapeKind::Ellipse, .color = Look::grass};
    const std::pair<const char*, glm::vec3> standing[] {{"bunny", {-2.2f, 0, -0.4f}},
        {"pig", {2.2f, 0, -0.4f}}, {"alicorn", {-1.1f, 0, 2}}, {"bull", {1.1f, 0, 2}}};
    for (const auto& [name, position] : standing)
        AddToy(scene, {.model = name, .position = position}).object().Add<LivelyToy>();
    AddWalker(scene);
    AddGlows(scene);
    AddLabel(AddScreen(scene), {.text = "Tap an animal", .place = TopCenter({0, Look::safeY})});
}

void AddTileMapPage(SceneObject& scene) {
    AddCamera(scene, {0, 1, -10}, sky);
    const TileRef earth = std::make_shared<Tile>(Tile {.draw = DrawEarth});
    TileMap& map = scene.Add("Map").Add<TileMap>();
    map.cellSize = glm::vec2(0.2f);
    // A fill takes a first cell and a size: 18 cells of 0.2 from -9 on reach from x -1.8 to 1.8,
    // up to y 0.4. The next one adds a mound from x -0.4 to 0.4, up to 0.8.
    map.Fill({-9, 0}, {18, 2}, earth);
    map.Fill({-2, 2}, {4, 2}, earth);
    map.object().Add<TileMapCollider>();

    AddBall(scene, {-1, 1.2f}, white);
    RigidBody& held = AddBall(scene, {0.3f, 1.5f}, Look::sun);
    // At 0.15 off in both x and y, about 0.21 in all, this ball starts just clear of the held one,
    // as two radii make 0.2.
    WeldJoint& weld = AddBall(scene, {0.45f, 1.65f}, Look::magenta).object().Add<WeldJoint>();
    weld.connectedBody = held;

    Canvas& screen = AddScreen(scene);
    Digger& digger = map.object().Add<Digger>();
    digger.weld = weld;
    digger.forceText =
        AddLabel(screen, {.text = "", .color = Look::ink, .place = TopRight({Look::safeX, 90})});
    AddFileChoice(screen);
    // Shares of 0, 0.5 and 1 give x -1, 0 and 1. The camera starts at x 0, so the bar has to start
    // at 0.5.
    const auto pan = [](float share) {
        Camera::Main()->transform().SetLocalPosition({2 * share - 1, 1, -10});
    };
    AddScrollBar(screen, {.place = BottomCenter({0, Look::safeY}, {900, Look::gap}), .onChange = pan})
        .SetSilently(0.5f);
}
