#include "gameframework/views/history/SaveSessionVideo.h"

#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "media/sharing/VideoShareUtils.h"

static Task<bool> WasSaved(Task<VideoShareUtils::SaveAnswer> saving) {
    if (co_await Outcome(saving) == TaskStatus::Succeeded)
        co_return saving.result().saved;
    co_return false;
}

static Task<void> SayWhereItIs(Ref<View> view, bool wasSaved) {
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
    const bool wasSaved = co_await WasSaved(
        VideoShareUtils::SaveSessionVideoWithAnalytics(sessionLocalId, game, isPersonalBest));
    co_await SayWhereItIs(view, wasSaved);
}

Task<void> ShareSessionVideo(
    Ref<View> view, std::string sessionLocalId, std::shared_ptr<ActivityBase> game, bool isPersonalBest) {
    const auto sharing =
        VideoShareUtils::ShareSessionVideoWithAnalytics(sessionLocalId, game, isPersonalBest);
    const TaskStatus status = co_await Outcome(sharing);
    const bool wasSaved = status == TaskStatus::Succeeded && sharing.result().done;
    if (!wasSaved || sharing.result().result == Analytics::ShareResult::NotShared)
        co_await SayWhereItIs(view, wasSaved);
}
