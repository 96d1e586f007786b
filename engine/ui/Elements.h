#pragma once

#include "engine/render/Picture.h"
#include "engine/render/text/TextBlock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/DropDown.h"
#include "engine/ui/widgets/ScrollView.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/TableView.h"
#include "engine/ui/widgets/TextField.h"
#include "engine/ui/widgets/Toggle.h"

#include <functional>
#include <string>
#include <vector>

// Everything that is on a screen, one function for each kind of element. All take their looks from Look.h,
// so that a screen's code reads like a list of what is on it:
//
//     Canvas& screen = AddScreen(scene);
//     AddLabel(screen, {.text = Localized("welcome"), .place = TopCenter({0, 160})});
//     LineLayout& buttons = AddRow(screen, {.place = BottomCenter({0, 96})});
//     AddButton(buttons, {.label = Localized("play"), .icon = "play", .onClick = [&] { model.Play(); }});
//     AddButton(buttons, {.label = Localized("share"), .icon = "share", .kind = ButtonKind::Plain});
//
// What they return can be changed later; its object() has the element's name, which is its text if the
// record says no other.

// Where an element goes: an object, or any component of it.
class ElementParent {
public:
    ElementParent(SceneObject& object) : object_(object) {}
    ElementParent(const Component& component) : object_(component.object()) {}
    operator SceneObject&() const { return object_; }

private:
    SceneObject& object_;
};

// ---- Containers ------------------------------------------------------------------------------------

struct CanvasOptions {
    std::string name = "Canvas";
    int order = 0; // higher ones are in front
    glm::vec2 referenceResolution {1920, 1080};
    std::optional<float> matchWidthOrHeight; // none fits both ways; see CanvasScaler
};
Canvas& AddScreen(ElementParent parent, const CanvasOptions& options = {});

struct GroupOptions {
    Place place = Stretched();
    std::string name = "Group";
};
UIRectangle& AddGroup(ElementParent parent, const GroupOptions& options = {});

struct PanelOptions {
    Color color = Look::panel;
    float cornerRadius = Look::fullRound;
    bool hasShadow = false;
    Place place = Stretched();
    std::string name = "Panel";
};
ShapeImage& AddPanel(ElementParent parent, const PanelOptions& options = {});

// Rows, columns and grids are as large as what is in them, where the place gives no size.
struct LineOptions {
    Color background = transparent;
    float cornerRadius = Look::fullRound;
    float spacing = Look::gap;
    Margins padding;
    HorizontalAlignment horizontal = HorizontalAlignment::Center;
    VerticalAlignment vertical = VerticalAlignment::Middle;
    Place place;
    std::string name = "Row";
};
LineLayout& AddRow(ElementParent parent, const LineOptions& options = {});
LineLayout& AddColumn(ElementParent parent, const LineOptions& options = {});

struct GridOptions {
    glm::vec2 cellSize {100};
    glm::vec2 spacing {Look::gap};
    int columns = 0; // 0: as many as fit
    Margins padding;
    Place place = Stretched();
    std::string name = "Grid";
};
GridLayout& AddGrid(ElementParent parent, const GridOptions& options = {});

// Elements go into `*view.content`, which grows with them.
struct ScrollOptions {
    bool isHorizontal = false; // else it scrolls up and down
    bool snapsToItems = false;
    float spacing = Look::gap;
    Margins padding;
    Place place = Stretched();
    std::string name = "ScrollView";
};
ScrollView& AddScrollView(ElementParent parent, const ScrollOptions& options = {});

// A white box for questions. What is behind it is dimmed and takes no input until the box's parent goes.
struct DialogOptions {
    float width = 1120;
    float spacing = Look::gap;
    std::string name = "Dialog";
};
LineLayout& AddDialog(ElementParent parent, const DialogOptions& options = {});

struct TableOptions {
    std::vector<TableColumn> columns;
    std::function<int()> elementCount;
    Place place = Stretched();
    std::string name = "Table";
};
TableView& AddTable(ElementParent parent, const TableOptions& options);

// ---- What is only seen -----------------------------------------------------------------------------

// A line around something, with ink on both sides: it can be seen on any camera picture. The place is what
// it encloses; its colour is `look.outlineColor`.
struct FrameOptions {
    Color color = white;
    float width = Look::boxLineWidth;
    float cornerRadius = Look::dialogRadius;
    Place place = Stretched();
    std::string name = "Frame";
};
ShapeImage& AddFrame(ElementParent parent, const FrameOptions& options = {});

