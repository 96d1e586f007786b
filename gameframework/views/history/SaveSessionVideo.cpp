#include "gameframework/views/history/SaveSessionVideo.h"

#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "media/sharing/VideoShareUtils.h"

static Task<bool> WasSaved(Task<VideoShareUtils::SaveAnswer> saving) {
    if (co_await Outcome(saving) == TaskStatus::Succeeded)
        co_return saving.result().saved;
    co_return false;
}

Task<void> SaveSessionVideo(
    Ref<View> view, std::string sessionLocalId, std::shared_ptr<ActivityBase> game, bool isPersonalBest) {
    const bool wasSaved = co_await WasSaved(
        VideoShareUtils::SaveSessionVideoWithAnalytics(sessionLocalId, game, isPersonalBest));
    if (!view)
        co_return;
    const Ref<AlertDialogView> dialog = co_await AlertDialogView::Open(view,
        wasSaved ? AlertDialogViewModel::VideoDownloadAlert() : AlertDialogViewModel::VideoNotSavedAlert());
    if (dialog)
        dialog->model()->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
}
