#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/storage/Json.h"

#include <string>

class Label;
class SingleChoiceQuestion;
class SurveyOption;

// One question of a survey, with the answer given so far.
class SurveyQuestion : public Component {
public:
    enum class QuestionType { SingleChoice, MultipleChoice, TextInput };

    // An answer to an earlier question, without which this one is passed over.
    struct DependentQuestion {
        Ref<SingleChoiceQuestion> question;
        Ref<SurveyOption> answer;
    };

    // Set by the template
    QuestionType type = QuestionType::SingleChoice;
    Ref<Label> titleLabel;
    std::string questionId;
    bool isCompulsory = false;
    DependentQuestion dependentQuestion;

    virtual bool CanProceed() { return true; } // if not, it shows what is wrong
    virtual bool HasAnswered() const { return false; }
    virtual Json AnswerDict() const { return nullptr; } // {questionId: answer}, or null without an answer
};
