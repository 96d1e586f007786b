#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"

namespace Rhythm {

// One animation that somebody waits for, whatever it shows.
class AnimationRunner : public Component {
public:
    virtual Task<void> Run() = 0;
};

} // namespace Rhythm
