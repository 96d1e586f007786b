/*
 * Sends the registration and survey answer events, which do more than pass values on.
 */
#include "foundation/analytics/HomeEvents.h"

#include "engine/core/Log.h"

#include <algorithm>

namespace Analytics {

void TrackEmailRegistration(
    const std::string& email, const std::string& source, std::optional<GameId> gameId) {
    static constexpr TrackedEvent<Text, Text, std::optional<GameId>> event {
        "email_registration", "email", "source", "game_id"};
    // The address goes to the manager as well as into the event below.
    AnalyticsManager::shared().SetEmail(email);
    event(email, source, gameId);
}

// Accepts an empty array too, since all_of is true for no elements. ["a", 1] is refused.
static bool IsAnswer(const Json& answer) {
    return answer.is_string()
        || (answer.is_array()
            && std::all_of(answer.begin(), answer.end(), [](const Json& text) { return text.is_string(); }));
}

void TrackAnswerSurveyQuestion(const std::string& questionId, const Json& answer) {
    Json properties {{"question_id", questionId}};
    // An unsuitable answer is logged and left out, but the event still goes out with the
    // question's id.
    if (IsAnswer(answer))
        properties["answer"] = answer;
    else
        Log(LogLevel::Error, "[Survey] unhandled answer type.");
    AnalyticsManager::shared().TrackEvent("answer_survey_question", properties);
}

} // namespace Analytics
