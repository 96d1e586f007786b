// Screens as a person uses them: with pointer, fingers, keys and remote.

#include "engine/core/TestWorld.h"
#include "engine/input/TestInput.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/ArrowNavigation.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/InputDispatcher.h"
#include "engine/ui/Selection.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using Texts = std::vector<std::string>;

class InterfaceTest : public testing::Test {
protected:
    Button& AddNotedButton(ElementParent parent, const std::string& name, const Place& place = Center()) {
        return AddButton(
            parent, {.label = name, .place = place, .onClick = [this, name] { log.push_back(name); }});
    }

    Texts TakeLog() { return std::exchange(log, {}); }

    Texts log;
    TestWorld world;
    TestInput input;
    Canvas& screen = AddScreen(ActiveScene());
};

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

    input.Tap({5, 5});
    EXPECT_FALSE(IsFocusVisible());
    EXPECT_FALSE(SelectedObject());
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

// ---- Scrolling -------------------------------------------------------------------------------------

class ScrollViewTest : public InterfaceTest {
protected:
    ScrollViewTest() {
        for (int i = 0; i < 10; ++i)
            AddNotedButton(*view.content, std::to_string(i));
        world.Step(0.02f);
    }

    void StepFor(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f)
            world.Step(0.02f);
    }

    float position() const { return view.content->anchoredPosition().y; }

    ScrollView& view =
        AddScrollView(screen, {.spacing = 0, .place = Center({}, {600, 3 * Look::buttonHeight})});
    const float end = 7 * Look::buttonHeight;
    const glm::vec2 middle = view.rectangle().screenCenter();
};

TEST_F(ScrollViewTest, ADragMovesTheContentAndTakesThePressAway) {
    int moves = 0;
    view.moved.Subscribe(view, [&] { ++moves; });
    input.Drag(middle, middle + glm::vec2(0, 100), 1);
    EXPECT_THAT(TakeLog(), IsEmpty());
    EXPECT_GE(position(), 100);
    EXPECT_GT(moves, 10);
    view.StopMoving();
    view.content->SetAnchoredPosition({0, Look::buttonHeight});
    input.Tap(middle);
    EXPECT_THAT(TakeLog(), ElementsAre("2"));
}

TEST_F(ScrollViewTest, AFlungContentGlidesOnAndStopsAtItsEnd) {
    input.Drag(middle, middle + glm::vec2(0, 100), 0.1f);
    const float atRelease = position();
    StepFor(0.1f);
    EXPECT_GT(position(), atRelease + 10);
    for (int i = 0; i < 5; ++i)
        input.Drag(middle, middle + glm::vec2(0, 300), 0.1f);
    StepFor(2);
    EXPECT_FLOAT_EQ(position(), end);
}

TEST_F(ScrollViewTest, PastItsEndTheContentResistsAndReturns) {
    input.MovePointer(middle);
    input.Press();
    input.MovePointer(middle - glm::vec2(0, 200));
    world.Step(0.02f);
    EXPECT_LT(position(), -50);
    EXPECT_GT(position(), -150);
    input.Release();
    StepFor(1);
    EXPECT_FLOAT_EQ(position(), 0);
}

TEST_F(ScrollViewTest, TheWheelAndCodeBringElementsIntoView) {
    input.MovePointer(middle);
    input.Scroll({0, -1});
    StepFor(0.5f);
    EXPECT_GT(position(), 50);

    const Ref<SceneObject> last = view.object().FindNamed("9");
    view.ScrollTo(UIRectangle::On(*last), 0);
    StepFor(0.5f);
    EXPECT_FLOAT_EQ(position(), end);
    const Ref<SceneObject> second = view.object().FindNamed("1");
    view.ScrollTo(UIRectangle::On(*second), 0, 0);
    EXPECT_FLOAT_EQ(position(), Look::buttonHeight);
}

TEST_F(ScrollViewTest, WhatIsCutOffTakesNoInput) {
    input.Tap(middle + glm::vec2(0, -2 * Look::buttonHeight)); // where "3" would be
    EXPECT_THAT(TakeLog(), IsEmpty());
}

// ---- Elements with a value -------------------------------------------------------------------------

TEST_F(InterfaceTest, AToggleTellsOfChangesUnlessSetSilently) {
    Toggle& toggle = AddToggle(
        screen, {.label = "Sound", .onChange = [&](bool isOn) { log.push_back(isOn ? "on" : "off"); }});
    input.Tap(toggle.object());
    toggle.Set(true);
    toggle.SetSilently(false);
    toggle.Set(true);
    input.Tap(toggle.object());
    EXPECT_THAT(TakeLog(), ElementsAre("on", "on", "off"));
    EXPECT_FALSE(toggle.shownWhenOn->IsActive());
    EXPECT_TRUE(toggle.shownWhenOff->IsActive());
}

TEST_F(InterfaceTest, ASliderFollowsFingerAndArrowsWithinItsRange) {
    ActiveScene().Add<ArrowNavigation>();
    std::vector<float> values;
    Slider& slider = AddSlider(
        screen, {.min = 1, .max = 5, .value = 3, .hasWholeNumbers = true, .onChange = [&](float value) {
                     values.push_back(value);
                 }});
    world.Step(0.02f);
    const glm::vec2 middle = slider.rectangle().screenCenter();
    input.Drag(middle, middle + glm::vec2(1000, 0));
    EXPECT_EQ(slider.value(), 5);
    input.Tap(Key::Left);
    slider.Set(-7);
    EXPECT_THAT(values, ElementsAre(4, 5, 4, 1));
    EXPECT_EQ(slider.normalizedValue(), 0);
}

