#pragma once

#include "engine/scene/Component.h"

namespace ZU {

// Tells every HomeUISceneManager when the scene that holds this component comes and goes.
class HomeUISceneLoadingHelper : public Component {
protected:
    void OnCreated() override;
    void OnDestroyed() override;
};

} // namespace ZU
