#pragma once

#include "engine/scene/Component.h"

namespace Rhythm {

// Lets the GroupOpacity on its object blink for ever.
class BlinkingAnimation : public Component {
public:
    float startAlpha = 1;
    float endAlpha = 0.2f;
    float duration = 1; // one way

protected:
    void OnCreated() override;
};

} // namespace Rhythm
