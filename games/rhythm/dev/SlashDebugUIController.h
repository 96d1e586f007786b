/*
 * Writes the outcome of a note event to one of two labels. Lane 0 has the left one, and a new
 * event replaces the text of the previous one on its label.
 */
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Label.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/stats/GameStatsController.h"

#include <fmt/format.h>

namespace Rhythm {

// Shows how late each stroke came.
class SlashDebugUIController : public Component {
public:
    // Set by the scene
    Ref<GameStatsController> gameStatsController;
    Ref<Label> laneNoteHitScoreLeft;
    Ref<Label> laneNoteHitScoreRight; // also for the other lanes

protected:
    void OnCreated() override {
        gameStatsController->NoteEventReceived.Subscribe(
            *this, [this](const NoteEvent& event) { Show(event); });
    }

private:
    void Show(const NoteEvent& event) const {
        Label& label = event.item.targetLane == 0 ? *laneNoteHitScoreLeft : *laneNoteHitScoreRight;
        // A hit that is not good counts as perfect here. A good hit with a delay of 0.123 reads
        // "Good-0.12".
        label.SetText(event.hit
                ? fmt::format("{}-{:.2f}", event.IsGood() ? "Good" : "Perfect", event.HitTimeDelay())
                : "Miss");
    }
};

} // namespace Rhythm
