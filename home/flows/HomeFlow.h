#pragma once

#include "engine/async/Lifetime.h"

class HomeUISceneManager;

// One of the things that the home scene leads through. Its manager owns it, and hands its operations over to
// it; its coroutines and subscriptions end with the manager.
class HomeFlow {
public:
    explicit HomeFlow(HomeUISceneManager& owner) : manager(owner) {}

    operator const CancellationToken&() const;

protected:
    HomeUISceneManager& manager;
};
