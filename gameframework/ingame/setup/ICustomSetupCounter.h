#pragma once

#include <functional>
#include <memory>

class ActivityBase;

// A countdown of a game's own, in place of the usual one.
class ICustomSetupCounter {
public:
    virtual ~ICustomSetupCounter() = default;

    std::shared_ptr<ActivityBase> game;
    std::function<void()> counterDidEnded;

    virtual void StartCounter(float countTarget) = 0;
};
