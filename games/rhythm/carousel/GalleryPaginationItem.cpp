/*
 * Switches a page item between looks by showing one object and hiding the others, and writes its
 * text to the labels of all looks, so that it stays right across a switch.
 */
#include "games/rhythm/carousel/GalleryPaginationItem.h"

#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

#include <array>
#include <string>

namespace Rhythm {

void GalleryPaginationItem::SetItemState(ItemState state) {
    if (state == itemState)
        return;
    itemState = state;
    const std::array looks {first, second, normal, selected, secondToLast, last};
    // Hiding comes first, as two states may share one object.
    for (const Ref<SceneObject>& look : looks)
        if (look)
            look->SetActive(false);
    if (const Ref<SceneObject>& shown = looks.at(std::size_t(state)))
        shown->SetActive(true);
}

void GalleryPaginationItem::SetText(const std::string& value) {
    for (const Ref<Label>& label : {txtFirst, txtSecond, textNormal, textSelected, txtSecondToLast, txtLast})
        if (label)
            label->SetText(value);
}

} // namespace Rhythm
