#pragma once

#include "games/drills/targets/DemoPlayer.h"

namespace DribbleDrill {

// Bounces the ball with the hand that is farther from the target, and strikes with the other one; or brings
// the ball there, where a box around it shows that nothing else counts.
class DribbleDemoPlayer : public DemoPlayer {
protected:
    void GetReady() override;
    void Play() override;
    void Strike(glm::vec2 place) override;

private:
    Side ballHand_ = Side::Right;
    bool isStriking_ = false;
};

} // namespace DribbleDrill
