#pragma once

#include "engine/core/Random.h"
#include "engine/motion/Easing.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"

#include <algorithm>

namespace Bomblin::DerivoduVevuv {

// What is seen of a crack: the broken glass, and as it is patched, two bandages and a ring that closes.
class GlassCrackController : public Component {
public:
    // Set by the template
    Ref<SketchRenderer> glass;
    Ref<SketchRenderer> patch;

    void Show() const {
        glass->transform().SetLocalAngle(Rng().Between(0, 360));
        PopIn(glass->object());
    }

    // The share of the time that a hand has been on it.
    void SetProgress(float rawProgress) const {
        const float bandageWidth = 130 * Ease(Easing::OutBack, std::min(1.f, 4 * rawProgress));
        patch->sketch = Sketch()
                            .Ring({0, 0}, 108, 18, Look::lime, {Look::casing}, rawProgress)
                            .Figure("adhesive-bandage", {0, 0}, bandageWidth);
        if (rawProgress > 0.5f)
            patch->sketch.Figure("adhesive-bandage", {0, 0}, bandageWidth, {.turn = 90});
        glass->transform().SetLocalScale(glm::vec3(1 - 0.3f * rawProgress));
    }
};

} // namespace Bomblin::DerivoduVevuv
