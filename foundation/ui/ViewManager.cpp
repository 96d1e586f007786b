/*
 * Keeps the open views in viewStack and tells them when they come to the front or are covered.
 * OpenView pushes a view before it waits for the fade, and CloseTopView pops one before its exit
 * runs, so callers see the new stack at once. HandleViewExit then finishes the closed view on its
 * own, unless that view is opened again meanwhile. The prompts at the end are dialogs on the same
 * stack, with flags in GameDataStore that limit how often some of them appear.
 */
#include "foundation/ui/ViewManager.h"

#include "engine/async/TaskGroups.h"
#include "engine/core/TypeNameOf.h"
#include "engine/core/World.h"
#include "engine/device/Desktop.h"
#include "engine/device/Device.h"
#include "engine/input/Clipboard.h"
#include "engine/input/Keys.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/interaction/FocusScope.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/performance/DeviceCompatibilityChecker.h"
#include "foundation/platform/SettingsUtils.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/HeroView.h"
#include "foundation/ui/SceneTransitionView.h"

#include <fmt/format.h>

#include <ranges>

using Analytics::DeviceIncompatiblePromptAction;

ViewManager::ViewManager() : alertDialogTemplate(AlertDialogView::StandardTemplate()) {}

Ref<ViewManager> ViewManager::GetTopViewManager() {
    return World::Current().scenes.root().FindInChildren<ViewManager>();
}

const Ref<View>& ViewManager::topView() const {
    if (viewStack.empty())
        throw std::runtime_error("The view stack is empty");
    return viewStack.back();
}

void ViewManager::OnFrame() {
    // The order matters: topView throws on an empty stack, and OnBackPressed comes last because a
    // view may act on the key there.
    if (WentDown(Key::Escape) && !viewStack.empty() && HasKeys(*topView()) && topView()->OnBackPressed())
        Forget(CloseView(topView()));
}

void ViewManager::CopySessionInfo(
    const ActivityBase& activity, const std::string& objectId, const std::string& localId) {
    SetClipboardText(fmt::format("{}, {}, {}", objectId, localId, GameIdMethods::Name(activity.id)));
}

// ---- The stack ---------------------------------------------------------------------------------------

// From the top down to the first view that hides what is below it.
void ViewManager::SetUpperViewsActive(bool isActive) {
    // In a stack of A, B and C where B disables the views underneath, C and B are switched and A
    // stays as it is.
    for (const Ref<View>& view : viewStack | std::views::reverse) {
        view->object().SetActive(isActive);
        if (view->disableViewsUnderneath)
            return;
    }
}

Task<void> ViewManager::OpenView(Ref<View> view, Animated animated) {
    // Undoes an exit that may still be running, so that its end cannot destroy or deactivate the
    // view that is opened here.
    view->Return();
    view->object().SetActive(true);
    if (viewStack.empty()) {
        view->canvas().order += baseSortingOrder;
    } else {
        const Ref<View> previous = topView();
        view->canvas().order = previous->canvas().order + 1;
        // Has to come before the push: the walk starts at the top, and would otherwise switch off
        // the new view itself.
        if (view->disableViewsUnderneath)
            SetUpperViewsActive(false);
        previous->onViewHidden.Publish();
    }
    // Pushed before onViewVisible is published, so subscribers already find the view on top.
    viewStack.push_back(view);
    view->onViewVisible.Publish();
    if (animated == Animated::Yes)
        co_await view->StartEnterTransition();
}

Task<void> ViewManager::HandleViewExit(Ref<View> view, Animated animated) {
    // Taken before the fade. If Return runs while it is awaited, the token ends and this exit does
    // nothing more.
    const CancellationToken leaving = view->BeginLeaving();
    if (animated == Animated::Yes)
        co_await Outcome(view->StartExitTransition());
    // During the fade the view may have been destroyed, or opened again. In both cases it is no
    // longer this exit's to finish.
    if (!view || leaving.HasEnded())
        co_return;
    view->EndLeaving();
    if (view->destroyWhenClosed)
        view->object().Destroy();
    else
        view->object().SetActive(false);
}

