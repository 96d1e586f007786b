#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"

#include <functional>
#include <string>
#include <vector>

class SceneObject;
class Transform;

// Which of the handlers that run again and again a component has.
struct FrameHandlers {
    bool physicsStep = false;
    bool frame = false;
    bool lateFrame = false;
};

// A part of a scene object that does something: a view, a game's rule, a renderer. Make one with
// SceneObject::Add. Its constructor takes no parameters; fields are set right after it, from the scene.
class Component {
public:
    Component() = default;
    virtual ~Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    // Not yet known in the constructor.
    SceneObject& object() const { return *object_; }
    Transform& transform() const;

    bool IsEnabled() const { return isEnabled_; }
    void SetEnabled(bool isEnabled);

    // Removes this component alone from its object, at the end of the frame; twice is harmless.
    void Destroy();
    bool IsMarkedAsDestroyed() const; // or the object is

    // Subscriptions and coroutines that name the component end with it.
    operator const CancellationToken&() const { return lifetime_; }

    // In game time, at the earliest in the next frame.
    void CallAfter(float seconds, std::function<void()> call, const std::string& name = {});
    void CallEvery(float seconds, std::function<void()> call, const std::string& name = {});
    // Also stops calls that are due in this very frame.
    void CancelCalls();
    void CancelCalls(const std::string& name);

protected:
    virtual void OnCreated() {} // inside the call that creates the object; scene data is already set
    virtual void OnEnabled() {} // at every activation
    virtual void OnStart() {}   // once, before the first frame, after the creator's code has returned
    virtual void OnPhysicsStep() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {} // the other components of the object are still there

    // For SceneObject::Copy: adds a component like this one to the copy and sets its fields. Without it,
    // objects with this component cannot be copied.
    virtual void CopyTo(SceneObject& copy) const;

private:
    friend class SceneObject;
    friend class Scenes;
    friend class RunningComponents;

    struct NamedCalls {
        std::string name;
        Lifetime lifetime;
    };

    Lifetime& CallsNamed(const std::string& name);
    Task<void> Call(float seconds, std::function<void()> call, CancellationToken calls);
    Task<void> CallRepeatedly(float seconds, std::function<void()> call, CancellationToken calls);

    void CreateIfActive();
    void UpdateRunning();
    void CallDestroyed();

    SceneObject* object_ = nullptr;
    FrameHandlers frameHandlers_;
    bool isEnabled_ = true;
    bool wasCreated_ = false;
    bool wasStarted_ = false;
    bool isRunning_ = false; // created, enabled, and on an active object
    bool isMarkedAsDestroyed_ = false;
    bool isListed_ = false; // among the running components, at least until the frame is over
    Lifetime lifetime_;
    std::vector<NamedCalls> calls_;
};
