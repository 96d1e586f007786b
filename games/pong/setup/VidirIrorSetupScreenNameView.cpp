/*
 * Lets the player type or draw a screen name, and publishes Next once it has been saved or Back
 * when the player gives up. Each change of the text goes through RevalidateForm, which tidies it
 * and switches the save button. Submitting locks the form, writes the name to the local player's
 * config and sends it off; a failure unlocks the form for another try. The config as it was on
 * opening is kept, so that going back can undo a name that was never accepted.
 */
#include "games/pong/setup/VidirIrorSetupScreenNameView.h"

#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/analytics/PongEvents.h"
#include "foundation/configuration/Utils.h"
#include "foundation/ui/widgets/TitleLoadingButton.h"
#include "games/pong/PongText.h"
#include "games/pong/network/RandomNameGenerator.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

void VidirIrorSetupScreenNameView::Build() {
    LineLayout& form = AddColumn(*this,
        {.background = white,
            .cornerRadius = Look::dialogRadius,
            .padding = {Look::dialogInside, Look::dialogInside, Look::dialogInside, Look::dialogInside},
            .place = Center(),
            .name = "Form"});
    AddLabel(
        form, {.text = PongText("vidir_iror_name_title"), .size = Look::headingText, .color = Look::ink});
    inputField_ = AddTextField(form,
        {.placeholder = PongText("vidir_iror_name_placeholder"),
            .place = Center({}, {976, 110}),
            .onChange = [this](const std::string&) {
                // The message belongs to the name that was refused, so it goes as soon as the text
                // changes.
                SetInputErrorVisibility(false);
                RevalidateForm();
            }});
    errorEdge_ = AddPanel(*inputField_,
        {.color = transparent,
            .cornerRadius = Look::fieldRadius,
            .place = Stretched(8),
            .name = "ErrorEdge"});
    errorEdge_->look.outline = 8;
    errorEdge_->look.outlineColor = Look::red;
    // The edge lies over the field and would otherwise catch the taps meant for it.
    errorEdge_->takesInput = false;
    errorMessageField_ = AddLabel(
        form, {.text = PongText("vidir_iror_name_taken"), .weight = FontWeight::Bold, .color = Look::red});

    // A remote has no letters.
    LineLayout& buttons = AddRow(form, {.spacing = Look::buttonGap});
    AddButton(
        buttons, {.label = PongText("vidir_iror_name_suggest"), .kind = ButtonKind::Quiet, .onClick = [this] {
                      // While a save is running the text has to stay the one that was sent.
                      if (inputField_->isInteractable)
                          inputField_->SetText(RandomNameGenerator::Generate());
                  }});
    submitButton_ = AddTitleLoadingButton(buttons, {.label = Localized("button_save")});
    AddBackButton();
}

void VidirIrorSetupScreenNameView::OnPresented(const CancellationToken& presentation) {
    Analytics::TrackVidirIrorEnterProfileView();
    localPlayerConfigOnEnable_ = playersConfigManager().localPlayerConfig();
    SetSubmittingForm(false);
    inputField_->SetText(localPlayerConfigOnEnable_.screenName);
    SetInputErrorVisibility(false);
    // Has to follow SetSubmittingForm(false), which enables the button whatever the text is; an
    // empty or unfit name disables it again here.
    RevalidateForm();
    inputField_->Focus();

    const auto submit = [this, presentation] { Forget(SubmitFormAsync(presentation)); };
    // Both subscriptions are tied to this presentation, so showing the view again does not make
    // one tap submit twice.
    submitButton_->button->clicked.Subscribe(presentation, submit);
    inputField_->submitted.Subscribe(presentation, [submit](const std::string&) { submit(); });
}

void VidirIrorSetupScreenNameView::OnBack() {
    // A failed save leaves the typed name in the config, so the whole config is put back and
    // stored again.
    playersConfigManager().UpdateLocalPlayerConfig(
        [this](VidirIrorPlayerConfig& player) { player = localPlayerConfigOnEnable_; });
    Forget(playersConfigManager().SaveInBackground());
    actions.Publish(Action::Back);
}

bool VidirIrorSetupScreenNameView::RevalidateForm() {
    const std::string name = VidirIrorPlayersConfigManager::ValidatePartialScreenName(inputField_->text());
    // Set only if tidying changed something. Should this raise onChange, the second pass finds
    // equal texts and stops there.
    if (name != inputField_->text())
        inputField_->SetText(name);
    const bool isValid = VidirIrorPlayersConfigManager::IsScreenNameValid(name);
    submitButton_->SetDisabled(!isValid);
    return isValid;
}

void VidirIrorSetupScreenNameView::SetInputErrorVisibility(bool isVisible) {
    inputField_->label->color = isVisible ? Look::red : Look::ink;
    errorEdge_->object().SetActive(isVisible);
    errorMessageField_->object().SetActive(isVisible);
}

void VidirIrorSetupScreenNameView::SetSubmittingForm(bool isSubmitting) {
    submitButton_->SetLoading(isSubmitting);
    submitButton_->SetDisabled(isSubmitting);
    inputField_->isInteractable = !isSubmitting;
}

Task<void> VidirIrorSetupScreenNameView::SubmitFormAsync(CancellationToken) {
    Analytics::TrackVidirIrorSaveProfile();
    // The keyboard's submit doesn't go through the button, so a disabled button alone would not
    // hold back an unfit name.
    if (!RevalidateForm()) {
        inputField_->Focus(); // Return has ended the typing
        co_return;
    }
    SetSubmittingForm(true);
    std::optional<std::string> failure;
    try {
        co_await Save(inputField_->text());
    } catch (const std::exception& error) {
        failure = error.what();
        Logger::Log("Cannot save user: " + *failure);
    }
    // Reached after success and failure alike, because the catch above only notes the error.
    SetSubmittingForm(false);

    // The kind of failure is read from its text: "Simulated error: duplicate" marks the name as
    // taken, while "Simulated error: error" leads to the alert.
    if (!failure) {
        Analytics::TrackVidirIrorSaveProfileSucceeded();
        actions.Publish(Action::Next);
    } else if (failure->find("duplicate") != std::string::npos) {
        Analytics::TrackVidirIrorSaveProfileDuplicatedName();
        SetInputErrorVisibility(true);
        inputField_->Focus();
    } else {
        Analytics::TrackVidirIrorSaveProfileError(*failure);
        // Only the alert is shown and the set-up's state is left alone, so the form stays open for
        // another try.
        Forget(setupManager->ShowErrorAlert(VidirIrorSetupManager::ErrorType::ConnectionError));
    }
}

// Makers can try both failures without a backend.
Task<void> VidirIrorSetupScreenNameView::Save(std::string name) {
    // Comes before the sending, which is not given the name and works from the local config.
    playersConfigManager().UpdateLocalPlayerConfig(
        [&](VidirIrorPlayerConfig& player) { player.screenName = name; });
    if (!Utils::isProduction() && (name == "duplicated" || name == "error")) {
        co_await Delay(0.5f);
        throw std::runtime_error(name == "error" ? "Simulated error: error" : "Simulated error: duplicate");
    }
    co_await playersConfigManager().CopyLocalPlayerConfigToCurrentUser(true);
}

} // namespace VidirIror
