#include "engine/ui/widgets/TextField.h"

#include "engine/core/World.h"
#include "engine/input/Clipboard.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/TextCursor.h"

#include <algorithm>

using Selecting = EditedText::Selecting;

TextField::TextField() {
    growsWhenSelected = false;
    pressed.Subscribe(*this, [this](const PointerEvent& event) {
        if (isFocused_)
            PointAt(event, Selecting::No);
    });
    tapped.Subscribe(*this, [this](const PointerEvent& event) { PointAt(event, Selecting::No); });
    dragged.Subscribe(*this, [this](const PointerEvent& event) { PointAt(event, Selecting::Yes); });
    deselected.Subscribe(*this, [this] { EndEditing(); });
}

void TextField::OnDisabled() {
    EndEditing();
    Selectable::OnDisabled();
}

// ---- The text --------------------------------------------------------------------------------------

void TextField::SetText(std::string text) {
    if (text == edited_.text)
        return;
    SetTextSilently(std::move(text));
    changed.Raise(edited_.text);
}

void TextField::SetTextSilently(std::string text) {
    edited_.text = std::move(text);
    edited_.MoveTo(edited_.text.size(), Selecting::No);
    ShowText();
}

static std::string Hidden(const std::string& text) {
    std::string dots;
    for (const char byte : text)
        if ((byte & 0xC0) != 0x80)
            dots += "•";
    return dots;
}

void TextField::ShowText() {
    if (label)
        label->SetText(contentKind == ContentKind::Password ? Hidden(edited_.text) : edited_.text);
    if (placeholder)
        placeholder->object().SetActive(edited_.text.empty());
    if (!cursor)
        return;
    // A dot of a password is three bytes long, whatever it stands for.
    const auto placeInLabel = [this](std::size_t offset) {
        return contentKind == ContentKind::Password ? Hidden(edited_.text.substr(0, offset)).size() : offset;
    };
    cursor->begin = placeInLabel(edited_.selectionBegin());
    cursor->end = placeInLabel(edited_.selectionEnd());
    cursor->isShown = isFocused_;
    cursor->shownSince = Now().realSeconds();
}

// ---- Typing ----------------------------------------------------------------------------------------

void TextField::Focus() {
    Select(object());
    if (std::exchange(isFocused_, true))
        return;
    edited_.MoveTo(edited_.text.size(), Selecting::No);
    Input::Current().SetTyping(true);
    typing_ = Lifetime();
    Input::Current().happened.Subscribe(typing_, [this](const InputEvent& event) { HandleInput(event); });
    ShowText();
}

void TextField::EndEditing() {
    if (!std::exchange(isFocused_, false))
        return;
    typing_.End();
    Input::Current().SetTyping(false);
    ShowText();
    editingEnded.Raise(edited_.text);
}

// A press beside the field leaves it selected, so that Return goes on with the text.
void TextField::HandleInput(const InputEvent& event) {
    if (event.kind == InputEvent::Kind::PointerDown || event.kind == InputEvent::Kind::TouchBegan) {
        const Ref<SceneObject> pressed = Interface::Current().ObjectAt(event.position);
        if (!pressed || !pressed->IsWithin(object()))
            EndEditing();
        return;
    }
    const bool isCommand = IsHeld(Key::LeftControl) || IsHeld(Key::RightControl);
    if (event.kind == InputEvent::Kind::Text && !isCommand)
        Type(event.text);
    if (event.kind == InputEvent::Kind::KeyDown || event.kind == InputEvent::Kind::KeyRepeated)
        isCommand ? HandleShortcut(event) : HandleKey(event);
}

void TextField::HandleKey(const InputEvent& event) {
    const auto selecting = IsHeld(Key::LeftShift) || IsHeld(Key::RightShift) ? Selecting::Yes : Selecting::No;
    switch (event.key) {
    case Key::Return:
        return isMultiline && !isReadOnly ? Type("\n") : Submit();
    case Key::Escape:
        return EndEditing();
    case Key::Backspace:
        return Edit(&EditedText::DeleteLeft);
    case Key::Delete:
        return Edit(&EditedText::DeleteRight);
    case Key::Left:
        edited_.MoveLeft(selecting);
        break;
    case Key::Right:
        edited_.MoveRight(selecting);
        break;
    case Key::Up:
    case Key::Down:
        if (!isMultiline)
            return EndEditing();
        MoveLine(event.key == Key::Up ? 1 : -1, selecting);
        break;
    case Key::Home:
        edited_.MoveTo(0, selecting);
        break;
    case Key::End:
        edited_.MoveTo(edited_.text.size(), selecting);
        break;
    default:
        return;
    }
    ShowText();
}

