#pragma once

#include "engine/async/Lifetime.h"

#include <optional>

namespace Rhythm {

// Says that a change is running, and is cleared however that ends: also by an error or a cancellation.
//
//     if (transition_.IsSet())
//         co_return;
//     const Lifetime running = transition_.Set();
class BusyFlag {
public:
    bool IsSet() const { return holder_ && !holder_->HasEnded(); }

    [[nodiscard]] Lifetime Set() {
        Lifetime holder;
        holder_ = holder;
        return holder;
    }

private:
    std::optional<CancellationToken> holder_;
};

} // namespace Rhythm
