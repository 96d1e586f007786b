/*
 * Takes a friend's code, checks it and joins the room behind it. The text of inputField_ is the
 * one source of truth: keyboard and keypad both edit it, and RevalidateForm derives the tiles and
 * the state of the submit button from it. SubmitFormAsync locks the form, lets JoinAsync store the
 * code in the connection config and wait for the friend, then unlocks the form and acts on the
 * outcome. A refused code or a failed connection leaves the player on the form for another try.
 */
#include "games/pong/setup/VidirIrorPlayWithFriendsJoinView.h"

#include "engine/audio/AudioSource.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "foundation/analytics/PongEvents.h"
#include "foundation/ui/widgets/TitleLoadingButton.h"
#include "games/pong/PongText.h"
#include "games/pong/setup/CodeTiles.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

using Code = PhotonConnectionInvitationCode;

void VidirIrorPlayWithFriendsJoinView::Build() {
    AddLabel(*this,
        {.text = PongText("vidir_iror_join_title"), .size = Look::headingText, .place = Center({0, 420})});

    // The field takes the typing, and the tiles on it show its text.
    inputField_ = AddTextField(*this,
        {.place = Center({0, 210}, CodeTiles::size + 2 * Look::gap),
            .onChange = [this](const std::string&) { OnCodeChanged(); }});
    // Hides the field's own text, as the tiles draw the same characters. The opacity sits on the
    // label's parent, so whatever else lies under it is hidden too.
    inputField_->label->object().parent()->Add<GroupOpacity>().alpha = 0;
    ShapeImage& surface = *inputField_->object().Find<ShapeImage>();
    surface.color = Look::ink;
    surface.look.cornerRadius = Look::dialogRadius;
    tiles_ = CodeTiles::AddTo(*inputField_, Center());

    const Place belowTheCode = Center({0, 10});
    errorMessage_ = AddPill(*this,
        {.text = PongText("vidir_iror_join_invalid_code"), .background = Look::red, .place = belowTheCode})
                        .surface->object();
    // Shares its place with the error message. SubmitFormAsync hides the error before it shows
    // this one, so they don't overlap.
    waitingMessage_ = AddLabel(*this,
        {.text = PongText("vidir_iror_wait_for_friend"), .weight = FontWeight::Bold, .place = belowTheCode})
                          .object();
    AddKeypad();
    submitButton_ = AddTitleLoadingButton(
        *this, {.label = PongText("vidir_iror_join"), .minWidth = 360, .place = Center({0, -424})});
    AddCornerButtons();
}

void VidirIrorPlayWithFriendsJoinView::AddKeypad() {
    constexpr int columns = 11;
    constexpr glm::vec2 keySize(104, 84), spacing(16);
    // The size covers 11 columns and 3 rows without the gap after the last ones: (104 + 16) * 11 -
    // 16 = 1304 wide and (84 + 16) * 3 - 16 = 284 high. A longer alphabet may need another row
    // here.
    GridLayout& grid = AddGrid(*this,
        {.cellSize = keySize,
            .spacing = spacing,
            .columns = columns,
            .place = Center({0, -192}, (keySize + spacing) * glm::vec2(columns, 3) - spacing),
            .name = "Keypad"});
    keypad_ = grid.object().Add<GroupOpacity>();
    const auto addKey = [&](const std::string& name, std::function<void()> onClick) -> Button& {
        return AddTile(
            grid, {.color = Look::line, .cornerRadius = 24, .name = name, .onClick = std::move(onClick)});
    };
    for (const char character : Code::alphabet) {
        const std::string letter(1, character);
        Button& key = addKey(letter, [this, letter] { inputField_->SetText(inputField_->text() + letter); });
        AddLabel(key, {.text = letter, .size = Look::buttonText, .place = Stretched()});
    }
    // With an empty text, size() - 1 wraps round to the largest value, and substr(0, ...) of an
    // empty text is still empty, so the key then does nothing.
    Button& erase = addKey("Erase",
        [this] { inputField_->SetText(inputField_->text().substr(0, inputField_->text().size() - 1)); });
    AddSign(erase, {.sign = "back"});
}

// After a replay the code is known, and the room is entered without a tap.
void VidirIrorPlayWithFriendsJoinView::OnPresented(const CancellationToken& presentation) {
    Analytics::TrackVidirIrorEnterJoinView();
    Forget(playersConfigManager().FixAudioChatPermissionIfNeeded());
    const std::optional<Code> code = connectionManager().connectionConfig.value().invitationCodeForJoin;
    // Has to come before OnCodeChanged: it enables the submit button whatever the text is, and
    // only RevalidateForm disables it again for an incomplete code.
    SetSubmittingForm(false);
    if (code)
        inputField_->SetText(code->invitationCode);
    OnCodeChanged();

    const auto submit = [this, presentation] { Forget(SubmitFormAsync(presentation)); };
    submitButton_->button->clicked.Subscribe(presentation, submit);
    inputField_->submitted.Subscribe(presentation, [this, submit](const std::string& text) {
        if (text.empty())
            inputField_->Focus();
        else
            submit();
    });
    // Only the first presentation of this view submits a known code by itself. Later ones fill it
    // in but wait for the player, so a code that failed is not sent again unasked.
    if (code && isInitialOnEnable_)
        submit();
    else
        inputField_->Focus();
    isInitialOnEnable_ = false;
}

