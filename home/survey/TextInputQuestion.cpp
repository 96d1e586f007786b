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
    textInputImage->color = white;
    inputField->label->color = Look::ink;
}

bool TextInputQuestion::IsInputTextValid() const {
    return format != TextFormat::Email || IsEmailAddress(inputText);
}

bool TextInputQuestion::CanProceed() {
    if (IsInputTextValid())
        return true;
    textInputImage->color = Look::red;
    inputField->label->color = white;
    tween->Do(TweenCommand::Restart);
    return false;
}

Json TextInputQuestion::AnswerDict() const {
    if (!HasAnswered())
        return nullptr;
    return {{questionId, inputText}};
}
