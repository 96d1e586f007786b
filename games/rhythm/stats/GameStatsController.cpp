/*
 * Keeps the history of judgements and passes each one on, first to the computer and then to the
 * listeners. History and expected total are held here, so AllNotesReceived works without a
 * computer, whereas GetGameStats then returns nothing.
 */
#include "games/rhythm/stats/GameStatsController.h"

#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/records/GameStats.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace Rhythm {

void GameStatsController::ResetStats() {
    noteEventHistory_.clear();
    if (gameStatsComputer)
        gameStatsComputer->ResetStats();
}

void GameStatsController::SetScoreComputingContext(const ScoreComputingContext& context) {
    totalNumOfNotes_ = context.totalNotes;
    if (gameStatsComputer)
        gameStatsComputer->totalNotes = context.totalNotes;
}

void GameStatsController::ReceiveNoteEvent(const NoteEvent& event) {
    noteEventHistory_.push_front(event);
    if (gameStatsComputer)
        gameStatsComputer->ReceiveNoteEvent(event);
    NoteEventReceived.Raise(event);
}

std::vector<NoteEvent> GameStatsController::GetLatestEvents(int num) const {
    // Asking for 5 when 3 have come gives 3, and a negative number gives none.
    return {noteEventHistory_.begin(), noteEventHistory_.begin() + std::clamp(num, 0, ReceivedNotesNumber())};
}

std::optional<GameStats> GameStatsController::GetGameStats() const {
    return gameStatsComputer ? std::optional(gameStatsComputer->GetGameStats()) : std::nullopt;
}

} // namespace Rhythm
