#pragma once

#include "engine/async/ReactiveProperty.h"

#include <functional>

namespace FlappyJump {

// The course of a match.
enum class LevelState { Idle, Setup, WaitForPlayers, RepositionBirds, RepositionEnvironment, Playing, End };

// Calls back once, when a reactive value first is the wanted one.
template <class T>
void WhenFirst(const ReactiveProperty<T>& property, T wanted, const CancellationToken& owner,
    std::function<void()> handler) {
    property.Subscribe(owner, [wanted, handler, wasCalled = false](const T& value) mutable {
        if (value != wanted || wasCalled)
            return;
        wasCalled = true;
        handler();
    });
}

} // namespace FlappyJump
