#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

namespace Game::SlayAttack {

// Left and right are the player's own.
enum class AttackActionType {
    RightHandDown,
    TwoHandSubMoveLeft,
    TwoHandSubMoveRight,
    TwoHandLeftAndRight,
    LeftHandDown,
    LeftPunch,
    RightPunch,
    LeftHandUp,
    RightHandUp,
};

// Sees one kind of movement. What that means is up to the game.
class AttackDetector : public Component {
public:
    Event<AttackActionType> attackActionObserver;
    AttackActionType attackActionType {}; // set by the scene

protected:
    void Notify() const { attackActionObserver.Raise(attackActionType); }
};

// Passes on what any of its detectors sees.
class AttackDetectorsManager : public Component {
public:
    Event<AttackActionType> attackActionObserver;
    std::vector<Ref<AttackDetector>> attackDetectors; // set by the scene

protected:
    void OnCreated() override {
        for (const Ref<AttackDetector>& detector : attackDetectors)
            detector->attackActionObserver.Subscribe(
                *this, [this](AttackActionType type) { attackActionObserver.Raise(type); });
    }
};

} // namespace Game::SlayAttack
