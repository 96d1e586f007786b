#pragma once

#include "engine/motion/EffectSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Graphic.h"

namespace BunnyHop {

// One star, which is empty, half or full.
class StarController : public Component {
public:
    // Set by the template
    Ref<Graphic> foregroundStar;
    Ref<Graphic> backgroundStar;
    Ref<Graphic> glow;                     // may be missing
    Ref<EffectSequence> fullStarFeedbacks; // fill it; played backwards, they empty it
    Ref<EffectSequence> halfStarFeedbacks;

    float currentFillAmount() const { return foregroundStar->fillAmount; }

    void FillUpHalfStar(bool animate);
    void FillUpFullStar(bool animate);
    void ClearStar(bool animate);

private:
    void SetFill(float amount);
};

} // namespace BunnyHop
