#pragma once

#include "games/rhythm/app/Singleton.h"

namespace Rhythm {

// What the game sets up when it is entered.
class ApplicationController : public Singleton<ApplicationController> {
public:
    float targetFrameRate = 60; // set by the scene

protected:
    void OnCreated() override;
    void OnStart() override;
};

} // namespace Rhythm
