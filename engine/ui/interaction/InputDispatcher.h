#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Interface.h"

// Lets a scene switch all input of the interface off and on: with its own enabled flag, or with its
// object. Without any dispatcher in the loaded scenes there is input; with some, one must be enabled.
class InputDispatcher : public Component {
protected:
    void OnCreated() override { ++Interface::Current().dispatcherCount; }
    void OnEnabled() override { ++Interface::Current().enabledDispatcherCount; }
    void OnDisabled() override { --Interface::Current().enabledDispatcherCount; }
    void OnDestroyed() override { --Interface::Current().dispatcherCount; }
};
