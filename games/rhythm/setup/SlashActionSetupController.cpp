/*
 * Runs the practice stage in which the player strikes one note with each hand. StartRunning shows
 * the notes and the message, and OnFrame then compares each note with its hand's down state. A
 * struck note is hidden and its effect played; when both are hidden, success is announced through
 * the base class. ResetAll makes the stage ready for another run.
 */
#include "games/rhythm/setup/SlashActionSetupController.h"

#include "engine/async/Task.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/TargetEffectPlayer.h"
#include "games/rhythm/setup/ActionSetupController.h"
#include "games/rhythm/ui/AnimationUtils.h"

namespace Rhythm {

void SlashActionSetupController::StartRunning() {
    ActionSetupController::StartRunning();
    SetNotesShown(true);
    Forget(ShowSwingToStartMessage(false));
}

void SlashActionSetupController::OnFrame() {
    if (!isRunning() || isActionDone_ || !leftNoteForSlash)
        return;
    // Checking that the note is active makes a held stroke count once.
    if (leftNoteForSlash->IsActive() && leftSlashDownState->IsOn())
        ExplodeNote(*leftNoteForSlash, *leftNoteEffectPlayer);
    if (rightNoteForSlash->IsActive() && rightSlashDownState->IsOn())
        ExplodeNote(*rightNoteForSlash, *rightNoteEffectPlayer);
    // The hands may strike in any order or in the same frame.
    if (!leftNoteForSlash->IsActive() && !rightNoteForSlash->IsActive())
        AnnounceSetupSucceed();
}

void SlashActionSetupController::ExplodeNote(SceneObject& noteForSlash, TargetEffectPlayer& effectPlayer) {
    keySoundController->PlayKeySound();
    noteForSlash.SetActive(false);
    effectPlayer.object().SetActive(true);
    effectPlayer.transform().SetPosition(noteForSlash.transform().position());
    effectPlayer.PlayDefaultHitEffect(NoteHitDirection::Down);
}

void SlashActionSetupController::AnnounceSetupSucceed() {
    // The base stays running after success and the notes stay hidden, so without this flag OnFrame
    // would announce again every frame.
    isActionDone_ = true;
    Forget(HideSwingToStartMessage(false));
    // Needed when success is announced directly, with notes still unstruck.
    SetNotesShown(false);
    // Last, so that listeners find this stage already cleared.
    ActionSetupController::AnnounceSetupSucceed();
}

void SlashActionSetupController::ResetAll() {
    ActionSetupController::ResetAll();
    isActionDone_ = false;
    SetNotesShown(false);
    Forget(HideSwingToStartMessage(true));
}

void SlashActionSetupController::SetNotesShown(bool areShown) {
    leftNoteForSlash->SetActive(areShown);
    rightNoteForSlash->SetActive(areShown);
}

Task<void> SlashActionSetupController::ShowSwingToStartMessage(bool instantly) {
    return AnimationUtils::ShowHintMessage(swingToStartMessage, swingToStartMessageBackground, instantly,
        AnimationUtils::defaultAnimationDuration);
}

Task<void> SlashActionSetupController::HideSwingToStartMessage(bool instantly) {
    return AnimationUtils::HideHintMessage(swingToStartMessage, swingToStartMessageBackground, instantly,
        AnimationUtils::defaultAnimationDuration);
}

} // namespace Rhythm
