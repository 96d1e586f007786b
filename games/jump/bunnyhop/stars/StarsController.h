#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/motion/EffectSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Elements.h"
#include "games/jump/bunnyhop/stars/StarController.h"

#include <map>
#include <vector>

namespace BunnyHop {

// A row of stars that shows a number in steps of a half.
class StarsController : public Component {
public:
    // Set by the template
    std::vector<Ref<StarController>> starControllers;
    bool animate = false;                                  // they drop in one after the other
    std::map<float, Ref<EffectSequence>> feedbacksByCount; // for 0.5, 1 ... 3

    ReactiveProperty<float> numberOfStars {0};

protected:
    void OnStart() override;

private:
    void Show(float stars);
};

struct StarsOptions {
    float size = 120; // of one star
    bool animate = false;
    glm::vec2 position {0}; // from the middle of the parent
};

// Three stars, the middle one a little higher.
StarsController& AddStars(ElementParent parent, const StarsOptions& options);

} // namespace BunnyHop
