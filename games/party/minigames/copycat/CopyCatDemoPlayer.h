/*
 * Plays a drawn player: each call of Play asks the stage for the round whose figure is in view,
 * copies its angles once with some error, and relaxes when no figure is shown. isPosing_ keeps the
 * pose from being drawn anew while the same figure is up.
 */
#pragma once

#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/copycat/CopyCatRoundConfig.h"
#include "games/party/minigames/copycat/CopyCatStage.h"

namespace Bomblin::CopyCat {

// Copies the cat, each limb a little off.
class CopyCatDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override {
        const CopyCatStage& stage = *ActiveScene().FindInChildren<CopyCatStage>();
        const CopyCatRoundConfig* round = stage.shownRound();
        if (!round) {
            body().Relax();
            isPosing_ = false;
        } else if (!isPosing_ && HasNoticed(stage)) {
            body().TakePose(Sloppy(round->angles));
            isPosing_ = true;
        }
    }

private:
    LimbAngles Sloppy(LimbAngles angles) const {
        // An aimError of 0 still leaves up to 35 degrees either way on each arm joint, and 0.1
        // makes it 50. The legs stay exact.
        const float error = 35 + 150 * skill().aimError; // degrees
        for (LimbAngles::Limb* arm : {&angles.leftArm, &angles.rightArm}) {
            arm->upper += Rng().Between(-error, error);
            arm->lower += Rng().Between(-error, error);
        }
        return angles;
    }

    bool isPosing_ = false;
};

} // namespace Bomblin::CopyCat
