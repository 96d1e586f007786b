#pragma once // not used by the application yet

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"

class Graphic;
class Label;

// A ring that is full or not, with a text: the first text below its object, and the last arc.
class RadialGauge : public Component {
public:
    std::string label() const;
    void SetLabel(const std::string& text);
    float ringValue() const; // from 0 to 1
    void SetRingValue(float value);
    Color ringColor() const;
    void SetRingColor(const Color& color);

protected:
    void OnStart() override;

private:
    Ref<Label> text_;
    Ref<Graphic> ring_;
};
