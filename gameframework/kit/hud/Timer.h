#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"

class Canvas;
class Graphic;
class Label;

// Shows the time that is left.
class Timer : public Component {
public:
    enum class Type { Default, PinTop };

    // Set by the scene
    Ref<Canvas> canvas; // may be missing
    Ref<Label> timerLabel;
    Type type = Type::Default;
    Ref<Graphic> defaultBackground; // these two: the one of the type
    Ref<Graphic> pinTopBackground;

    void UpdateTimer(const std::string& time);
    void UpdateBackgroundAndTextColor(const Color& backgroundColor, const Color& textColor);
    Ref<Graphic> Background() const;

protected:
    void OnStart() override;
};