void VidirIrorPlayWithFriendsJoinView::OnCodeChanged() {
    SetInputErrorVisibility(false);
    RevalidateForm();
}

bool VidirIrorPlayWithFriendsJoinView::RevalidateForm() {
    const std::string text = Code::FormatPartialInvitationCode(inputField_->text());
    // Written back only if the formatting changed something, so a text that is already in form is
    // not set again.
    if (text != inputField_->text())
        inputField_->SetText(text);
    tiles_->Show(text);
    const bool isValid = Code::Decode(text).has_value();
    // Decides by decoding, not by length: a code of sufficient length may still fail to decode.
    submitButton_->SetDisabled(!isValid);
    return isValid;
}

void VidirIrorPlayWithFriendsJoinView::SetInputErrorVisibility(bool isVisible) {
    tiles_->SetIsWrong(isVisible);
    errorMessage_->SetActive(isVisible);
}

void VidirIrorPlayWithFriendsJoinView::RefuseCode() {
    SetInputErrorVisibility(true);
    PlaySound(Sound("error"));
    inputField_->Focus();
}

void VidirIrorPlayWithFriendsJoinView::SetSubmittingForm(bool isSubmitting) {
    submitButton_->SetLoading(isSubmitting);
    submitButton_->SetDisabled(isSubmitting);
    // The field and the keypad are locked together, so that the code can't change while JoinAsync
    // waits on it.
    inputField_->isInteractable = keypad_->isInteractable = !isSubmitting;
    waitingMessage_->SetActive(isSubmitting);
    if (isSubmitting)
        inputField_->EndEditing();
}

Task<void> VidirIrorPlayWithFriendsJoinView::SubmitFormAsync(CancellationToken presentation) {
    Analytics::TrackVidirIrorJoinStart();
    SetInputErrorVisibility(false);
    // The button is disabled for a bad code, but the field can also submit, so the check is
    // repeated here.
    if (!RevalidateForm()) {
        // A text long enough to be a code but not decodable is refused with sound and message; a
        // shorter one is merely unfinished, and the field gets the focus back.
        if (inputField_->text().size() >= Code::minNumberOfCharactersToEncode) // of no region that we know
            RefuseCode();
        else
            inputField_->Focus();
        co_return;
    }
    SetSubmittingForm(true);
    const InternalAction outcome = co_await JoinAsync(presentation);
    SetSubmittingForm(false);
    // Unlocking has enabled the button regardless of the text, so its state is derived again.
    RevalidateForm();

    switch (outcome) {
    case InternalAction::Next:
        Analytics::TrackVidirIrorJoinSucceeded();
        actions.Publish(Action::Next);
        break;
    case InternalAction::InvalidCode:
        Analytics::TrackVidirIrorJoinInvalidCode();
        RefuseCode();
        break;
    case InternalAction::UpdateRequired:
        Analytics::TrackVidirIrorJoinUpdateRequired();
        co_await AskToUpdate(presentation);
        break;
    case InternalAction::ConnectionError:
        Analytics::TrackVidirIrorJoinError();
        co_await setupManager->ShowErrorAlert(VidirIrorSetupManager::ErrorType::ConnectionError);
        inputField_->Focus();
    }
}

Task<VidirIrorPlayWithFriendsJoinView::InternalAction> VidirIrorPlayWithFriendsJoinView::JoinAsync(
    CancellationToken presentation) {
    // Changes a copy and sets it as a whole, which keeps the other fields of the config. Decode
    // has a value here, as SubmitFormAsync has just validated the same text.
    PhotonConnectionConfig config = connectionManager().connectionConfig.value();
    config.invitationCodeForJoin = Code::Decode(inputField_->text());
    connectionManager().connectionConfig.Set(config);
    const InternalAction outcome = co_await WaitForFriend({Key::Space, Key::I, Key::E, Key::A}, presentation);

    // A connection that ends without an error was to a service that has no such region: the code is mistyped.
    const bool isRegionUnknown = connectionManager().state().value() == PhotonConnectionState::Shutdown
        && connectionManager().shutdownReason() == PhotonShutdownReason::NoError;
    // Only a connection error is reinterpreted; a success or a required update passes through
    // unchanged.
    co_return outcome == InternalAction::ConnectionError&& isRegionUnknown ? InternalAction::InvalidCode
                                                                           : outcome;
}

} // namespace VidirIror
