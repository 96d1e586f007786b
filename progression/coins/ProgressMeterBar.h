#pragma once

#include "engine/scene/Template.h"
#include "foundation/common/AsyncMessageBroker.h"

class Label;
class UIRectangle;

// A small bar with the player's coins. Its object has a button.
class ProgressMeterBar : public Component {
public:
    float maxAmount = 0;
    float currentAmount = 0;
    AsyncMessageBroker<> didTap;

    // Set by the template; both may be missing
    Ref<UIRectangle> progressBarTransform;
    Ref<Label> barTextLabel;

    static Template<ProgressMeterBar> StandardTemplate(); // at the top of a screen, in the middle

protected:
    void OnStart() override;
    void OnFrame() override;
};
