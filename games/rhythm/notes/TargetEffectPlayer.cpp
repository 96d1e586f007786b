/*
 * Picks and starts the effects for a judged note. The PlayEffect overloads sort by kind of note,
 * then by result; ordinary hits get both an explosion and an accuracy effect. Most effects are
 * moved to the note by their definition, but the explosions play where this object is, so it is
 * moved first.
 */
#include "games/rhythm/notes/TargetEffectPlayer.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/HoldNote.h"
#include "games/rhythm/notes/InPlaceNote.h"
#include "games/rhythm/notes/LaneNote.h"
#include "games/rhythm/notes/NoteEvent.h"

#include <array>

namespace Rhythm {

void EffectDefinition::Play(const Transform* noteTransform) const {
    // Moved before anything starts. Without a note the object stays where it is.
    if (transformForModification && noteTransform)
        transformForModification->transform().SetPosition(noteTransform->position());
    if (animator)
        animator->SetTrigger(animatorTriggerName);
    if (particleSystem)
        particleSystem->Play();
    if (clip && audioSource)
        audioSource->PlayOnce(clip);
}

void EffectDefinition::Stop() const {
    if (particleSystem)
        particleSystem->Stop();
}

void TargetEffectPlayer::PlayEffect(const LaneNote& note, const NoteEvent& event) {
    // Being on a hold note outranks being an avoid note, so such a note gets the hold effects even
    // if it is both.
    if (event.isAssociatedWithHoldNote)
        PlayHoldAssociatedNoteEffect(event);
    else if (event.item.isAvoidNote)
        PlayAvoidNoteEffect(note, event);
    else
        PlayDefaultNoteEffect(note.transform(), event);
}

void TargetEffectPlayer::PlayEffect(const InPlaceNote& note, const NoteEvent& event) {
    PlayDefaultNoteEffect(note.transform(), event);
}

void TargetEffectPlayer::PlayEffect(const HoldNote& note, const HoldNoteEvent& event) const {
    // The slightest hold counts as finished; the miss effect is only for a share of 0.
    const EffectDefinition& effect = event.hitPercent > 0 ? holdNoteFinishEffect : holdNoteMissEffect;
    effect.Play(&note.transform());
}

void TargetEffectPlayer::PlayHoldStartEffect(const HoldNote& note) const {
    holdNoteHoldEffect.Play(&note.transform());
}

void TargetEffectPlayer::PlayHoldNoteStartTouchingBarEffect(const HoldNote& note) const {
    holdNoteStartTouchingBarEffect.Play(&note.transform());
}

void TargetEffectPlayer::PlayDefaultNoteEffect(const Transform& noteTransform, const NoteEvent& event) {
    if (!event.hit) {
        missEffect.Play(&noteTransform);
        return;
    }
    // Must come before the explosions, which take no position of their own.
    transform().SetPosition(noteTransform.position());
    PlayDefaultHitEffect(event.item.hitDirection);
    PlayAccuracyEffect(noteTransform, event);
}

void TargetEffectPlayer::PlayDefaultHitEffect(NoteHitDirection direction) const {
    // Indexed by the enum's value, so the order must match NoteHitDirection. A value of 5 or more
    // gets no explosion of its own, but allExplodeEffect still plays.
    const std::array byDirection {
        simpleExplodeEffect, upExplodeEffect, downExplodeEffect, leftExplodeEffect, rightExplodeEffect};
    const auto index = std::size_t(direction);
    if (index < byDirection.size() && byDirection[index])
        byDirection[index]->Play();
    if (allExplodeEffect)
        allExplodeEffect->Play();
}

void TargetEffectPlayer::PlayAccuracyEffect(const Transform& noteTransform, const NoteEvent& event) const {
    // Only hits get here. With a threshold of 0.1 s, a delay of 0.08 s is perfect and one of
    // exactly 0.1 s is good.
    const EffectDefinition& effect = event.IsPerfect() ? perfectEffect : goodEffect;
    effect.Play(&noteTransform);
}

void TargetEffectPlayer::PlayAvoidNoteEffect(const LaneNote& note, const NoteEvent& event) const {
    const EffectDefinition& effect = event.hit ? avoidNoteHitEffect : avoidNotePassEffect;
    effect.Play(&note.transform());
}

void TargetEffectPlayer::PlayHoldAssociatedNoteEffect(const NoteEvent& event) const {
    const EffectDefinition& effect = event.hit ? holdAssociatedNoteHitEffect : holdAssociatedNoteMissEffect;
    // No transform is given, so the effect plays at its own place, not at the note.
    effect.Play(nullptr);
}

} // namespace Rhythm
