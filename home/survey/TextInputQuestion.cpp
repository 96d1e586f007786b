/*
 * Keeps the typed answer, checks it when the player wants to move on, and shows a refusal by
 * colours and a shake. DidInputText copies each change into inputText, which the check and the
 * answer read, and takes the refusal colours back.
 */
#include "home/survey/TextInputQuestion.h"

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Elements.h"

#include <regex>

static bool IsEmailAddress(const std::string& text) {
    constexpr std::size_t longestAddress = 320; // the pattern needs stack for each letter
    static const std::regex pattern(
        R"([a-z0-9!#$%&'*+/=?^_`{|}~-]+(?:\.[a-z0-9!#$%&'*+/=?^_`{|}~-]+)*)"
        R"(@(?:[a-z0-9](?:[a-z0-9-]*[a-z0-9])?\.)+[a-z0-9](?:[a-z0-9-]*[a-z0-9])?)");
    return text.size() <= longestAddress && std::regex_match(text, pattern);
}

void TextInputQuestion::DidInputText() {
    inputText = inputField->text();
    SetColors(white, Look::ink, Look::ink.WithAlpha(0.5f));
}

void TextInputQuestion::SetColors(const Color& background, const Color& text, const Color& hint) const {
    if (textInputImage)
        textInputImage->color = background;
    if (!inputField)
        return;
    inputField->label->color = text;
    inputField->placeholder->color = hint;
}

bool TextInputQuestion::IsInputTextValid() const {
    // An empty text is no address either, so an optional e-mail question can only be left empty by
    // skipping it.
    return format != TextFormat::Email || IsEmailAddress(inputText);
}

bool TextInputQuestion::CanProceed() {
    if (IsInputTextValid())
        return true;
    SetColors(Look::red, white, white.WithAlpha(0.8f));
    if (tween)
        tween->Do(TweenCommand::Restart);
    return false;
}

Json TextInputQuestion::AnswerDict() const {
    if (!HasAnswered())
        return nullptr;
    return {{questionId, inputText}};
}
