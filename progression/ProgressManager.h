#pragma once

#include "foundation/common/Singleton.h"

// Keeps the player's coins.
class ProgressManager : public Singleton<ProgressManager> {
public:
    // On top of a screen, as long as that is there.
    virtual void ShowProgressMeter(SceneObject& parent) = 0;
};
