#pragma once

#include "games/jump/platformer/PathMovement.h"

namespace BunnyHop {

// A path that can begin anew by itself when it has come to its end.
class ZUPathMovement : public Platformer::PathMovement {
public:
    bool autorestart = false;
    bool restartRemoveInitialDelay = false; // only the first pass waits at the start

protected:
    void Step(float seconds) override;
};

} // namespace BunnyHop
