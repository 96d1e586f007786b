#pragma once

#include "engine/ui/Selectable.h"

// A value in a range, dragged or moved with the arrow keys.
class Slider final : public Selectable {
public:
    float min() const { return min_; }
    float max() const { return max_; }
    void SetRange(float min, float max);
    bool hasWholeNumbers = false;

    float value() const { return value_; }
    void Set(float value); // kept inside the range; raises `changed` if it does change
    void SetSilently(float value);
    float normalizedValue() const; // 0 to 1
    void SetNormalized(float value);
    Event<float> changed;

    Ref<UIRectangle> fill;   // its upper anchor follows the value
    Ref<UIRectangle> handle; // both of its anchors do

private:
    float min_ = 0;
    float max_ = 1;
    float value_ = 0;
};
