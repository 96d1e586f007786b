/*
 * Keeps a value within a range and shows it by moving the anchors of fill and handle. Pointer and
 * arrow input end in Set, which stores through SetSilently and then raises the event if the stored
 * value differs.
 */
#include "engine/ui/widgets/Slider.h"

#include "engine/ui/UIRectangle.h"

#include <algorithm>
#include <cmath>

Slider::Slider() {
    pressed.Subscribe(*this, [this](const PointerEvent& event) { FollowPointer(event); });
    dragged.Subscribe(*this, [this](const PointerEvent& event) { FollowPointer(event); });
}

void Slider::FollowPointer(const PointerEvent& event) {
    const auto point = rectangle().ScreenPointToLocal(event.position);
    if (!point || event.button != PointerButton::Left || !CanBeUsed())
        return;
    const Rect area = rectangle().localArea();
    // The handle's middle goes from one round end to the other.
    const float margin = std::min(area.width(), area.height()) / 2;
    // In an area of 400 by 40 the margin is 20, and a point 110 from the left gives 90 / 360 =
    // 0.25.
    const float along = point->x - area.min.x - margin;
    SetNormalized(std::clamp(along / (area.width() - 2 * margin), 0.0f, 1.0f));
}

void Slider::SetRange(float min, float max) {
    min_ = min;
    max_ = max;
    Set(value_);
    SetSilently(value_); // the same value may stand elsewhere now
}

void Slider::Set(float value) {
    const float previous = value_;
    SetSilently(value);
    if (value_ != previous)
        changed.Raise(value_);
}

void Slider::SetSilently(float value) {
    // Rounding comes before clamping, so the result stays in range even with a fractional bound;
    // an inverted range yields min_.
    value_ = std::clamp(hasWholeNumbers ? std::round(value) : value, min_, std::max(min_, max_));
    if (fill)
        fill->SetAnchors(fill->anchorMin(), {normalizedValue(), fill->anchorMax().y});
    if (handle)
        handle->SetAnchors(
            {normalizedValue(), handle->anchorMin().y}, {normalizedValue(), handle->anchorMax().y});
}

float Slider::normalizedValue() const { return max_ > min_ ? (value_ - min_) / (max_ - min_) : 0; }

bool Slider::HandleArrow(glm::ivec2 direction) {
    // Up and down are left unused, so that they can move the selection.
    if (direction.x == 0)
        return false;
    Set(value_ + float(direction.x) * (hasWholeNumbers ? 1 : (max_ - min_) / 10));
    return true;
}
