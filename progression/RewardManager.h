#pragma once

#include "foundation/common/Singleton.h"
#include "foundation/ui/ViewManager.h"
#include "progression/PostGameSummary.h"

// The screens that show what was won.
class PostGameUIViewManager : public ViewManager {
public:
    virtual Task<void> Reset() = 0; // takes them all down
};

// Turns the effort of a game into coins, and coins into rewards.
class RewardManager : public Singleton<RewardManager> {
public:
    // Ends when the player has seen everything. The screens are still there, and the caller's to destroy.
    virtual Task<Ref<PostGameUIViewManager>> StartPostGameSummaryFlow(PostGameSummary summary) = 0;
};
