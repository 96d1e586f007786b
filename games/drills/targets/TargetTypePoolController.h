#pragma once

#include "engine/scene/SceneObject.h"

#include <vector>

class TargetTypeConfig;

// Deals out the configurations on and below its object like cards: each once, then it shuffles them anew.
class TargetTypePoolController : public Component {
public:
    void ResetPool(); // throws if there are none
    Ref<TargetTypeConfig> GetNext();

private:
    std::vector<Ref<TargetTypeConfig>> pool_;
};
