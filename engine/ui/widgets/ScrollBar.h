#pragma once

#include "engine/ui/Elements.h"

// Shows how far something long is scrolled, and scrolls it when dragged. It lies along the longer side of its
// rectangle; 0 is the left or the top.
class ScrollBar : public Selectable {
public:
    ScrollBar();

    float handleShare = 0.2f; // of the bar's length
    Ref<UIRectangle> handle;
    Ref<ScrollView> view; // if there is one, value and share follow it, and it follows the bar

    float value() const { return value_; }
    void Set(float value); // from 0 to 1; raises `changed` if it does change
    void SetSilently(float value);
    Event<float> changed;

    bool HandleArrow(glm::ivec2 direction) override;

protected:
    void OnLateFrame() override;

private:
    bool IsHorizontal() const;
    std::optional<float> ShareAt(const PointerEvent& event) const;
    void Grab(const PointerEvent& event);
    void Drag(const PointerEvent& event);
    float hiddenLength() const; // of the view's content
    void FollowView();
    void MoveView();
    void PlaceHandle();

    float value_ = 0;
    float grabbedAt_ = 0; // from the handle's start, as a share of the bar
};

struct ScrollBarOptions {
    Ref<ScrollView> view;
    float handleShare = 0.2f;
    Color color = white;
    Color trackColor = Look::line;
    Place place = RightStrip(Look::gap);
    std::string name = "ScrollBar";
    std::function<void(float)> onChange;
};
ScrollBar& AddScrollBar(ElementParent parent, const ScrollBarOptions& options = {});
