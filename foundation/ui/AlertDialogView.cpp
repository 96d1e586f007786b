/*
 * Builds an alert dialog and ties it to its model: texts, colours and the input field follow the
 * model's reactive values, and presses go back to it as messages. StandardTemplate makes the
 * parts, SetModel subscribes them, and OnStart puts the focus into a field that is shown. The
 * right button checks the input before it reports, the left one does not. A press closes nothing
 * here; that is done by Close through the view manager. Until SetModel has run, model() throws.
 */
#include "foundation/ui/AlertDialogView.h"

#include "foundation/platform/OpenLink.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewManager.h"
#include "foundation/ui/ViewTemplate.h"

#include <regex>

using Text = AlertDialogViewModel::Text;

Template<AlertDialogView> AlertDialogView::StandardTemplate() {
    return ViewTemplate<AlertDialogView>({.name = "AlertDialog"}, [](AlertDialogView& view) {
        constexpr float buttonWidth = 400;
        LineLayout& box = AddDialog(view, {.spacing = 36});
        view.titleText =
            AddLabel(box, {.text = "", .size = Look::headingText, .color = Look::ink, .name = "Title"});
        view.contentText =
            AddLabel(box, {.text = "", .weight = FontWeight::Bold, .color = Look::ink, .name = "Content"});
        view.contentText->style.lineHeight = 1.3f;
        view.contentText->object().Add<OpenLink>();
        view.inputField = AddTextField(box, {.name = "Input"});

        LineLayout& buttons = AddRow(box, {.spacing = Look::buttonGap, .padding = {.top = 32}});
        view.leftButton =
            AddButton(buttons, {.label = "", .minWidth = buttonWidth, .name = "Left", .onClick = [&view] {
                                    view.OnTapLeftButton();
                                }});
        view.rightButton =
            AddButton(buttons, {.label = "", .minWidth = buttonWidth, .name = "Right", .onClick = [&view] {
                                    // Input that does not fit ends the press here: the model hears
                                    // nothing and the field takes the warning colour.
                                    if (view.ValidateInputText())
                                        view.OnTapRightButton();
                                }});
        view.object().Add<KeyboardController>();
    });
}

// ---- The model ---------------------------------------------------------------------------------------

const std::shared_ptr<AlertDialogViewModel>& AlertDialogView::model() const {
    if (!model_)
        throw std::logic_error("The dialog has no model yet");
    return model_;
}

void AlertDialogView::SetModel(std::shared_ptr<AlertDialogViewModel> model) {
    // Stored before anything is bound, because BindInputField and OrderButtons read the member.
    model_ = std::move(model);
    BindText(titleText, model_->title);
    BindText(contentText, model_->content);
    BindButton(leftButton, model_->leftButtonText, model_->leftButtonColor, model_->leftButtonTextColor);
    BindButton(rightButton, model_->rightButtonText, model_->rightButtonColor, model_->rightButtonTextColor);
    if (inputField)
        BindInputField();
    OrderButtons();
}

// Without a text, that of the template stays.
void AlertDialogView::BindText(const Ref<Label>& label, const ReactiveProperty<std::string>& text) {
    // The label is captured by value, since the subscription outlives the reference passed in.
    text.Subscribe(*this, [label](const std::string& value) {
        if (!value.empty())
            label->SetText(value);
        // Asks for the label's own text, not the new value. An empty value after a full one leaves
        // the earlier text standing, and only a label that has no text at all is hidden.
        label->object().SetActive(!label->text().empty());
    });
}

void AlertDialogView::BindButton(const Ref<Button>& button, const ReactiveProperty<Text>& text,
    const ReactiveProperty<Color>& color, const ReactiveProperty<Color>& textColor) {
    // A missing text hides the button, whereas an empty one leaves it visible without words.
    text.Subscribe(*this, [button](const Text& value) {
        button->label->SetText(value.value_or(""));
        button->object().SetActive(value.has_value());
    });
    color.Subscribe(*this, [surface = button->object().Find<ShapeImage>()](const Color& value) {
        surface->color = value;
        // Set on every change, so a button that turns from white to another colour loses its
        // outline again.
        surface->look.outline = value == white ? Look::casing : 0; // the box is white, too
        surface->look.outlineColor = Look::line;
    });
    textColor.Subscribe(*this, [button](const Color& value) { button->label->color = value; });
}

