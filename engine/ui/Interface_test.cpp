#include "engine/physics/CircleCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/testing/InterfaceTest.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/ui/interaction/InputDispatcher.h"
#include "engine/ui/interaction/Selection.h"

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(InterfaceTest, TheFrontMostElementGetsTheTap) {
    Button& below = AddNotedButton(screen, "below");
    input.Tap(below.object());
    EXPECT_THAT(TakeLog(), ElementsAre("below"));

    AddNotedButton(screen, "above");
    input.Tap(below.object());
    EXPECT_THAT(TakeLog(), ElementsAre("above"));

    Canvas& dialog = AddScreen(ActiveScene(), {.order = 1});
    ShapeImage& cover = AddPanel(dialog);
    input.Tap(below.object());
    EXPECT_THAT(TakeLog(), IsEmpty());

    GroupOpacity& group = cover.object().Add<GroupOpacity>();
    group.alpha = 0; // still covers
    input.Tap(below.object());
    EXPECT_THAT(TakeLog(), IsEmpty());
    group.blocksInput = false;
    input.Tap(below.object());
    EXPECT_THAT(TakeLog(), ElementsAre("above"));

    dialog.order = -1;
    group.blocksInput = true;
    input.Tap(below.object());
    EXPECT_THAT(TakeLog(), ElementsAre("above"));
}

TEST_F(InterfaceTest, AButtonIsOffWhenItOrAGroupAroundItIs) {
    UIRectangle& group = AddGroup(screen);
    Button& button = AddNotedButton(group, "play");
    button.isInteractable = false;
    input.Tap(button.object());
    EXPECT_EQ(button.state(), SelectableState::Disabled);

    button.isInteractable = true;
    group.object().Add<GroupOpacity>().isInteractable = false;
    EXPECT_TRUE(button.isInteractable);
    EXPECT_FALSE(button.CanBeUsed());
    input.Tap(button.object());
    EXPECT_THAT(TakeLog(), IsEmpty());

    button.Click(); // from code it works all the same
    EXPECT_THAT(TakeLog(), ElementsAre("play"));
}

TEST_F(InterfaceTest, APressThatIsReleasedElsewhereIsNone) {
    Button& button = AddNotedButton(screen, "play");
    world.Step(0.02f);
    input.MovePointer(button.rectangle().screenCenter());
    world.Step(0.02f);
    EXPECT_EQ(button.state(), SelectableState::Highlighted);
    input.Press();
    world.Step(0.02f);
    EXPECT_EQ(button.state(), SelectableState::Pressed);
    input.MovePointer({0, 0});
    input.Release();
    world.Step(0.02f);
    EXPECT_EQ(button.state(), SelectableState::Selected);
    EXPECT_THAT(TakeLog(), IsEmpty());

    input.MovePointer(button.rectangle().screenCenter());
    input.Press(PointerButton::Right);
    input.Release(PointerButton::Right);
    world.Step(0.02f);
    EXPECT_THAT(TakeLog(), IsEmpty());
}

TEST_F(InterfaceTest, AllInputCanBeSwitchedOffForAScene) {
    Button& button = AddNotedButton(screen, "play");
    InputDispatcher& dispatcher = ActiveScene().Add<InputDispatcher>();
    dispatcher.SetEnabled(false);
    input.Tap(button.object());
    EXPECT_THAT(TakeLog(), IsEmpty());

    SceneObject& game = ActiveScene().Add("game"); // another scene brings its own
    game.Add<InputDispatcher>();
    input.Tap(button.object());
    EXPECT_THAT(TakeLog(), ElementsAre("play"));
}

