/*
 * Leads new players from the first screen through the setup video and the privacy view to the home
 * view, and asks two separate questions in dialogs. Each step creates its view from a template,
 * subscribes to the model and opens the view; a tap on its button starts the next step. The
 * account is created in the background, and its failure doesn't stop the introduction. Moving on
 * closes the view on top and opens the next one at the same time.
 */
#include "home/flows/OnboardingFlow.h"

#include "backend/ParseCurrentUser.h"
#include "backend/ParseGraphQLManager.h"
#include "engine/core/World.h"
#include "engine/storage/StoredSettings.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/platform/SettingsUtils.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "home/HomeUISceneManager.h"
#include "home/onboarding/OnboardingView.h"
#include "home/onboarding/PrivacyView.h"
#include "home/onboarding/SetupVideoView.h"

// Nobody waits for the backend: people can play without an account.
Task<void> OnboardingFlow::OpenOnboardingView() {
    const Ref<OnboardingView> view = manager.GetTemplate<OnboardingView>().Instantiate(manager.object());
    view->model = std::make_shared<OnboardingViewModel>();
    view->model->onTapNext.Subscribe(*this, WhileBusy::Drop, [this, view] {
        view->SetLoadingState(true);
        Forget(CreateUser());
        // Stored as soon as the first screen is confirmed, whether or not the account can be
        // created.
        Settings().SetInteger("isOnboarded", 1);
        view->SetLoadingState(false);
        // Closing is started before the next view opens, while this one is still on top. The
        // handler lasts until the setup video is open, and further taps are dropped until then.
        Forget(manager.CloseTopView(Animated::Yes, ActivateViewBelow::Yes));
        return OpenSetupVideoView(true, Animated::Yes);
    });
    co_await manager.OpenView(view);
}

// Standard exceptions end here, in the log and the analytics, so callers can forget the task. An
// answer without a user is logged with an empty text.
Task<void> OnboardingFlow::CreateUser() {
    Logger::Log("Creating anonymous user now.");
    try {
        const std::shared_ptr<ParseCurrentUser> user =
            co_await ParseGraphQLManager::instance().GetCurrentLoginAnonymously();
        Logger::Log("Created anonymous user: " + (user ? TextOf(*user) : ""));
    } catch (const std::exception& error) {
        Analytics::FailedToCreateUser();
        Logger::LogError(std::string("Failed to create user: ") + error.what());
    }
}

Task<void> OnboardingFlow::OpenSetupVideoView(bool isOnboarding, Animated animated) {
    const Ref<SetupVideoView> view = manager.GetTemplate<SetupVideoView>().Instantiate(manager.object());
    view->SetModel(std::make_shared<SetupVideoViewModel>(isOnboarding));
    // The two ways out differ: next goes on to the privacy view, while close only takes this view
    // away.
    view->model()->onTapNext.Subscribe(*this, WhileBusy::Drop, [this] { return ContinueAfterSetupVideo(); });
    view->model()->onTapClose.Subscribe(
        *this, WhileBusy::Drop, [this, view] { return manager.CloseView(view); });
    co_await manager.OpenView(view, animated);
}

Task<void> OnboardingFlow::ContinueAfterSetupVideo() {
    if (ShouldRequestNotificationPermission()) {
        // The wait is set up before the dialog opens, while the setup video is still the top view.
        // Asked for later, topView would be the dialog, and a quick answer could be missed.
        const auto answer = manager.topView()->onViewVisible.Next(); // the dialog is closed again
        co_await OpenNotificationSettingsDialog();
        co_await answer;
    }
    // CloseTopView means whatever is on top when it is called, so it has to start before the
    // privacy view opens. Both animations overlap, and the tap counts as busy until both are done.
    const Task<void> closing = manager.CloseTopView(Animated::Yes, ActivateViewBelow::Yes);
    co_await OpenPrivacyView(Animated::Yes);
    co_await closing;
}

Task<void> OnboardingFlow::OpenPrivacyView(Animated animated) {
    const Ref<PrivacyView> view = manager.GetTemplate<PrivacyView>().Instantiate(manager.object());
    view->model = std::make_shared<PrivacyViewModel>();
    view->model->onTapNext.Subscribe(
        *this, WhileBusy::Drop, [this] { return LeaveOnboardingAndOpenHomeViewIfNeeded(); });
    co_await manager.OpenView(view, animated);
}

Task<void> OnboardingFlow::LeaveOnboardingAndOpenHomeViewIfNeeded() {
    // As before, started first so that it takes the privacy view and not the home view.
    const Task<void> closing = manager.CloseTopView(Animated::Yes, ActivateViewBelow::Yes);
    co_await manager.OpenActivityHomeView(Animated::Yes);
    co_await closing;
    // A link that came during the introduction
    const Ref<DeepLinkManager> links = DeepLinkManager::Instance();
    // Followed only now that the home view is open. There may be no link manager, or one without a
    // link.
    if (links && links->branchMetadata.value())
        manager.HandleDeepLinkNavigationAndUpdateDeepLinkManagerIfNeeded(*links->branchMetadata.value());
}

// ---- Questions ---------------------------------------------------------------------------------------

Task<void> OnboardingFlow::ShowChinaPrivacyPolicyDialogIfNeeded() {
    // Only agreement is stored. Whoever disagrees leaves the application and is asked again the
    // next time this is called.
    if (PlayerPrefsStore::agreedOnChinaPrivacyPolicy.value())
        co_return;
    const auto model = AlertDialogViewModel::ChinaPrivacyPolicyDialogVm();
    const Ref<AlertDialogView> dialog = co_await manager.OpenAlertDialog(model);
    // Both subscriptions belong to the dialog and end with it. The method itself returns once the
    // dialog is open, not when it has been answered.
    model->onTapLeftButton.Subscribe(*dialog, [] {
        Analytics::TrackDisagreeChinaPrivacyPolicy();
        World::Current().application.Quit();
    });
    model->onTapRightButton.Subscribe(*dialog, [dialog] {
        Analytics::TrackTapAgreeOnChinaPrivacyPolicy();
        PlayerPrefsStore::agreedOnChinaPrivacyPolicy.Set(true);
        Forget(dialog->Close());
    });
}

Task<void> OnboardingFlow::OpenNotificationSettingsDialog() {
    const auto model = std::make_shared<AlertDialogViewModel>(
        AlertDialogViewModel::Options {.title = "Turn on notifications in Settings.",
            .leftButtonText = "Not Now",
            .rightButtonText = "Settings"});
    const Ref<AlertDialogView> dialog = co_await manager.OpenAlertDialog(model);
    model->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
    model->onTapRightButton.Subscribe(*dialog, [dialog] {
        // Closing starts before the change to the settings application, so the question doesn't
        // wait there for the player's return.
        Forget(dialog->Close());
        SettingsUtils::OpenSettingsApp();
    });
}
