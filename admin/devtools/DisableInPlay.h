#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"

// Hides its object as soon as the scene runs.
class DisableInPlay : public Component {
protected:
    void OnStart() override { object().SetActive(false); }
};
