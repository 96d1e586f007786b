#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

#include <memory>

namespace Rhythm {

// Lets the GroupOpacity on its object blink for ever.
class BlinkingAnimation : public Component {
public:
    float startAlpha = 1;
    float endAlpha = 0.2f;
    float duration = 1; // one way

protected:
    void OnCreated() override;
    void OnDestroyed() override { sequence_->Rewind(); }

private:
    std::shared_ptr<Tween> sequence_;
};

} // namespace Rhythm
