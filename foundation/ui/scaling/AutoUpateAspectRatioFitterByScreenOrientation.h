#pragma once // not used by the application yet

#include "engine/scene/Component.h"

enum class ScreenOrientation;

// Gives the AspectRatioFitter on the same object another proportion when the screen is turned.
class AutoUpateAspectRatioFitterByScreenOrientation : public Component {
public:
    // Set by the scene; width : height
    float portraitAspectRatio = 9.0f / 16;
    float landscapeAspectRatio = 16.0f / 9;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void UpdateAspectRatio();

    ScreenOrientation currentOrientation_ {};
};
