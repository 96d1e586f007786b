#pragma once

#include "home/survey/SurveyQuestion.h"

class ShapeImage;
class TextField;
class TweenAnimation;
struct Color;

class TextInputQuestion : public SurveyQuestion {
public:
    enum class TextFormat { Email, FreeForm, Number };

    // Set by the template; all but the format may be missing
    TextFormat format = TextFormat::FreeForm;
    Ref<TextField> inputField;
    Ref<ShapeImage> textInputImage; // behind the text
    Ref<TweenAnimation> tween;      // shakes the field when its text is refused

    std::string inputText;

    void DidInputText();
    bool IsInputTextValid() const; // only e-mail addresses are checked; they are written in lower case

    bool CanProceed() override;
    bool HasAnswered() const override { return !inputText.empty(); }
    Json AnswerDict() const override;

private:
    void SetColors(const Color& background, const Color& text, const Color& hint) const;
};
