/*
 * Shows the invitation code as soon as the connection has one, and waits for the friend at the
 * same time. Two things run side by side during a presentation: a subscription to the connection
 * config, which feeds ShowCode, and Main, which awaits WaitForFriend and turns its outcome into an
 * action or an alert. The code may come, change or vanish while Main goes on waiting.
 */
#include "games/pong/setup/VidirIrorPlayWithFriendsInviteView.h"

#include "engine/input/Clipboard.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/analytics/PongEvents.h"
#include "foundation/ui/widgets/LoadingIndicator.h"
#include "games/pong/PongText.h"
#include "games/pong/setup/CodeTiles.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

void VidirIrorPlayWithFriendsInviteView::Build() {
    // This group and the form below stand in the same place; ShowCode keeps exactly one of them
    // active, depending on whether there is a code.
    formContentLoading_ = AddGroup(*this, {.name = "Loading"}).object();
    AddLoadingIndicator(*formContentLoading_, {.delay = 0, .place = Center({0, 60})});
    AddLabel(*formContentLoading_,
        {.text = PongText("vidir_iror_connecting"), .size = Look::tileText, .place = Center({0, -110})});

    SceneObject& form = AddGroup(*this, {.name = "Form"}).object();
    formContent_ = form;
    AddLabel(form,
        {.text = PongText("vidir_iror_invite_title"), .size = Look::headingText, .place = Center({0, 280})});
    tiles_ = CodeTiles::AddTo(form, Center({0, 60}));
    copyButton_ = AddButton(form,
        {.label = PongText("vidir_iror_copy"), .icon = "copy", .place = Center({0, -180}), .onClick = [this] {
             CopyCode();
         }});
    copyIndicator_ = AddPill(form,
        {.text = PongText("vidir_iror_copied"),
            .icon = "check",
            .color = Look::ink,
            .background = Look::lime,
            .place = Center({330, -180})})
                         .surface->object();
    AddLabel(form,
        {.text = PongText("vidir_iror_wait_for_friend"),
            .weight = FontWeight::Bold,
            .place = Center({0, -340})});
    AddCornerButtons();
}

void VidirIrorPlayWithFriendsInviteView::OnPresented(const CancellationToken& presentation) {
    Analytics::TrackVidirIrorEnterInviteView();
    copyIndicator_->SetActive(false);
    Forget(playersConfigManager().FixAudioChatPermissionIfNeeded());
    // A config without a code for inviting is mapped to an empty text, which ShowCode takes as
    // still connecting. Changes keeps other edits of the config from counting the same code twice
    // in the analytics.
    Values(connectionManager().connectionConfig)
        .Map([](const PhotonConnectionConfig& config) {
            return config.invitationCodeForInvite ? config.invitationCodeForInvite->invitationCode : "";
        })
        .Changes()
        .Subscribe(presentation, [this](const std::string& code) { ShowCode(code); });
    Forget(Main(presentation));
}

void VidirIrorPlayWithFriendsInviteView::ShowCode(const std::string& code) {
    // Kept for CopyCode, which needs the text and not the tiles.
    gameCode_ = code;
    formContent_->SetActive(!code.empty());
    formContentLoading_->SetActive(code.empty());
    if (code.empty())
        return;
    Analytics::TrackVidirIrorInviteCodeGenerated();
    tiles_->Show(code);
    // Selected only now, since the button belongs to the form that has just become active.
    Select(copyButton_->object());
}

void VidirIrorPlayWithFriendsInviteView::CopyCode() {
    Analytics::TrackVidirIrorCopyInviteCode();
    SetClipboardText(gameCode_);
    // Stays visible until the next presentation hides it again.
    copyIndicator_->SetActive(true);
}

Task<void> VidirIrorPlayWithFriendsInviteView::Main(CancellationToken presentation) {
    const InternalAction outcome = co_await WaitForFriend({Key::Space, Key::E, Key::A}, presentation);
    if (outcome == InternalAction::Next) {
        Analytics::TrackVidirIrorInviteSucceeded();
        actions.Publish(Action::Next);
    } else if (outcome == InternalAction::UpdateRequired) {
        Analytics::TrackVidirIrorInviteUpdateRequired();
        co_await AskToUpdate(presentation);
    } else {
        Analytics::TrackVidirIrorInviteError();
        // The alert is awaited first, so that the player has seen the reason before the view goes
        // back.
        co_await setupManager->ShowErrorAlert(VidirIrorSetupManager::ErrorType::ConnectionError);
        actions.Publish(Action::Back);
    }
}

} // namespace VidirIror
