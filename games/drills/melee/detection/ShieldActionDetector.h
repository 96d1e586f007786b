#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"

class PoseNodeRelationship;

namespace Game::SlayAttack {

enum class ShieldState { Down, DownPending, Up, UpPending };

// The shield goes up when the player has held a pose for a moment, and down when that was given up for as
// long.
class ShieldActionDetector : public Component {
public:
    Event<ShieldState> shieldActionObserver; // Up and Down, by turns

    // Set by the scene
    std::vector<Ref<PoseNodeRelationship>> constraints; // all of them
    std::int64_t detectionTriggerThreshold = 500;       // milliseconds

protected:
    void OnFrame() override;

private:
    ShieldState state_ = ShieldState::Down;
    std::int64_t pendingStartTime_ = 0; // in Unix milliseconds
};

} // namespace Game::SlayAttack
