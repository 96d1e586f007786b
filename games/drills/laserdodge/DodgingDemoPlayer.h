#pragma once

#include "gameframework/demo/DemoPlayerBase.h"
#include "games/drills/laserdodge/PlaneGeometry.h"

namespace LaserDodge {

// Looks at the laser, and goes to the nearest place where it would be safe, standing or squatting. Where
// there is none, it jumps.
class DodgingDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    struct Stance {
        float x = 0;
        bool isLow = false;
    };

    float DepthOf(const Stance& stance, const PlaneLine& line) const; // of its worst part
    Stance ChooseStance(const PlaneLine& line) const;

    std::optional<Stance> stance_;             // for the present laser
    std::optional<glm::vec2> standingHeights_; // of ankles and eyes
};

} // namespace LaserDodge
