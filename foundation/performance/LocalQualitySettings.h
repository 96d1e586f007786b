#pragma once // not used by the application yet

#include "engine/render/RenderQuality.h"
#include "engine/scene/Component.h"

#include <optional>

// A fixed quality of drawing, as long as its object is there.
class LocalQualitySettings : public Component {
public:
    // Set by the scene. What is empty stays as it is.
    std::optional<ShadowQuality> shadowQuality;
    std::optional<int> pixelLightCount;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    RenderQuality original_;
};
