#pragma once

#include "progression/postgame/BaseSummaryView.h"

// The screens of the show that are all template, and have nothing to fill in.
namespace RewardSystem {

class BackgroundView : public View {};

class GameOverView : public BaseSummaryView {
public:
    void StartAnimation() override { CompleteAfter(2); }
};

// Covers the screen while the game's scene is loaded again.
class SceneTransitionView : public BaseSummaryView {
public:
    void StartAnimation() override { CompleteAfter(2); }
};

} // namespace RewardSystem