TEST_F(InterfaceTest, ADropDownOffersItsOptions) {
    std::vector<int> chosen;
    DropDown& dropDown = AddDropDown(screen,
        {.options = {"7 days", "14 days", "30 days"},
            .onChange = [&](int value) { chosen.push_back(value); }});
    input.Tap(dropDown.object());
    input.Tap(*screen.object().FindNamed("30 days"));
    EXPECT_FALSE(dropDown.IsOpen());
    EXPECT_EQ(dropDown.label->text(), "30 days");
    dropDown.Set(1); // from code is a choice, too
    dropDown.Set(1);
    EXPECT_THAT(chosen, ElementsAre(2, 1));

    input.Tap(dropDown.object());
    input.Tap({5, 5});
    EXPECT_FALSE(dropDown.IsOpen());
    dropDown.SetOptions({});
    input.Tap(dropDown.object());
    EXPECT_FALSE(dropDown.IsOpen());
}

TEST_F(InterfaceTest, ATableSortsItsRowsAndKnowsTheirElements) {
    std::vector<int> scores {30, 9, 200, 40};
    TableView& table = AddTable(screen,
        {.columns = {{.title = "Score",
                         .text = [&](int element) { return std::to_string(scores[std::size_t(element)]); },
                         .isBefore = [&](int a,
                                         int b) { return scores[std::size_t(a)] < scores[std::size_t(b)]; }},
             {.title = "Video",
                 .fill = [&](SceneObject& cell,
                             int element) { AddNotedButton(cell, "play " + std::to_string(element)); }}},
            .elementCount = [&] { return int(scores.size()); }});
    std::vector<int> selected;
    table.rowSelected.Subscribe(table, [&](int row) { selected.push_back(table.ElementAt(row)); });
    world.Step(0.02f);
    world.Step(0.02f);

    const auto tapRow = [&](int row) {
        input.Tap(table.list->rectangle().screenCenter() * glm::vec2(0.2f, 0)
            + glm::vec2(0, table.list->rectangle().worldCorners()[1].y - 60 * (float(row) + 0.5f)));
    };
    tapRow(0);
    input.Tap(*table.header->FindNamed("Score"));
    tapRow(0);
    EXPECT_EQ(table.selectedRow(), 0);
    EXPECT_EQ(table.RowOf(2), 3);
    input.Tap(*table.header->FindNamed("Score"));
    tapRow(0);
    EXPECT_THAT(selected, ElementsAre(0, 1, 2));
    input.Tap(*table.list->object().FindNamed("play 1"));
    EXPECT_THAT(TakeLog(), ElementsAre("play 1"));

    scores.assign(1000, 7);
    table.UpdateContent();
    world.Step(0.02f);
    EXPECT_LT(table.list->content->object().children().size(), 25u); // only what can be seen
    table.list->content->SetAnchoredPosition({0, 990 * 60});
    world.Step(0.02f);
    world.Step(0.02f);
    EXPECT_TRUE(table.list->object().FindNamed("play 999"));
}

class TextFieldTest : public InterfaceTest {
protected:
    TextField& AddField(TextFieldOptions options = {}) {
        options.onChange = [this](const std::string& text) { log.push_back(text); };
        options.onSubmit = [this](const std::string& text) { log.push_back("submitted " + text); };
        TextField& field = AddTextField(screen, options);
        input.Tap(field.object());
        return field;
    }

    void Tap(std::initializer_list<Key> keys) {
        for (const Key key : keys)
            input.Tap(key);
    }
};

TEST_F(TextFieldTest, TextIsTypedAndEditedLetterByLetter) {
    TextField& field = AddField({.placeholder = "Name"});
    EXPECT_TRUE(field.isFocused());
    input.Type("né跳");
    Tap({Key::Backspace, Key::Left, Key::Delete, Key::Home});
    input.Type("A");
    Tap({Key::Return});
    EXPECT_THAT(TakeLog(), ElementsAre("né跳", "né", "n", "An", "submitted An"));
    EXPECT_FALSE(field.isFocused());
    EXPECT_FALSE(field.placeholder->object().IsActive());

    input.Type("lost");
    field.SetText("An");
    EXPECT_THAT(TakeLog(), IsEmpty());
}

TEST_F(TextFieldTest, EachKindOfContentTakesItsLetters) {
    const struct {
        ContentKind kind;
        bool isMultiline;
        std::string text;
    } cases[] {
        {ContentKind::Any, false, "a 1-b"},
        {ContentKind::Any, true, "a 1-\nb"},
        {ContentKind::EmailAddress, false, "a1-b"},
        {ContentKind::WholeNumber, false, "1-"},
    };
    for (const auto& [kind, isMultiline, text] : cases) {
        TextField& field = AddField({.contentKind = kind, .isMultiline = isMultiline});
        input.Type("a 1-\nb");
        EXPECT_EQ(field.text(), text);
        field.object().Destroy();
    }
}

TEST_F(TextFieldTest, AHandlerMayCorrectWhatWasTyped) {
    TextField& field = AddField();
    field.changed.Subscribe(field, [&](const std::string& text) { field.SetText(text.substr(0, 3)); });
    input.Type("12345");
    EXPECT_EQ(field.text(), "123");
    EXPECT_THAT(TakeLog(), ElementsAre("12345", "123"));
}

TEST_F(TextFieldTest, TextIsCopiedAndPasted) {
    TextField& field = AddField({.text = "abc", .isMultiline = true});
    input.Press(Key::LeftControl);
    Tap({Key::A, Key::X, Key::V, Key::V});
    EXPECT_EQ(field.text(), "abcabc");
    Tap({Key::A});
    input.Release(Key::LeftControl);
    input.Type("x");
    EXPECT_EQ(field.text(), "x");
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
    sign.transform().SetLocalScale(glm::vec3(1.0f / 540));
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