Task<void> ViewManager::CloseTopView(Animated animated, ActivateViewBelow activateViewBelow) {
    // A copy, since topView returns a reference into the stack, which pop_back would leave
    // dangling.
    const Ref<View> closed = topView();
    viewStack.pop_back();
    // Not awaited, so the views below are active and told of it while the closed one still fades
    // out above them.
    Forget(HandleViewExit(closed, animated));
    if (activateViewBelow == ActivateViewBelow::Yes)
        SetUpperViewsActive(true);
    if (viewStack.empty())
        allViewsAreClosed.Publish();
    else
        topView()->onViewVisible.Publish();
    co_return;
}

Task<void> ViewManager::CloseView(Ref<View> view, Animated animated, ActivateViewBelow activateViewBelow) {
    // A view that is not in front is logged and left open, without an exception. This also catches
    // a second close of the same view.
    if (viewStack.empty() || topView() != view) {
        const char* reason = viewStack.empty() ? "view stack is empty" : "it is not on top of stack";
        Log(LogLevel::Error, fmt::format("{} cannot be closed because {}", TypeNameOf(*view), reason));
        co_return;
    }
    co_await CloseTopView(animated, activateViewBelow);
    // A hero layer does not stay in front by itself. With A, hero and B on the stack, closing B
    // also closes the hero and leaves A.
    if (!viewStack.empty() && dynamic_cast<HeroView*>(&*topView()))
        co_await CloseTopView(animated, activateViewBelow);
    if (viewStack.empty())
        allViewsAreClosed.Publish();
}

Task<void> ViewManager::CloseAllViews(Animated animated) {
    // Each round passes the current top, which CloseView accepts, so the stack shrinks by one, or
    // by two with a hero layer, until it is empty.
    while (!viewStack.empty())
        co_await CloseView(topView(), animated);
    allViewsAreClosed.Publish();
}

Task<void> ViewManager::PopToRootView(Animated animated) {
    while (viewStack.size() > 1)
        co_await CloseView(topView(), animated);
}

Task<void> ViewManager::CloseViewsAbove(Ref<View> view, Animated animated) {
    // Searching from the end finds the uppermost occurrence. With A, B, A, C, D and the view A,
    // base() points to C, so C and D are closed.
    const auto place = std::find(viewStack.rbegin(), viewStack.rend(), view); // it may be there several times
    if (place == viewStack.rend())
        throw std::runtime_error("The views above one that is not on the stack cannot be closed");
    // Copied before the erase, because the exits still need these references.
    const std::vector<Ref<View>> closed(place.base(), viewStack.end());
    viewStack.erase(place.base(), viewStack.end());
    std::vector<Task<void>> exits;
    for (const Ref<View>& above : closed | std::views::reverse)
        exits.push_back(HandleViewExit(above, animated));
    // The exits are collected first and awaited together, so the fades can overlap instead of
    // adding up.
    co_await All(std::move(exits));
}

// ---- Layers ------------------------------------------------------------------------------------------

Task<Ref<View>> ViewManager::AddHeroLayer() {
    const Ref<View> hero = heroLayerTemplate.Instantiate(object());
    co_await OpenView(hero);
    co_return hero;
}

Task<Ref<SceneTransitionView>> ViewManager::PushGamePlayTransitionView(
    Template<SceneTransitionView> transition, float opacity) {
    // There must be a view on the stack already, since topView throws without one.
    if (dynamic_cast<SceneTransitionView*>(&*topView()))
        co_return {};
    const Ref<SceneTransitionView> view = transition.Instantiate(object());
    // Set before opening, so the first visible frame already has the wanted opacity.
    view->SetOpacity(opacity);
    co_await OpenView(view);
    co_return view;
}

// ---- Questions ---------------------------------------------------------------------------------------

Task<Ref<AlertDialogView>> ViewManager::OpenAlertDialog(std::shared_ptr<AlertDialogViewModel> model) {
    const Ref<AlertDialogView> dialog = alertDialogTemplate.Instantiate(object());
    // The model goes in before the dialog is opened, so its texts are there when the fade begins.
    dialog->SetModel(model);
    co_await OpenView(dialog);
    co_return dialog;
}

bool ViewManager::ShouldShowOfflineWarningPrompt(bool requireOnline) {
    if (ThisDevice().state.value().network != NetworkKind::None)
        return false;
    // A game that needs the network warns at each attempt, others only until the flag is set.
    return requireOnline || !GameDataStore::instance().showedOfflineWarningPrompt;
}

