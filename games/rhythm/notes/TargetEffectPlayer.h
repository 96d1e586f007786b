/*
 * Declares the effects of a lane and the player that chooses among them. An EffectDefinition
 * bundles particles, an animation trigger, a sound and an object to move, and starts whichever of
 * them are set. The player holds one definition for each outcome, while the explosions are bare
 * particle systems placed by moving the player itself.
 */
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/HoldNote.h"
#include "games/rhythm/notes/InPlaceNote.h"
#include "games/rhythm/notes/LaneNote.h"
#include "games/rhythm/notes/NoteEvent.h"

#include <memory>
#include <string>

namespace Rhythm {

// What happens together at a judgement. Each part may be missing.
struct EffectDefinition {
    Ref<ParticleSystem> particleSystem;
    Ref<Animator> animator;
    // Used only if there is an animator.
    std::string animatorTriggerName;
    std::shared_ptr<AudioClip> clip;
    // A sound needs both this and the clip; with one of them missing, nothing is heard.
    Ref<AudioSource> audioSource;
    Ref<SceneObject> transformForModification; // is moved to the note

    void Play(const Transform* noteTransform) const;
    // Stops the particles only: a trigger already set or a clip already started isn't taken back.
    void Stop() const;
};

// Shows and sounds the judgements of one lane.
class TargetEffectPlayer : public Component {
public:
    // Set by the scene. Each may be missing.
    Ref<ParticleSystem> allExplodeEffect;    // with every hit
    Ref<ParticleSystem> simpleExplodeEffect; // of a note without a direction
    Ref<ParticleSystem> upExplodeEffect;
    Ref<ParticleSystem> downExplodeEffect;
    Ref<ParticleSystem> leftExplodeEffect;
    Ref<ParticleSystem> rightExplodeEffect;

    // A hit plays either this or goodEffect, never both, along with the explosions.
    EffectDefinition perfectEffect;
    EffectDefinition goodEffect;
    EffectDefinition missEffect;
    // This and the next one replace the explosions and the accuracy effects for notes on a hold
    // note.
    EffectDefinition holdAssociatedNoteHitEffect;
    EffectDefinition holdAssociatedNoteMissEffect;
    // The one effect here that is also stopped, through StopHoldEffect.
    EffectDefinition holdNoteHoldEffect;
    EffectDefinition holdNoteFinishEffect;
    // For a hold note that was not held at all.
    EffectDefinition holdNoteMissEffect;
    EffectDefinition holdNoteStartTouchingBarEffect;
    EffectDefinition avoidNoteHitEffect;
    EffectDefinition avoidNotePassEffect;

    // Not const, as an ordinary hit moves this object to the note.
    void PlayEffect(const LaneNote& note, const NoteEvent& event);
    void PlayEffect(const InPlaceNote& note, const NoteEvent& event);
    void PlayEffect(const HoldNote& note, const HoldNoteEvent& event) const;
    void PlayHoldStartEffect(const HoldNote& note) const;
    void StopHoldEffect() const { holdNoteHoldEffect.Stop(); }
    void PlayHoldNoteStartTouchingBarEffect(const HoldNote& note) const;
    void PlayDefaultHitEffect(NoteHitDirection direction) const; // where this object is

private:
    void PlayDefaultNoteEffect(const Transform& noteTransform, const NoteEvent& event);
    void PlayAccuracyEffect(const Transform& noteTransform, const NoteEvent& event) const;
    void PlayAvoidNoteEffect(const LaneNote& note, const NoteEvent& event) const;
    void PlayHoldAssociatedNoteEffect(const NoteEvent& event) const;
};

} // namespace Rhythm
