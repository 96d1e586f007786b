/*
 * Makes the options of a notice and shows an alert as a task that lasts as long as its dialog.
 */
#include "games/pong/Alerts.h"

#include "engine/async/Waits.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/ViewManager.h"
#include "games/pong/PongText.h"

namespace VidirIror {

AlertDialogViewModel::Options NoticeAlert(const std::string& titleKey, const std::string& textKey) {
    return {.title = PongText(titleKey).Text(),
        .content = PongText(textKey).Text(),
        .leftButtonText = TableNameMethods::LocalizedString(GenericButtonKeys::Ok)};
}

Task<void> ShowAlert(Ref<ViewManager> views, AlertDialogViewModel::Options options) {
    const auto model = std::make_shared<AlertDialogViewModel>(options);
    const Ref<AlertDialogView> dialog = co_await views->OpenAlertDialog(model);
    // Without a dialog there is nothing to wait for.
    if (!dialog)
        co_return;
    const auto close = [dialog] { Forget(dialog->Close()); };
    model->onTapLeftButton.Subscribe(*dialog, close);
    model->onTapRightButton.Subscribe(*dialog, close);
    // Waits for the dialog itself to go, not for a button, so other ways of closing it end the
    // task too.
    co_await Until([dialog] { return !dialog; });
}

} // namespace VidirIror
