#pragma once

#include "engine/async/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

#include <memory>

class ActivityBase;
class Label;

// Shows the rule of a game that has moving pictures of it, and counts down to its start.
class AnimatedSetupInstruction : public Component {
public:
    std::shared_ptr<ActivityBase> game; // set before it starts
    float animationDuration = 5;        // seconds until it goes

    // Set by the template
    Ref<SceneObject> animationContainer;
    Ref<Label> titleLabel;
    Ref<Label> instructionLabel;
    Ref<Label> countdownLabel;

    static Template<AnimatedSetupInstruction> StandardTemplate(); // for a canvas of 1280 x 720

protected:
    void OnStart() override;

private:
    Task<void> CountDown();
    void ShowCountdown() const;
};
