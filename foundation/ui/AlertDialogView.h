#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"

#include <string>

class AlertDialogViewModel;
class Button;
class Label;
class TextField;

// Shows an AlertDialogViewModel.
class AlertDialogView : public View {
public:
    // Set by the template
    Ref<Label> titleText;
    Ref<Label> contentText;
    Ref<TextField> inputField; // may be missing
    Ref<Button> leftButton;
    Ref<Button> rightButton;

    // The usual one: a white box above the dimmed screen.
    static Template<AlertDialogView> StandardTemplate();

    void SetModel(std::shared_ptr<AlertDialogViewModel> model);
    const std::shared_ptr<AlertDialogViewModel>& model() const; // throws before one was set

    bool IsInputTextValid() const;
    void UpdateInputFieldStyle(bool isValid);
    bool ValidateInputText(); // and shows the answer

    void OnTapLeftButton();
    void OnTapRightButton();

    // Above another view. Opens nothing, and returns none, if that has no manager.
    static Task<Ref<AlertDialogView>> Open(Ref<View> parentView, std::shared_ptr<AlertDialogViewModel> model);
    Task<void> Close();

protected:
    void OnCreated() override;

private:
    void BindTexts();
    void BindButtons();
    void BindInputField();

    std::shared_ptr<AlertDialogViewModel> model_;
};
