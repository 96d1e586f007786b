/*
 * Puts a question between the stop button and the end of the match, with playing on at the left
 * and OK at the right, and lets its task run on unawaited.
 */
#include "games/pong/PongUIManager.h"

#include "foundation/text/TableNameMethods.h"
#include "games/pong/Alerts.h"

namespace VidirIror {

void PongUIManager::OnTapGameControlViewStopButton() {
    using TableNameMethods::LocalizedString;
    AlertDialogViewModel::Options question = NoticeAlert("vidir_iror_stop_title", "vidir_iror_stop_text");
    question.leftButtonText = LocalizedString(GenericButtonKeys::KeepPlaying);
    question.rightButtonText = LocalizedString(GenericButtonKeys::Ok);
    question.startsLeft = true;
    Forget(AskBeforeStopping(std::make_shared<AlertDialogViewModel>(question)));
}

} // namespace VidirIror
