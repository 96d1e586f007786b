#pragma once

#include "engine/ui/interaction/PointerTarget.h"

class UIRectangle;

// A window onto a larger content, which is dragged, flung or moved by the wheel. The content hangs at the
// upper left corner; its anchored position says how far it is scrolled, and code may set that.
class ScrollView : public PointerTarget {
public:
    ScrollView();

    bool isHorizontal = false;
    bool isVertical = true;
    bool snapsToItems = false; // after a drag, one of the content's children comes to stand in the middle
    Ref<UIRectangle> content;

    Event<> moved;

    UIRectangle& rectangle() const;

    // Brings an element that is below the content into view.
    void ScrollTo(const UIRectangle& element, float padding = 0, float seconds = 0.3f);
    void StopMoving();

protected:
    void OnLateFrame() override;

private:
    void Drag(const PointerEvent& event);
    void EndDrag();
    void Turn(const PointerEvent& event);
    void Snap();
    void Glide(float seconds);
    void MoveTo(const glm::vec2& position, float seconds);
    glm::vec2 Clamped(glm::vec2 position) const; // to where the content covers the view

    bool isDragged_ = false;
    glm::vec2 pulled_ {0};   // where the content would be if it followed the finger even past its ends
    glm::vec2 velocity_ {0}; // units per second
    glm::vec2 lastPosition_ {0};

    // On the way to a place that code or the wheel chose.
    glm::vec2 from_ {0};
    glm::vec2 to_ {0};
    float way_ = 1;
    float waySeconds_ = 0;
};