TEST_F(InterfaceTest, ThereIsOneSelectionWhichReturnPresses) {
    Button& first = AddNotedButton(screen, "first", TopCenter());
    Button& second = AddNotedButton(screen, "second", BottomCenter());
    for (Button* button : {&first, &second}) {
        const std::string name = button->object().name;
        button->selected.Subscribe(*button, [=, this] { log.push_back(name + " selected"); });
        button->deselected.Subscribe(*button, [=, this] { log.push_back(name + " deselected"); });
    }
    Select(first.object());
    Select(first.object());
    Select(second.object());
    EXPECT_THAT(TakeLog(), ElementsAre("first selected", "first deselected", "second selected"));

    input.Tap(Key::JoystickButton0);
    EXPECT_THAT(TakeLog(), ElementsAre("second"));
    input.Tap({5, 5}); // where nothing is
    EXPECT_FALSE(IsFocusVisible());
    input.Tap(Key::Return);
    EXPECT_THAT(TakeLog(), ElementsAre("second"));
    second.isInteractable = false;
    input.Tap(Key::Return);
    EXPECT_THAT(TakeLog(), IsEmpty());

    second.object().SetActive(false); // what can't be seen can't stay selected
    EXPECT_FALSE(SelectedObject());
    EXPECT_THAT(TakeLog(), ElementsAre("second deselected"));
}

TEST_F(InterfaceTest, ArrowsMoveTheSelectionToWhatLiesThere) {
    ActiveScene().Add<ArrowNavigation>();
    LineLayout& row = AddRow(screen, {.place = Center()});
    for (const char* name : {"left", "middle", "right"})
        AddNotedButton(row, name);
    AddNotedButton(screen, "top", TopLeft());
    Button& off = AddNotedButton(screen, "off", BottomCenter());
    off.isInteractable = false;

    const auto selectedAfter = [&](Key key) {
        input.Tap(key);
        return SelectedObject() ? SelectedObject()->name : "none";
    };
    world.Step(0.02f);
    EXPECT_EQ(selectedAfter(Key::Down), "top");
    EXPECT_EQ(selectedAfter(Key::Down), "left");
    EXPECT_EQ(selectedAfter(Key::Right), "middle");
    EXPECT_EQ(selectedAfter(Key::Right), "right");
    EXPECT_EQ(selectedAfter(Key::Right), "right");
    EXPECT_EQ(selectedAfter(Key::Down), "right");
    EXPECT_TRUE(IsFocusVisible());

    Canvas& dialog = AddScreen(ActiveScene(), {.order = 1});
    AddPanel(dialog);
    AddNotedButton(dialog, "ok");
    EXPECT_EQ(selectedAfter(Key::Left), "ok"); // the others are covered
}

TEST_F(InterfaceTest, AComponentMayKeepReturnForItself) {
    class Controller : public Component {
    protected:
        void OnFrame() override {
            if (WentDown(Key::Return))
                MarkReturnAsHandled();
        }
    };
    Select(AddNotedButton(screen, "play").object());
    Controller& controller = ActiveScene().Add<Controller>();
    input.Tap(Key::Return);
    EXPECT_THAT(TakeLog(), IsEmpty());
    controller.SetEnabled(false);
    input.Tap(Key::Return);
    EXPECT_THAT(TakeLog(), ElementsAre("play"));
}

TEST_F(InterfaceTest, TextsThatStayAreWorkedOutOnce) {
    Screen::Current().Show(world);
    LineLayout& column = AddColumn(screen, {.place = Center({}, {300, 0})});
    column.stretchesChildren = true;
    Label& label = AddLabel(column, {.text = "A text that is too long for a single line of its column"});
    AddButton(column, {.label = "A text that is too long for its button", .place = Center({}, {250, 0})});
    AddButton(AddRow(column), {.label = "Play"});
    world.Step(0.02f);
    world.Step(0.02f);
    EXPECT_GT(label.rectangle().size().y, 2 * label.style.size);

    const int before = TextBlock::workCount();
    world.Step(0.02f);
    EXPECT_EQ(TextBlock::workCount(), before);
    label.SetText("Short");
    world.Step(0.02f);
    EXPECT_GT(TextBlock::workCount(), before);
    EXPECT_LT(label.rectangle().size().y, 2 * label.style.size);
}

