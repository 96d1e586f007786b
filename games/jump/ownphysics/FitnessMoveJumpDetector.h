#pragma once

#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/jump/ownphysics/JumpPlayer.h"
#include "pose/CvDetectionManager.h"
#include "pose/fitness/FitnessMoveDetection.h"
#include "progression/mods/ModId.h"

#include <string>

namespace BunnyHop {

// Every fitness move of anybody is a small jump, while its object is active.
class FitnessMoveJumpDetector : public Component {
public:
    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<JumpPlayer> jumpPlayer;
    bool enable = true;

protected:
    void OnStart() override {
        cvDetectionManager->captureFitnessMoveDetection.Subscribe(
            *this, [this](const FitnessMoveDetection& move) {
                Log(LogLevel::Line, "Detected Fitness Move " + std::string(NameOf(move.type)));
                if (enable && object().IsActiveInScene())
                    jumpPlayer->TrySmallJump();
            });
    }
};

} // namespace BunnyHop
