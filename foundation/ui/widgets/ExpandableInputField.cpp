/*
 * Typed text flows from the field into a transparent label, the label's height sets that of the
 * column around it, and the field stretches to fill that column.
 */
#include "foundation/ui/widgets/ExpandableInputField.h"

// The field fills a container that is as high as an invisible copy of its text.
TextField& AddExpandableInputField(ElementParent parent, const TextFieldOptions& options) {
    const float side = Look::gap + 8, above = Look::gap; // as within the field
    Place place = options.place;
    // The height is left to the layout; the one asked for becomes the minimum below.
    place.size.y = 0;
    LineLayout& container = AddColumn(
        parent, {.padding = {side, above, side, above}, .place = place, .name = options.name + " container"});
    container.object().Add<LayoutElement>().minHeight = options.place.size.y;
    Label& containerText = AddLabel(container,
        {.text = options.text,
            .weight = FontWeight::Bold,
            .color = transparent,
            .alignment = HorizontalAlignment::Left,
            .name = "Container text"});
    containerText.style.marks = TextMarks::Shown;

    TextFieldOptions inner = options;
    inner.isMultiline = true;
    inner.place = Stretched();
    TextField& field = AddTextField(container, inner);
    // The field takes its size from the container, so it must not have a say in the container's
    // size as well.
    field.object().Add<LayoutElement>().isIgnored = true;
    field.changed.Subscribe(
        containerText, [&containerText](const std::string& text) { containerText.SetText(text); });
    return field;
}
