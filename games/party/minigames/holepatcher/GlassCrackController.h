#pragma once

#include "engine/core/Random.h"
#include "engine/motion/Easing.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Look.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"

#include <algorithm>
#include <array>

namespace Bomblin::DerivoduVevuv {

// What is seen of a crack: the broken glass, and as it is patched, two bandages and a ring that closes.
class GlassCrackController : public Component {
public:
    // Set by the template
    Ref<SketchRenderer> glass;
    Ref<SketchRenderer> ring;
    std::array<Ref<SketchRenderer>, 2> bandages; // across each other

    void Show() const {
        glass->transform().SetLocalAngle(Rng().Between(0, 360));
        PopIn(glass->object());
    }

    // The share of the time that a hand has been on it.
    void SetProgress(float rawProgress) const {
        ring->sketch = Sketch().Ring({0, 0}, 108, 18, Look::lime, {Look::casing}, rawProgress);
        glass->transform().SetLocalScale(glm::vec3(1 - 0.3f * rawProgress));
        for (std::size_t i = 0; i < bandages.size(); ++i) {
            const float start = float(i) / float(bandages.size());
            const float growth = Ease(Easing::OutBack, std::clamp(4 * (rawProgress - start), 0.f, 1.f));
            bandages[i]->transform().SetLocalScale(glm::vec3(growth));
        }
    }
};

} // namespace Bomblin::DerivoduVevuv
