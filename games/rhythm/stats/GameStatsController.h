#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/records/GameStats.h"
#include "games/rhythm/stats/GameStatsComputer.h"

#include <deque>
#include <optional>
#include <vector>

namespace Rhythm {

// Where every judgement of a play arrives.
class GameStatsController : public Component {
public:
    struct ScoreComputingContext {
        int totalNotes = 0;
    };

    Ref<GameStatsComputer> gameStatsComputer; // set by the scene; may be missing

    Event<NoteEvent> NoteEventReceived; // when it has been counted

    void ResetStats();
    void SetScoreComputingContext(const ScoreComputingContext& context);
    void ReceiveNoteEvent(const NoteEvent& event);

    int ReceivedNotesNumber() const { return int(noteEventHistory_.size()); }
    bool AllNotesReceived() const {
        return totalNumOfNotes_ != 0 && ReceivedNotesNumber() == totalNumOfNotes_;
    }
    std::vector<NoteEvent> GetLatestEvents(int num) const; // the newest first
    std::optional<GameStats> GetGameStats() const;

private:
    int totalNumOfNotes_ = 0;
    std::deque<NoteEvent> noteEventHistory_; // the newest first
};

} // namespace Rhythm
