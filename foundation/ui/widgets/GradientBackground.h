#pragma once // not used by the application yet

#include "engine/render/Color.h"
#include "engine/scene/Component.h"

// Fills the UIImage on the same object with two colours that flow into each other from below to above.
class GradientBackground : public Component {
public:
    // Set by the scene
    Color startColor;
    Color endColor;

    void SetColor(const Color& below, const Color& above);

protected:
    void OnEnabled() override;
};