struct LabelOptions {
    TextSource text;
    float size = Look::bodyText;
    FontWeight weight = FontWeight::Black; // Bold for sentences
    Color color = white;
    HorizontalAlignment alignment = HorizontalAlignment::Center;
    float outline = 0;
    Color outlineColor = Look::ink;
    Place place;
    std::string name;
};
Label& AddLabel(ElementParent parent, const LabelOptions& options);

// A word or a number on a full round: "2P" on a tile, the score over the camera picture.
struct PillOptions {
    TextSource text;
    std::string icon; // a sign
    float size = Look::smallText;
    Color color = white;
    Color background = Look::panel;
    float height = Look::badgeHeight;
    float inside = Look::badgeInside;
    float minWidth = 0;
    float wrapWidth = 0; // above 0, a longer text takes more lines and the pill grows higher
    Place place;
    std::string name;
};
struct Pill {
    Ref<ShapeImage> surface;
    Ref<Label> label;
};
Pill AddPill(ElementParent parent, const PillOptions& options);

struct PictureOptions {
    PictureRef picture;
    ImageFit fit = ImageFit::Inside;
    Color color = white;
    float cornerRadius = 0;
    Place place = Stretched();
    std::string name = "Picture";
};
UIImage& AddPicture(ElementParent parent, const PictureOptions& options);

// A small drawn sign, such as "play", "close" or "share", in one colour.
struct SignOptions {
    std::string sign;
    float size = Look::signSize;
    Color color = white;
    Place place;
};
UIImage& AddSign(ElementParent parent, const SignOptions& options);

// Set its `fillAmount`.
struct ProgressBarOptions {
    float amount = 0;
    Color color = white;
    Color trackColor = Look::line;
    Place place = Center({}, {Look::levelBarWidth, Look::levelBarHeight});
    std::string name = "ProgressBar";
};
ShapeImage& AddProgressBar(ElementParent parent, const ProgressBarOptions& options = {});

// ---- What can be pressed ---------------------------------------------------------------------------

enum class ButtonKind {
    Primary, // ink on sun: one on each screen
    Plain,   // ink on white
    Quiet,   // white on the ink panel
    Danger,  // white on red: delete
};

struct ButtonOptions {
    TextSource label;
    std::string icon; // a sign
    ButtonKind kind = ButtonKind::Primary;
    bool isSmall = false;
    bool isEnabled = true;
    float minWidth = 0;
    Place place;
    std::string name;
    std::function<void()> onClick;
};
Button& AddButton(ElementParent parent, const ButtonOptions& options);

struct RoundButtonOptions {
    std::string icon;
    ButtonKind kind = ButtonKind::Quiet;
    float size = Look::roundButtonSize;
    bool isEnabled = true;
    Place place;
    std::string name; // otherwise the icon's
    std::function<void()> onClick;
};
Button& AddRoundButton(ElementParent parent, const RoundButtonOptions& options);

// A large button whose content is put in by the caller, and cut off at its edges.
struct TileOptions {
    Color color = Look::clay;
    float cornerRadius = Look::tileRadius;
    Place place = Stretched();
    std::string name = "Tile";
    std::function<void()> onClick;
};
Button& AddTile(ElementParent parent, const TileOptions& options);

// A line of a list, of which one is chosen.
struct OptionOptions {
    TextSource label;
    bool isChosen = false;
    float height = 84;
    std::function<void()> onClick;
};
Button& AddOption(ElementParent parent, const OptionOptions& options);

struct ToggleOptions {
    TextSource label;
    bool isOn = false;
    Color color = white; // of the label
    Place place;
    std::string name = "Toggle";
    std::function<void(bool)> onChange;
};
Toggle& AddToggle(ElementParent parent, const ToggleOptions& options);

struct SliderOptions {
    float min = 0;
    float max = 1;
    float value = 0;
    bool hasWholeNumbers = false;
    Place place = Center({}, {480, 64});
    std::string name = "Slider";
    std::function<void(float)> onChange;
};
Slider& AddSlider(ElementParent parent, const SliderOptions& options);

struct TextFieldOptions {
    std::string text;
    TextSource placeholder;
    ContentKind contentKind = ContentKind::Any;
    bool isMultiline = false;
    Place place = Center({}, {720, 110});
    std::string name = "TextField";
    std::function<void(const std::string&)> onChange;
    std::function<void(const std::string&)> onSubmit;
};
TextField& AddTextField(ElementParent parent, const TextFieldOptions& options = {});

struct DropDownOptions {
    std::vector<std::string> options;
    int value = 0;
    Place place = Center({}, {480, 96});
    std::string name = "DropDown";
    std::function<void(int)> onChange;
};
DropDown& AddDropDown(ElementParent parent, const DropDownOptions& options);
