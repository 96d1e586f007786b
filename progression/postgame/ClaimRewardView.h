#pragma once

#include "progression/postgame/BreakOpenChest.h"

class Canvas;
class EffectSequence;

namespace RewardSystem {

// The camera's picture with a chest in it. No view of the stack: it lies between the background and the
// others.
class ClaimRewardView : public Component {
public:
    // Set by the template
    Ref<SceneObject> arInput;       // camera, detection and the players' bodies; inactive at first
    Ref<Canvas> videoDisplayCanvas; // of that, on the screen
    Ref<Canvas> videoInputCanvas;   // of that, in the world
    Ref<BreakOpenChest> chest;
    Ref<EffectSequence> chestTransitionFeedback;

    int baseSortingOrder = 0;

    const ReactiveProperty<bool>& isChestOpened() const { return chest->isOpened; }

    void Initialize();
    void StartAnimation();
};

} // namespace RewardSystem
