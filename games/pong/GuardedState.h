#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/core/Names.h"
#include "foundation/Logger.h"

#include <fmt/format.h>

namespace VidirIror {

// The state of something that several tasks move along. Each step says which state it believes in, so one
// that comes too late fails instead of doing harm.
template <class State> class GuardedState : public ReactiveProperty<State> {
public:
    explicit GuardedState(std::string_view owner) : owner_(owner) {}

    // False if it has that state already.
    bool Change(State newState) {
        if (this->value() == newState)
            return false;
        this->Set(newState);
        return true;
    }

    // These log an error if they give false.
    bool Expect(State expected) const { return Check(expected, fmt::format("state {}", NameOf(expected))); }
    bool ExpectToTransit(State from, State to) const {
        return Check(from, fmt::format("transit from state {} to {}", NameOf(from), NameOf(to)));
    }

private:
    bool Check(State expected, const std::string& expectation) const {
        if (this->value() == expected)
            return true;
        Logger::LogError(fmt::format(
            "{}: Expect {}, but current state is {}", owner_, expectation, NameOf(this->value())));
        return false;
    }

    const std::string_view owner_;
};

} // namespace VidirIror
