#pragma once

#include "engine/render/Camera.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

namespace Rhythm {

// Keeps the visible width the same on every screen, so that the rings are always as far apart.
class CatchGameCameraSizeManager : public Component {
public:
    static constexpr glm::vec2 idealDisplaySize {812, 375};
    static constexpr float defaultCameraSize = 5;
    static constexpr float visibleWidth = 2 * defaultCameraSize * idealDisplaySize.x / idealDisplaySize.y;

    Ref<Camera> mainCamera; // set by the scene

    float ComputeIdealCameraSize() const;

protected:
    void OnCreated() override { Fit(); }
    void OnFrame() override { Fit(); } // a window can change its shape

private:
    void Fit();
};

} // namespace Rhythm
