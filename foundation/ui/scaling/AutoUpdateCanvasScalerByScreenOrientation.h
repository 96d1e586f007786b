#pragma once

#include "engine/scene/Component.h"

#include <glm/glm.hpp>

enum class ScreenOrientation;

// Gives the CanvasScaler on the same object other measures when the screen is turned.
class AutoUpdateCanvasScalerByScreenOrientation : public Component {
public:
    // Whoever changes these calls UpdateCanvasScaler.
    float portraitMatch = 0; // 0: the screen is always the reference width, 1: the height
    float landscapeMatch = 1;
    glm::vec2 portraitReferenceResolution {375, 812};
    glm::vec2 landscapeReferenceResolution {812, 375};

    void UpdateCanvasScaler();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    ScreenOrientation currentOrientation_ {};
};
