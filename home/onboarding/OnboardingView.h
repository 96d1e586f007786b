/*
 * Declares the first onboarding page and its model, which carries a press of the button to whoever
 * subscribed.
 */
#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "foundation/ui/ViewModel.h"

class Button;
class TweenAnimation;

class OnboardingViewModel : public ViewModel {
public:
    AsyncMessageBroker<> onTapNext;
};

// The first thing that a new player sees.
class OnboardingView : public View {
public:
    // Set by the template
    Ref<Button> nextButton;
    Ref<TweenAnimation> loadingIndicator;

    // Has to be set before the button can be pressed, since NextPressed uses it without a test.
    std::shared_ptr<OnboardingViewModel> model;

    static Template<OnboardingView> StandardTemplate();

    void NextPressed() { model->onTapNext.Publish(); }
    void SetLoadingState(bool isLoading);

    bool OnBackPressed() override { return false; }
};
