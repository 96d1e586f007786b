// What the home scene has beside its games: settings for players, and a way in for the developers.

#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/configuration/Utils.h"
#include "foundation/text/TableNameMethods.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "home/HomeUISceneManager.h"

// The handlers are subscribed after the dialog has opened, because their subscriptions are tied to
// it.
Task<void> HomeUISceneManager::OpenSettingsView() {
    using TableNameMethods::GetTableString;
    const auto model = std::make_shared<AlertDialogViewModel>(
        AlertDialogViewModel::Options {.title = GetTableString("button_settings"),
            .content = GetTableString("settings_language_note"),
            .leftButtonText = GetTableString("button_ok"),
            .rightButtonText = GetTableString("settings_watch_setup_video")});
    const Ref<AlertDialogView> dialog = co_await OpenAlertDialog(model);
    Analytics::VisitSettings();
    model->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
    // Neither task is awaited, so the video begins to open without waiting until the dialog has
    // closed.
    model->onTapRightButton.Subscribe(*dialog, [this, dialog] {
        Analytics::DidTapWatchSetupVideo();
        Forget(dialog->Close());
        Forget(OpenSetupVideoView(false, Animated::Yes));
    });
}

// Counts at the moment when the first of exactly two touches ends. The phase of the second one
// doesn't matter, so the fingers needn't be lifted together.
static bool WasTappedWithTwoFingers() {
    const std::vector<Touch>& touches = ScreenTouches();
    return touches.size() == 2 && touches.front().phase == TouchPhase::Ended;
}

void HomeUISceneManager::OnFrame() {
    ViewManager::OnFrame();
    // In a production build nothing below is reached, so players can't get there with the key or
    // the two fingers.
    if (Utils::isProduction() || !(WentDown(Key::D) || WasTappedWithTwoFingers()))
        return;
    if (openedDevScene)
        CloseDevScene();
    else
        OpenDevScene();
}

void HomeUISceneManager::OpenDevScene() {
    openedDevScene = true;
    Log(LogLevel::Line, "This build has no ParseDevScene.");
}
