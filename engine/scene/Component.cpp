#include "engine/scene/Component.h"

#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/scene/SceneObject.h"

Transform& Component::transform() const { return object_->transform(); }

void Component::SetEnabled(bool isEnabled) {
    isEnabled_ = isEnabled;
    UpdateRunning();
}

void Component::Destroy() {
    if (!std::exchange(isMarkedAsDestroyed_, true))
        World::Current().scenes.MarkAsDestroyed(*this);
}

bool Component::IsMarkedAsDestroyed() const { return isMarkedAsDestroyed_ || object_->IsMarkedAsDestroyed(); }

void Component::CopyTo(SceneObject&) const {
    throw std::logic_error(std::string("Does not say how it is copied: ") + typeid(*this).name());
}

void Component::CallAfter(float seconds, std::function<void()> call, const std::string& name) {
    Forget(Call(seconds, std::move(call), CallsNamed(name)));
}

void Component::CallEvery(float seconds, std::function<void()> call, const std::string& name) {
    Forget(CallRepeatedly(seconds, std::move(call), CallsNamed(name)));
}

void Component::CancelCalls() { const std::vector<NamedCalls> ended = std::exchange(calls_, {}); }

void Component::CancelCalls(const std::string& name) { CallsNamed(name) = Lifetime(); }

Lifetime& Component::CallsNamed(const std::string& name) {
    for (NamedCalls& calls : calls_)
        if (calls.name == name)
            return calls.lifetime;
    return calls_.emplace_back(NamedCalls {name, {}}).lifetime;
}

Task<void> Component::Call(float seconds, std::function<void()> call, CancellationToken) {
    co_await Delay(seconds);
    call();
}

Task<void> Component::CallRepeatedly(float seconds, std::function<void()> call, CancellationToken) {
    // Counted from the first call on, so that the lateness of frames does not add up.
    for (double due = Now().gameSeconds() + seconds;; due += seconds) {
        co_await Delay(float(due - Now().gameSeconds()));
        RunGuarded(call);
    }
}

void Component::CreateIfActive() {
    if (wasCreated_ || !object_->IsActiveInScene())
        return;
    wasCreated_ = true;
    RunGuarded([this] { OnCreated(); });
}

void Component::UpdateRunning() {
    const bool shouldRun = wasCreated_ && isEnabled_ && object_->IsActiveInScene();
    if (shouldRun == isRunning_)
        return;
    isRunning_ = shouldRun;
    if (isRunning_) {
        World::Current().components.Add(*this);
        RunGuarded([this] { OnEnabled(); });
    } else {
        World::Current().components.NoteStop();
        RunGuarded([this] { OnDisabled(); });
    }
}

void Component::CallDestroyed() {
    if (std::exchange(wasCreated_, false))
        RunGuarded([this] { OnDestroyed(); });
}
