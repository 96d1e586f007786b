/*
 * Waits for the saving or sharing of a session's video and then tells the player the outcome in a
 * dialog. Both tasks end in SayWhereItIs, which picks the message by a flag and returns once the
 * dialog is open, not when it is closed.
 */
#include "gameframework/views/history/SaveSessionVideo.h"

#include "engine/async/ResultOrEmpty.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "media/sharing/VideoShareUtils.h"

static Task<void> SayWhereItIs(Ref<View> view, bool wasSaved) {
    // Checked after the callers' long wait; without a view there is nothing to open the dialog on.
    if (!view)
        co_return;
    const auto message =
        wasSaved ? AlertDialogViewModel::VideoDownloadAlert() : AlertDialogViewModel::VideoNotSavedAlert();
    const Ref<AlertDialogView> dialog = co_await AlertDialogView::Open(view, message);
    if (dialog)
        dialog->model()->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
}

Task<void> SaveSessionVideo(
    Ref<View> view, std::string sessionLocalId, std::shared_ptr<ActivityBase> game, bool isPersonalBest) {
    const VideoShareUtils::SaveAnswer answer = co_await ResultOrEmpty(
        VideoShareUtils::SaveSessionVideoWithAnalytics(sessionLocalId, game, isPersonalBest));
    co_await SayWhereItIs(view, answer.saved);
}

Task<void> ShareSessionVideo(
    Ref<View> view, std::string sessionLocalId, std::shared_ptr<ActivityBase> game, bool isPersonalBest) {
    const VideoShareUtils::ShareAnswer answer = co_await ResultOrEmpty(
        VideoShareUtils::ShareSessionVideoWithAnalytics(sessionLocalId, game, isPersonalBest));
    // Done but NotShared gives the message for a saved video, not done the one for a failure.
    if (!answer.done || answer.result == Analytics::ShareResult::NotShared)
        co_await SayWhereItIs(view, answer.done);
}
