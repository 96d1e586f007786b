/*
 * Shows an option as chosen or not when isSelected changes, and passes the player's toggles on to
 * the SelectionQuestion above it.
 */
#include "home/survey/SurveyOption.h"

#include "engine/ui/Elements.h"
#include "home/survey/SelectionQuestion.h"

void SurveyOption::OnCreated() {
    isSelected.Subscribe(*this, [this](bool isShown) { ShowSelection(isShown); });
}

void SurveyOption::ShowSelection(bool isShown) {
    const Color accent = isShown ? Color::Bytes(216, 255, 0) : white;
    if (buttonImage) {
        buttonImage->color = isShown ? white.WithAlpha(0.25f) : transparent;
        buttonImage->look.outlineColor = accent;
    }
    if (buttonText)
        buttonText->color = accent;
}

void SurveyOption::DidSelectOption() {
    // The state flips before the question hears of it; without a question above, the option still
    // toggles.
    isSelected.Set(!isSelected.value());
    const Ref<SelectionQuestion> question = object().FindInParents<SelectionQuestion>();
    if (!question)
        return;
    if (isSelected.value())
        question->SelectOption(*this);
    else
        question->DeselectOption(*this);
}
