#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"

class TimedDestroy : public Component {
public:
    float lifetime = 1; // seconds

    void SelfDestruct() { object().Destroy(); }

protected:
    void OnStart() override {
        CallAfter(lifetime, [this] { SelfDestruct(); });
    }
};
