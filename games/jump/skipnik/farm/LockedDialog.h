#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace JumpRope {

class StatsManager;

// Stands over the next animal of the gallery, and shows how far it is.
class LockedDialog : public Component {
public:
    bool groupsDigits = false; // "1,234"

    void Initialize(StatsManager& statsManager, int lastRequiredCount, int requiredCount, float height);
    Task<void> Disappear(); // and is destroyed

    bool unlocked() const { return unlocked_; }

private:
    Ref<SceneObject> panel_;
    bool unlocked_ = false;
};

} // namespace JumpRope