Task<bool> ViewManager::ShowOfflineWarningPromptIfNeeded(bool requireOnline) {
    if (!ShouldShowOfflineWarningPrompt(requireOnline))
        co_return false;
    co_await ShowOfflineWarningPrompt(requireOnline);
    co_return true;
}

// What the buttons do is decided when the dialog is open: a tap into its fade was meant for what was there
// before.
Task<void> ViewManager::ShowOfflineWarningPrompt(bool requireOnline) {
    // Set before the dialog opens, so another request during the fade does not bring a second one.
    // The blocking alert leaves the flag alone and so does not use up the simple warning.
    if (!requireOnline)
        GameDataStore::instance().showedOfflineWarningPrompt = true;
    const Ref<AlertDialogView> dialog =
        co_await OpenAlertDialog(requireOnline ? AlertDialogViewModel::DeviceOfflineAndCannotContinueAlert()
                                               : AlertDialogViewModel::DeviceOfflineAlert());
    dialog->model()->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
}

bool ViewManager::ShouldShowDeviceIncompatiblePrompt(
    DeviceCompatibilityLevel level, bool showedDeviceIncompatibleBlockingPrompt) {
    // Warn goes by the stored flag and Block by the one passed in. Any other level shows nothing.
    if (level == DeviceCompatibilityLevel::Warn)
        return !GameDataStore::instance().showedDeviceIncompatibleWarningPrompt;
    return level == DeviceCompatibilityLevel::Block && !showedDeviceIncompatibleBlockingPrompt;
}

Task<bool> ViewManager::ShowDeviceIncompatiblePromptIfNeeded(GameId gameId) {
    const DeviceCompatibilityChecker checker;
    const DeviceCompatibilityLevel level = checker.overallCompatibilityLevel();
    // A reference, so the change below is written to the store.
    bool& showedBlockingPrompt = GameDataStore::instance().showedDeviceIncompatibleBlockingPrompt;
    if (!ShouldShowDeviceIncompatiblePrompt(level, showedBlockingPrompt))
        co_return false;
    Analytics::TrackShowDeviceIncompatiblePrompt(checker, gameId);
    // Only Block sets this flag, and |= keeps it set when a later call comes with Warn.
    showedBlockingPrompt |= level == DeviceCompatibilityLevel::Block;
    co_await ShowDeviceIncompatiblePrompt(checker, gameId);
    co_return true;
}

Task<void> ViewManager::ShowDeviceIncompatiblePrompt(DeviceCompatibilityChecker checker, GameId gameId) {
    GameDataStore::instance().showedDeviceIncompatibleWarningPrompt = true;
    const auto model = AlertDialogViewModel::DeviceIncompatibleAlert(checker.overallCompatibilityLevel());
    // Without a model for this level there is nothing to ask, and no dialog is opened.
    if (!model)
        co_return;
    const std::string deviceList = Utils::build().deviceListURL;
    // With no list to open, the right button loses its text, and this happens before the dialog
    // gets the model.
    if (deviceList.empty())
        model->rightButtonText.Set(std::nullopt);

    const Ref<AlertDialogView> dialog = co_await OpenAlertDialog(model);
    // The handlers copy what they use, because this coroutine has finished by the time a button is
    // tapped.
    model->onTapLeftButton.Subscribe(*dialog, [=] {
        Analytics::TrackDeviceIncompatiblePromptAction(checker, gameId, DeviceIncompatiblePromptAction::Ok);
        Forget(dialog->Close());
    });
    // The dialog stays open here, so the player can still answer with the left button after
    // looking at the list.
    model->onTapRightButton.Subscribe(*dialog, [=] {
        Analytics::TrackDeviceIncompatiblePromptAction(
            checker, gameId, DeviceIncompatiblePromptAction::Details);
        World::Current().services.Get<Desktop>().OpenAddress(deviceList);
    });
}

Task<void> ViewManager::OpenCameraPermissionsAlert() {
    const Ref<AlertDialogView> dialog =
        co_await OpenAlertDialog(AlertDialogViewModel::GrantCameraPermissionAlert());
    dialog->model()->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
    // The dialog is closed first, so it does not wait in front when the player returns from the
    // settings.
    dialog->model()->onTapRightButton.Subscribe(*dialog, [dialog] {
        Forget(dialog->Close());
        SettingsUtils::OpenSettingsApp();
    });
}
