/*
 * Makes the elements of the tools out of the engine's general ones. A function here lets the
 * general one build an element and then changes its look, text size or layout, using the constants
 * of the header so that the tools look alike. OneLine stands apart and shortens text for display.
 */
#include "admin/ToolElements.h"

#include "engine/ui/interaction/ArrowNavigation.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"

#include <algorithm>

namespace Tool {

void SetUpScreen(SceneObject& screen) {
    WholeScreenScaler& scaler = screen.Add<WholeScreenScaler>();
    // Both orientations get the same size, so the layout stays the same when a display is turned.
    scaler.landscape = scaler.portrait = screenSize;
    screen.Add<ArrowNavigation>();
    AddPanel(screen, {.color = Look::ink, .cornerRadius = 0, .name = "Ground"});
}

LineLayout& AddStack(ElementParent parent, const Place& place, const std::string& name) {
    LineLayout& stack =
        AddColumn(parent, {.spacing = gap, .vertical = VerticalAlignment::Top, .place = place, .name = name});
    stack.stretchesChildren = true;
    return stack;
}

void FillRestOfStack(const Component& element) {
    LayoutElement& room = element.object().Add<LayoutElement>();
    // With a preferred height of zero, long content claims no room of its own. The element gets
    // what the others in the stack leave.
    room.preferredHeight = 0;
    room.flexibleHeight = 1;
}

Label& AddHeading(ElementParent parent, const std::string& text) {
    Label& heading = AddLabel(parent,
        {.text = text,
            .size = textSize,
            .color = Look::sun,
            .alignment = HorizontalAlignment::Left,
            .name = "Heading"});
    heading.object().Add<LayoutElement>().minHeight = controlHeight;
    return heading;
}

Button& AddButton(
    ElementParent parent, const std::string& text, std::function<void()> onClick, const Place& place) {
    const Pill pill = AddPill(parent,
        {.text = text, .size = textSize, .background = Look::line, .height = controlHeight, .place = place});
    pill.surface->look.cornerRadius = cornerRadius;
    pill.label->style.weight = FontWeight::Bold;
    Button& button = pill.surface->object().Add<Button>();
    button.label = pill.label;
    button.growsWhenSelected = false;
    // Calling an empty std::function throws, so a button without an action gets no subscriber.
    if (onClick)
        button.clicked.Subscribe(button, std::move(onClick));
    return button;
}

static void MakeDense(const Component& field) {
    // Replaces the whole look, so everything but the corners goes back to its default. The field
    // must have a ShapeImage.
    field.object().Find<ShapeImage>()->look = {.cornerRadius = cornerRadius};
    // Labels that are hidden for now count too, or they would turn up later in the general size.
    for (const Ref<Label>& label : field.object().FindAllInChildren<Label>(Search::InactiveToo))
        label->style.size = textSize;
}

DropDown& AddDropDown(ElementParent parent, DropDownOptions options) {
    options.place.size.y = controlHeight;
    // The leading colons pick the general function. Without them this one would call itself.
    DropDown& dropDown = ::AddDropDown(parent, options);
    MakeDense(dropDown);
    dropDown.label->style.maximumLines = 2;
    // Two lines may be too high for the control at full text size, so the label may shrink.
    dropDown.label->shrinksToFit = true;
    UIRectangle& room = dropDown.label->rectangle();
    room.SetSizeDelta(room.sizeDelta() - glm::vec2(0, cornerRadius));
    return dropDown;
}

TextField& AddTextField(ElementParent parent, const TextFieldOptions& options) {
    TextField& field = ::AddTextField(parent, options);
    MakeDense(field);
    return field;
}

std::string OneLine(std::string_view text, std::size_t longest) {
    std::size_t length = std::min(text.size(), longest);
    // text[length] is the first byte left out. If it continues a character, the cut moves back to
    // where that character begins. In "aé", of three bytes, a limit of 2 falls within the é, so
    // the length becomes 1 and the result is "a…".
    while (length > 0 && length < text.size() && (text[length] & 0xC0) == 0x80) // within a UTF-8 character
        --length;
    std::string line(text.substr(0, length));
    std::replace_if(
        line.begin(), line.end(), [](unsigned char byte) { return byte < ' '; }, ' ');
    // The ellipsis comes only after a cut, and is not counted in the limit.
    return length < text.size() ? line + "…" : line;
}

} // namespace Tool
