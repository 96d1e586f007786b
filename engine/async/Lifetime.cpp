#include "engine/async/Lifetime.h"

#include "engine/async/Coroutine.h"

#include <utility>

Lifetime::Lifetime() { token_.state_ = std::make_shared<LifetimeState>(); }

Lifetime& Lifetime::operator=(Lifetime&& other) noexcept {
    std::swap(token_, other.token_);
    other.End();
    return *this;
}

void Lifetime::End() {
    // What ends here may destroy this object.
    const std::shared_ptr<LifetimeState> state = token_.state_;
    if (!state)
        return;
    state->hasEnded = true;
    while (WaitingPlace* first = state->waiting.First())
        first->coroutine().EndWithLifetime();
}

bool Lifetime::IsUsedByWorkers() const { return token_.state_->coroutinesOnWorkers > 0; }
