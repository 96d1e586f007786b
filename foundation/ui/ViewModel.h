#pragma once

#include "engine/async/Lifetime.h"
#include "engine/scene/Component.h"

// What a screen shows and what its user does, without knowing the screen: the view binds its elements to the
// values, the scene's manager subscribes to the brokers. Views hold it by a shared pointer.
class ViewModel {
public:
    ViewModel() = default;
    virtual ~ViewModel() = default;
    ViewModel(const ViewModel&) = delete;
    ViewModel& operator=(const ViewModel&) = delete;

    // Its subscriptions and coroutines end with it.
    operator const CancellationToken&() const { return token_; }

private:
    Lifetime token_;
};

// The same for one that has to stand in the scene.
class MonoBehaviorViewModel : public Component {};
