#include "home/survey/SurveyOption.h"

#include "engine/ui/Elements.h"
#include "home/survey/SelectionQuestion.h"

void SurveyOption::OnCreated() {
    isSelected.Subscribe(*this, [this](bool isShown) { ShowSelection(isShown); });
}

void SurveyOption::ShowSelection(bool isShown) {
    buttonImage->color = isShown ? white.WithAlpha(0.25f) : transparent;
    buttonImage->look.outlineColor = isShown ? Look::lime : white;
    buttonText->color = isShown ? Look::lime : white;
}

void SurveyOption::DidSelectOption() {
    isSelected.Set(!isSelected.value());
    const Ref<SelectionQuestion> question = object().FindInParents<SelectionQuestion>();
    if (!question)
        return;
    if (isSelected.value())
        question->SelectOption(*this);
    else
        question->DeselectOption(*this);
}
