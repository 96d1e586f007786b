#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

// Breaks the chest with a hand, when there is one.
class ChestDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;
};

// Switches mods on, and lets a drawn player go through the show of a game that fills the bar. Its coins and
// prizes are real. Afterwards the home screen opens.
void BuildRewardsDemo(SceneObject& scene);
