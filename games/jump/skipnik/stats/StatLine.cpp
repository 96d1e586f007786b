/*
 * Supplies the pieces that the history rows and the summary share: a figure with an empty value
 * label beside it, and a picture of a waving animal.
 */
#include "games/jump/skipnik/stats/StatLine.h"

#include "engine/render/Picture.h"
#include "engine/render/text/TextBlock.h"
#include "engine/ui/Layout.h"

namespace JumpRope {

Label& AddStat(ElementParent parent, const std::string& figure, float size, float labelWidth) {
    // Gap and icon follow the text size: at 40 the gap is 10 and the icon 46 wide.
    LineLayout& row = AddRow(parent, {.spacing = size / 4, .name = figure});
    AddPicture(row, {.picture = Picture("icons/" + figure), .place = Center({}, glm::vec2(1.15f * size))});
    Label& label = AddLabel(row,
        {.text = "",
            .size = size,
            .alignment = HorizontalAlignment::Left,
            .place = Center({}, {labelWidth, 0}),
            .name = "Value"});
    // A long number must stay on one line even where the label's width is left at 0.
    label.isWrapped = false;
    return label;
}

ToyImage& AddAnimalImage(ElementParent slot, const JumpRopeGameConfig& config, int characterIndex) {
    return AddToyImage(slot, {.model = config[characterIndex].id, .pose = ToyPoses::Wave()});
}

} // namespace JumpRope
