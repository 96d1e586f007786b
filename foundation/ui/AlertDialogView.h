#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/render/Color.h"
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
    void OnStart() override;

private:
    void BindText(const Ref<Label>& label, const ReactiveProperty<std::string>& text);
    void BindButton(const Ref<Button>& button, const ReactiveProperty<std::optional<std::string>>& text,
        const ReactiveProperty<Color>& color, const ReactiveProperty<Color>& textColor);
    void BindInputField();
    void OrderButtons();

    std::shared_ptr<AlertDialogViewModel> model_;
};
