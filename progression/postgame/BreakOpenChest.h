#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/SceneObject.h"

namespace RewardSystem {

// Opens, once, when a player touches the trigger on its object.
class BreakOpenChest : public Component {
public:
    // Set by the template: what lies below this can open it, not what the game has left in the world. Without
    // it, everything can.
    Ref<SceneObject> players;

    ReactiveProperty<bool> isOpened;
    bool isInteractable = false;

    void Open();

protected:
    void OnCreated() override;
    void OnFrame() override;
};

} // namespace RewardSystem
