#pragma once

#include "engine/core/Names.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "games/rhythm/audio/GameTimeController.h"
#include "games/rhythm/audio/KeySoundController.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/Note.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/notes/ToggleStateManager.h"
#include "games/rhythm/spawning/NoteTemplateManager.h"
#include "games/rhythm/stats/GameStatsController.h"

#include <fmt/format.h>
#include <stdexcept>
#include <vector>

namespace Rhythm {

// The base of the spawners. Each creates the notes of one lane, a fixed time before they are due.
class TargetGenerationCore : public Component {
public:
    static constexpr double MinNoteTimeOffsetThreshold = 0.3; // a note that is found later is left out

    // Set by the scene
    Ref<NoteTemplateManager> noteTemplateManager;
    Ref<ToggleStateManager> toggleStateManager;
    Ref<GameTimeController> gameTimeController;
    Ref<GameStatsController> gameStatsController; // may be missing
    Ref<KeySoundController> keySoundController;
    int laneIndex = 0;
    bool autoMode = false; // the notes play themselves

    void LoadNotes(std::vector<NoteItem> notes) { notes_ = std::move(notes); } // in the order of time
    void Play();
    void ResetState();

protected:
    virtual double GetNoteSpawnTimeOffset(const NoteItem& noteItem) = 0;
    virtual void SpawnNote(const NoteItem& noteItem) = 0;

    void OnFrame() override { SpawnNoteIfNeeded(); }

    // None, with an error line, if the scene lacks its template or its switch.
    template <class Kind> Ref<Kind> CreateNote(const NoteItem& noteItem) {
        const Ref<Note> note = CreateAnyNote(noteItem);
        return note ? Ref<Kind>(dynamic_cast<Kind&>(*note)) : Ref<Kind>();
    }

    // For notes that are spawned when their fade-in has to begin.
    template <class Kind> float FadeInDurationOf(const NoteItem& noteItem) const {
        Template<Note>& noteTemplate = noteTemplateManager->GetNoteTemplate(noteItem);
        const Kind* note = noteTemplate ? dynamic_cast<const Kind*>(&noteTemplate.prototype()) : nullptr;
        if (!note)
            throw std::runtime_error(
                fmt::format("The note template does not contain the {} component. Please check the template.",
                    TypeName<Kind>()));
        return note->fadeInDuration();
    }

    void Count(const NoteEvent& event) const;

private:
    void SpawnNoteIfNeeded();
    Ref<Note> CreateAnyNote(const NoteItem& noteItem);

    std::vector<NoteItem> notes_;
    std::size_t nextNoteIndex_ = 0;
    bool isPlaying_ = false;
};

} // namespace Rhythm
