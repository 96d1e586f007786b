#pragma once

#include "engine/scene/Component.h"

// While it is there the screen never goes dark: players stand too far away to touch anything.
class ScreenDimmingDisabler : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    int originalSleepTimeout_ = 0;
};