// ---- Canvases --------------------------------------------------------------------------------------

TEST_F(InterfaceTest, ACanvasIsScaledToItsReference) {
    const glm::ivec2 screenSize = Screen::Current().size();
    CanvasScaler& scaler = *screen.object().Find<CanvasScaler>();
    const struct {
        glm::ivec2 screen;
        glm::vec2 reference;
        float match;
        float scale;
    } cases[] {
        {{1600, 900}, {800, 600}, 0, 2}, {{1600, 900}, {800, 600}, 1, 1.5f},
        {{400, 1200}, {800, 600}, 0.5f, 1}, // half as wide and twice as high
    };
    for (const auto& [size, reference, match, scale] : cases) {
        Screen::Current().SetSize(size);
        scaler.referenceResolution = reference;
        scaler.matchWidthOrHeight = match;
        world.Step(0.02f);
        EXPECT_FLOAT_EQ(screen.scaleFactor(), scale);
        EXPECT_LT(glm::distance(screen.rectangle().size() * scale, glm::vec2(size)), 0.01f);
        EXPECT_LT(glm::distance(screen.rectangle().worldCorners()[2], glm::vec3(size, 0)), 0.01f);
    }
    scaler.mode = ScaleMode::ConstantPhysicalSize;
    Screen::Current().Pretend(192, {});
    world.Step(0.02f);
    EXPECT_FLOAT_EQ(screen.scaleFactor(), 2);
    Screen::Current().Pretend(0, {});
    Screen::Current().SetSize(screenSize);
}

TEST_F(InterfaceTest, CanvasesStandBeforeACameraAndInTheWorld) {
    Camera& camera = ActiveScene().Add("camera").Add<Camera>();
    camera.transform().SetLocalPosition({0.3f, 1, -10});
    Canvas& front = AddScreen(ActiveScene());
    front.space = CanvasSpace::Camera;
    AddNotedButton(front, "front", TopLeft());

    SceneObject& sign = ActiveScene().Add("sign");
    sign.transform().SetLocalPosition({0.5f, 1.2f, 0});
    sign.transform().SetLocalScale(glm::vec3(1 / Look::pixelsPerUnit));
    Canvas& inWorld = sign.Add<Canvas>([](Canvas& canvas) { canvas.space = CanvasSpace::World; });
    Button& button = AddNotedButton(inWorld, "world");
    world.Step(0.02f);

    const glm::vec2 size = screen.pixelSize();
    input.Tap({10, size.y - 60});
    input.Tap(glm::vec2(size.x / 2, size.y / 2) + glm::vec2(0.2f, 0.2f) * size.y / 2.0f);
    EXPECT_THAT(TakeLog(), ElementsAre("front", "world"));
    EXPECT_LT(glm::distance(button.transform().position(), glm::vec3(0.5f, 1.2f, 0)), 0.001f);
}

TEST_F(InterfaceTest, ThingsInTheWorldAreTappedByTheirColliders) {
    ActiveScene().Add("camera").Add<Camera>().transform().SetLocalPosition({0, 1, -10});
    SceneObject& mole = ActiveScene().Add("mole");
    mole.transform().SetLocalPosition({0, 1, 0});
    mole.Add<CircleCollider>().SetRadius(0.2f);
    mole.Add<PointerTarget>().tapped.Subscribe(mole, [this](const PointerEvent&) { log.push_back("mole"); });
    const glm::vec2 middle = screen.pixelSize() / 2.0f;
    input.Tap(middle);
    input.Tap(middle + glm::vec2(0, 0.3f * middle.y));
    EXPECT_THAT(TakeLog(), ElementsAre("mole"));
    AddNotedButton(screen, "button");
    input.Tap(middle);
    EXPECT_THAT(TakeLog(), ElementsAre("button"));
}
