#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

#include <string>

namespace Rhythm {

// One dot or number of a pagination. A Button on the same object makes it clickable.
class GalleryPaginationItem : public Component {
public:
    enum class ItemState { First, Second, Normal, Selected, SecondToLast, Last };
    enum class TextType { None, Numeric, Title };

    TextType textType = TextType::None;

    // A look and a label for each state. Any may be missing.
    Ref<SceneObject> first, second, normal, selected, secondToLast, last;
    Ref<Label> txtFirst, txtSecond, textNormal, textSelected, txtSecondToLast, txtLast;

    ItemState itemState = ItemState::Selected;

    void SetItemState(ItemState state);
    void SetText(const std::string& value);
};

} // namespace Rhythm
