#pragma once // not used by the application yet

#include "engine/async/Event.h"
#include "engine/scene/Component.h"

// Lets a scene listen to an object's life.
class LifecycleHooks : public Component {
public:
    Event<> onStart;
    Event<> onUpdate;      // every frame
    Event<> onFixedUpdate; // every step of physics
    Event<> onLateUpdate;  // every frame, when all others have had theirs
    Event<> onDestroy;

protected:
    void OnStart() override { onStart.Raise(); }
    void OnFrame() override { onUpdate.Raise(); }
    void OnPhysicsStep() override { onFixedUpdate.Raise(); }
    void OnLateFrame() override { onLateUpdate.Raise(); }
    void OnDestroyed() override { onDestroy.Raise(); }
};
