#pragma once

#include "engine/ui/PointerTarget.h"

class UIRectangle;

// A window onto a larger content, which is dragged, flung or moved by the wheel. Code moves the content by
// its anchored position.
class ScrollView final : public PointerTarget {
public:
    bool isHorizontal = false;
    bool isVertical = true;
    Ref<UIRectangle> content;

    Event<> moved;

    UIRectangle& rectangle() const;

    // Brings an element that is below the content into view.
    void ScrollTo(const UIRectangle& element, float padding = 0, float seconds = 0.3f);

protected:
    void OnLateFrame() override;

private:
    glm::vec2 velocity_ {0};
};
