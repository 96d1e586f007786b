/*
 * Declares the events of party mode, with a function for the one whose value may be missing.
 */
#pragma once

#include "foundation/analytics/TrackedEvent.h"

namespace Analytics {

constexpr TrackedEvent<GameId> TrackMetagameEndedEarly {"party__metagame_ended_early", "game_id"};
constexpr TrackedEvent<> TrackTappedPartyQuestionMark {"party__tapped_party_question_mark"};
constexpr TrackedEvent<> TrackCollageExportViewed {"party_view_collage_export"};

// Inline, so that several sources can include the definition. Success is passed as text, not as a
// bool.
inline void TrackCollageExportSharePressed(
    const std::string& sharedSuccessfully, const std::optional<std::string>& shareTarget) {
    static constexpr TrackedEvent<Text, Text> event {
        "party_share_collage_export", "sharedSuccessfully", "shareTarget"};
    event(sharedSuccessfully, shareTarget.value_or("unknown"));
}

} // namespace Analytics
