#pragma once

#include "engine/async/Event.h"

// Notices that the machine has slept. Graphics cards may have lost their pictures then.
class Standby {
public:
    static Standby& Current();

    Standby();

    Event<> ended; // before the first frame after it

private:
    void Look();

    double secondsAsleep_; // since the machine was started
};
