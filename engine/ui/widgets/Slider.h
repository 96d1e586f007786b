#pragma once

#include "engine/ui/interaction/Selectable.h"

// A value in a range, dragged or moved with the arrow keys.
class Slider : public Selectable {
public:
    Slider();

    float min() const { return min_; }
    float max() const { return max_; }
    void SetRange(float min, float max); // the value is kept inside
    bool hasWholeNumbers = false;

    float value() const { return value_; }
    void Set(float value); // raises `changed` if it does change
    void SetSilently(float value);
    float normalizedValue() const; // 0 to 1
    void SetNormalized(float value) { Set(min_ + value * (max_ - min_)); }
    Event<float> changed;

    Ref<UIRectangle> fill;   // reaches as far as the value
    Ref<UIRectangle> handle; // stands there

    bool HandleArrow(glm::ivec2 direction) override;

private:
    void FollowPointer(const PointerEvent& event);

    float min_ = 0;
    float max_ = 1;
    float value_ = 0;
};
