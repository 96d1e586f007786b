#pragma once

#include "engine/async/Lifetime.h"
#include "engine/ui/interaction/Selectable.h"
#include "engine/ui/widgets/EditedText.h"

#include <string>

class Label;
class TextCursor;
struct InputEvent;

enum class ContentKind { Any, EmailAddress, WholeNumber, Password };

// A text that a person types. A tap, Return or Focus() begins the typing; Return, Escape or another
// selection ends it, and in a single line also the arrows up and down, as a remote has no other keys.
class TextField : public Selectable {
public:
    TextField();

    const std::string& text() const { return edited_.text; }
    void SetText(std::string text); // raises `changed` if it does change
    void SetTextSilently(std::string text);

    ContentKind contentKind = ContentKind::Any;
    bool isReadOnly = false;
    bool isMultiline = false; // Return then begins a new line

    void Focus();
    void EndEditing();
    bool isFocused() const { return isFocused_; }

    Event<std::string> changed;
    Event<std::string> submitted;    // Return; a handler that refuses the text may call Focus() again
    Event<std::string> editingEnded; // also before `submitted`

    Ref<Label> label;
    Ref<Label> placeholder; // shown while there is no text
    Ref<TextCursor> cursor;

    void Activate() override { Focus(); }

protected:
    void OnEnabled() override { ShowText(); }
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    void HandleInput(const InputEvent& event);
    void HandleKey(const InputEvent& event);
    void HandleShortcut(const InputEvent& event);
    void Type(const std::string& typed);
    void Edit(void (EditedText::*change)());
    void Submit();
    void MoveLine(int lines, EditedText::Selecting selecting);
    void PointAt(const PointerEvent& event, EditedText::Selecting selecting);
    void ShowText();
    void KeepCursorVisible();

    EditedText edited_;
    bool isFocused_ = false;
    Lifetime typing_;
};
