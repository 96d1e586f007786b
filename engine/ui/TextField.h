#pragma once

#include "engine/ui/Selectable.h"

#include <string>

class Label;

enum class ContentKind { Any, EmailAddress, WholeNumber, Password };

// A text that a person types. A tap or Focus() begins the typing, Return or another selection ends it.
class TextField final : public Selectable {
public:
    const std::string& text() const { return text_; }
    void SetText(std::string text); // raises `changed` if it does change
    void SetTextSilently(std::string text);

    ContentKind contentKind = ContentKind::Any;
    bool isReadOnly = false;
    bool isMultiline = false; // Return then begins a new line

    void Focus();
    void EndEditing();
    bool isFocused() const { return isFocused_; }

    Event<std::string> changed;
    Event<std::string> submitted;    // Return
    Event<std::string> editingEnded; // also after `submitted`

    Ref<Label> label;
    Ref<Label> placeholder; // shown while there is no text
    Ref<Graphic> background;

private:
    std::string text_;
    bool isFocused_ = false;
};