void TextField::HandleShortcut(const InputEvent& event) {
    const bool canCopy = edited_.cursor != edited_.anchor && contentKind != ContentKind::Password;
    if (event.key == Key::A)
        edited_.SelectAll();
    if (canCopy && (event.key == Key::C || event.key == Key::X))
        SetClipboardText(edited_.selection());
    if (canCopy && event.key == Key::X)
        Edit(&EditedText::DeleteLeft);
    if (event.key == Key::V)
        Type(ClipboardText());
    ShowText();
}

static bool IsAllowed(char byte, ContentKind kind, bool isMultiline) {
    if (static_cast<unsigned char>(byte) < ' ')
        return byte == '\n' && isMultiline;
    if (kind == ContentKind::WholeNumber)
        return (byte >= '0' && byte <= '9') || byte == '-';
    return kind != ContentKind::EmailAddress || byte != ' ';
}

void TextField::Type(const std::string& typed) {
    std::string allowed;
    std::copy_if(typed.begin(), typed.end(), std::back_inserter(allowed),
        [this](char byte) { return IsAllowed(byte, contentKind, isMultiline); });
    if (isReadOnly || allowed.empty())
        return;
    edited_.Insert(allowed);
    ShowText();
    changed.Raise(edited_.text);
}

void TextField::Edit(void (EditedText::*change)()) {
    const std::string before = edited_.text;
    if (isReadOnly)
        return;
    (edited_.*change)();
    ShowText();
    if (edited_.text != before)
        changed.Raise(edited_.text);
}

void TextField::Submit() {
    EndEditing();
    submitted.Raise(edited_.text);
}

// ---- The cursor ------------------------------------------------------------------------------------

void TextField::MoveLine(int lines, Selecting selecting) {
    if (!label)
        return;
    const TextBlock& block = label->block();
    const float lineHeight = block.style().size * block.style().lineHeight;
    const glm::vec2 position =
        block.PlaceOf(edited_.cursor) + glm::vec2(0, lineHeight * (float(lines) + 0.5f));
    if (position.y > 0 && position.y < block.size().y)
        edited_.MoveTo(block.IndexAt(position), selecting);
}

void TextField::PointAt(const PointerEvent& event, Selecting selecting) {
    if (!label || !isFocused_ || contentKind == ContentKind::Password)
        return;
    const auto point = label->rectangle().ScreenPointToLocal(event.position);
    if (!point)
        return;
    edited_.MoveTo(label->block().IndexAt(*point - label->lowerLeft()), selecting);
    ShowText();
}

void TextField::OnLateFrame() {
    Selectable::OnLateFrame();
    if (label && cursor && isFocused_)
        KeepCursorVisible();
}

// A text that is larger than its window slides: a single line sideways, many lines up and down.
void TextField::KeepCursorVisible() {
    constexpr float margin = 8;
    UIRectangle& inner = label->rectangle();
    const Rect area = inner.localArea(); // the window has the same
    const TextBlock& block = label->block();
    const float lineHeight = block.style().size * block.style().lineHeight;
    const std::size_t index = edited_.cursor == edited_.selectionBegin() ? cursor->begin : cursor->end;

    glm::vec2 slide = inner.anchoredPosition();
    const glm::vec2 lower = label->lowerLeft() + block.PlaceOf(index) + slide;
    slide.x += std::max(area.min.x - lower.x, 0.0f) + std::min(area.max.x - margin - lower.x, 0.0f);
    slide.y += std::max(area.min.y - lower.y, 0.0f) + std::min(area.max.y - lineHeight - lower.y, 0.0f);

    const glm::vec2 excess = glm::max(block.size() + margin - area.size(), 0.0f);
    inner.SetAnchoredPosition(isMultiline ? glm::vec2(0, std::clamp(slide.y, 0.0f, excess.y))
                                          : glm::vec2(std::clamp(slide.x, -excess.x, 0.0f), 0));
}
