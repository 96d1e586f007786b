#pragma once

#include "games/pong/simulation/Simulation.h"

#include <deque>

namespace VidirIror {

// Plays as a person does, without a camera: sees the ball late, misjudges it, and has an arm of limited
// speed.
class ScriptedHand {
public:
    struct Skill {
        int delayTicks;
        Fixed speed;    // in court units a second
        Fixed aimError; // to either side
    };

    static constexpr Skill beginner {27, 10, 1.4_fx}, average {22, 14, 1.1_fx}, good {18, 20, 0.8_fx};

    ScriptedHand(int player, Skill skill, int seed);

    InputBytes Play(const Simulation& seen); // once a tick

private:
    Fixed2 Aim(const VidirIrorBall& ball, const VidirIrorGameSpec& tuning);

    const int player_;
    const Skill skill_;
    FixedRandom random_;
    std::deque<VidirIrorBall> sights_;
    Fixed2 position_, error_;
};

} // namespace VidirIror
