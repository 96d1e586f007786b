/*
 * Declares the events of the home and settings screens, the TV help, the setup video, email
 * registration, notification requests and surveys. Plain taps and visits carry no values.
 * Registration and survey answers are functions, since one also updates the manager and the other
 * checks its input.
 */
#pragma once

#include "foundation/analytics/TrackedEvent.h"

class GameTile;

// The home screen, settings, help and surveys.
namespace Analytics {

constexpr TrackedEvent<> VisitGamesHomePage {"visit_games_home"};
constexpr TrackedEvent<> VisitSettings {"visit_settings"};
constexpr TrackedEvent<> DidTapWatchSetupVideo {"tap_watch_setup_video"};
constexpr TrackedEvent<> DidTapFAQs {"tap_faqs"};
constexpr TrackedEvent<> DidTapContactSupport {"tap_contact_support"};

constexpr TrackedEvent<> VisitTVHelp {"visit_tv_help"};
constexpr TrackedEvent<> DidTapTVHelpLearnMore {"tap_tv_help_learn_more"};
constexpr TrackedEvent<> DidTapSeeProducts {"tap_tv_help_see_products"};
constexpr TrackedEvent<Text, Text> DidTapPurchaseProduct {
    "tap_purchase_tv_product", "product_name", "product_link"};

constexpr TrackedEvent<double> DidSkipSetupVideo {"skip_setup_video_at_onboarding", "video_progress"};
constexpr TrackedEvent<> DidFinishSetupVideo {"complete_watching_setup_video_at_onboarding"};

// Also keeps the address with the user's properties.
void TrackEmailRegistration(
    const std::string& email, const std::string& source, std::optional<GameId> gameId = {});

// The action is named by its analytics text.
constexpr TrackedEvent<Text, GameTile> TrackTapNotifyMe {"tap_notify_me", "notify_me_action"};
// The names skip the tile in the middle: the first text is "notify_me_action", the last one
// "alert_action".
constexpr TrackedEvent<Text, GameTile, Text> TrackTapNotifyMeAlertAction {
    "tap_notify_me_alert_action", "notify_me_action", "alert_action"};

// The game is optional in the start, skip and completion events, so a survey need not belong to
// one. The survey's id is what they have in common.
constexpr TrackedEvent<Text, std::optional<GameId>, int> TrackStartSurvey {
    "start_survey", "survey_id", "game_id", "number_of_question"};
constexpr TrackedEvent<Text, std::optional<GameId>, bool> TrackSkipSurvey {
    "skip_survey", "survey_id", "game_id", "has_started"};
constexpr TrackedEvent<Text, std::optional<GameId>> TrackCompleteSurvey {
    "complete_survey", "survey_id", "game_id"};
// Any other kind of answer is logged and dropped, while the question is still reported.
void TrackAnswerSurveyQuestion(const std::string& questionId, const Json& answer); // a text, or several

} // namespace Analytics