void AlertDialogView::BindInputField() {
    inputField->contentKind = ContentKind::EmailAddress;
    // This subscription and the next both decide whether the field is seen, so the one that ran
    // last counts.
    model_->inputFieldPlaceholderText.Subscribe(*this, [this](const Text& value) {
        inputField->placeholder->SetText(value.value_or(""));
        inputField->object().SetActive(value.has_value());
    });
    model_->inputFieldText.Subscribe(*this, [this](const Text& value) {
        inputField->SetText(value.value_or(""));
        inputField->object().SetActive(value.has_value());
    });
    // Typing takes the warning away at once. The text is checked again only at the next press of
    // the right button.
    inputField->changed.Subscribe(*this, [this](const std::string&) { UpdateInputFieldStyle(true); });
}

// The main button has the focus, unless there is something to type first.
void AlertDialogView::OrderButtons() {
    const Ref<KeyboardController> controller = object().Find<KeyboardController>();
    if (!controller)
        return;
    // Order 0 is the main button. If the dialog starts left, left is 0 and right 1, otherwise left
    // is -1 and right 0.
    const int left = model_->startsLeft ? 0 : -1;
    controller->buttons = {{leftButton, left}, {rightButton, left + 1}};
    if (!inputField)
        return;
    // One below the left button, so -1 or -2: the field comes before both buttons.
    controller->RegisterButton({inputField, left - 1});
    // Submitting the text moves the selection to the main button and does not check the input.
    inputField->submitted.Subscribe(
        *this, [controller](const std::string&) { controller->SelectButtonWithSortOrder(0); });
}

void AlertDialogView::OnStart() {
    // The field is asked only at this moment, so a model that shows it later does not bring it the
    // focus.
    if (inputField && inputField->object().IsActive())
        CallAfter(0, [this] { inputField->Focus(); }); // the keyboard controller chooses first
}

// ---- The input ---------------------------------------------------------------------------------------

bool AlertDialogView::IsInputTextValid() const {
    constexpr std::size_t longestText = 320; // of an e-mail address; a pattern needs stack for each letter
    const std::string& pattern = model()->inputFieldRegex.value();
    const std::string text = inputField ? inputField->text() : "";
    // An empty pattern accepts everything. The length is compared first, so 321 bytes are refused
    // before the pattern runs. The search is content with a match anywhere: "a+" accepts "xay",
    // and a pattern for the whole text needs ^ and $. Without a field, the pattern is tried on an
    // empty text.
    return pattern.empty() || (text.size() <= longestText && std::regex_search(text, std::regex(pattern)));
}

void AlertDialogView::UpdateInputFieldStyle(bool isValid) {
    const Color color = isValid ? white : AlertDialogViewModel::warningColor;
    inputField->object().Find<ShapeImage>()->color = color.WithAlpha(0.3f);
}

// Unlike IsInputTextValid this also colours the field, so it belongs to a press and not to a mere
// question.
bool AlertDialogView::ValidateInputText() {
    const bool isValid = IsInputTextValid();
    if (inputField)
        UpdateInputFieldStyle(isValid);
    return isValid;
}

// ---- Its end -----------------------------------------------------------------------------------------

void AlertDialogView::OnTapLeftButton() { model()->onTapLeftButton.Publish(); }
// Publishes without checking the input. The click handler does that before, and other callers must
// do it themselves.
void AlertDialogView::OnTapRightButton() { model()->onTapRightButton.Publish(); }

// View and model are taken by value, so the coroutine keeps its own references while it waits.
// Without a view manager the result is an empty reference, which callers must expect.
Task<Ref<AlertDialogView>> AlertDialogView::Open(
    Ref<View> parentView, std::shared_ptr<AlertDialogViewModel> model) {
    const Ref<ViewManager> manager = parentView->GetParentViewManager();
    co_return manager ? co_await manager->OpenAlertDialog(model) : Ref<AlertDialogView>();
}

Task<void> AlertDialogView::Close() {
    const Ref<ViewManager> manager = GetParentViewManager();
    // A dialog outside a view manager has nobody to close it, so the call ends without effect.
    if (!manager)
        co_return;
    Log(LogLevel::Line, "Closing");
    // Stays the last step, as the dialog may be gone after the wait.
    co_await manager->CloseView(*this);
}
