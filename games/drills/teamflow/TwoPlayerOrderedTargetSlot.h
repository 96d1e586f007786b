#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "games/drills/targets/TargetDisappearReason.h"

namespace TeamFlow {

// A fixed place that holds one target at a time, and knows when that has been there for too long.
class TwoPlayerOrderedTargetSlot : public Component {
public:
    enum class State { Empty, Occupied, Cooldown, EndGame };

    glm::vec3 usualPlace {0}; // for players at the usual distance; kept by the board

    Event<Ref<TwoPlayerOrderedTargetSlot>> slotAvailable; // whenever it becomes empty
    Event<Ref<TwoPlayerOrderedTargetSlot>> timeExpired;   // the target is still there

    State state() const { return state_; }
    const Ref<SceneObject>& target() const { return target_; }
    int currentId() const; // the number of its target, or 0

    void SetTarget(SceneObject& target, float targetExpiryTime);
    void RemoveTarget(TargetDisappearReason reason, float cooldownDuration);
    void EndGame(); // the target stays, for good

    // The numbers of all that hold a target.
    static std::vector<int> GetTargetIdList(const std::vector<Ref<TwoPlayerOrderedTargetSlot>>& slots);

private:
    void MakeSlotAvailable();

    State state_ = State::Empty;
    Ref<SceneObject> target_;
};

// On a target: where it stands.
class TwoPlayerOrderedTargetSlotRef : public Component {
public:
    Ref<TwoPlayerOrderedTargetSlot> slotRef;
};

} // namespace TeamFlow
