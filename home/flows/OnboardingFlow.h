#pragma once

#include "engine/async/Task.h"
#include "foundation/ui/ViewManager.h"
#include "home/flows/HomeFlow.h"

// The introduction for new players: what this is about, a video, and what happens to their data.
class OnboardingFlow : public HomeFlow {
public:
    using HomeFlow::HomeFlow;

    Task<void> OpenOnboardingView();
    Task<void> OpenSetupVideoView(bool isOnboarding, Animated animated);
    Task<void> OpenPrivacyView(Animated animated);
    Task<void> LeaveOnboardingAndOpenHomeViewIfNeeded();
    static Task<void> CreateUser();                                     // never fails
    static bool ShouldRequestNotificationPermission() { return false; } // there are none yet

    // Questions for whoever needs to ask them
    Task<void> ShowChinaPrivacyPolicyDialogIfNeeded();
    Task<void> OpenNotificationSettingsDialog();

private:
    Task<void> ContinueAfterSetupVideo();
};
