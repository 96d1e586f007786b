/*
 * Declares the slash practice stage. Its overrides add notes and a message to the base's status
 * keeping, while OnFrame watches the two down states and announces success once both notes are
 * gone.
 */
#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "games/rhythm/audio/KeySoundController.h"
#include "games/rhythm/notes/TargetEffectPlayer.h"
#include "games/rhythm/notes/ToggleState.h"
#include "games/rhythm/setup/ActionSetupController.h"

namespace Rhythm {

// Two practice notes, one for each hand, wait for a stroke downwards.
class SlashActionSetupController : public ActionSetupController {
public:
    // Set by the scene
    Ref<ToggleState> leftSlashDownState, rightSlashDownState;
    // Their active state is the record of progress: a note that is inactive during the stage
    // counts as struck.
    Ref<SceneObject> leftNoteForSlash, rightNoteForSlash;
    Ref<TargetEffectPlayer> leftNoteEffectPlayer, rightNoteEffectPlayer;
    Ref<Label> swingToStartMessage;
    Ref<GroupOpacity> swingToStartMessageBackground;
    Ref<KeySoundController> keySoundController;

    void StartRunning() override;
    void AnnounceSetupSucceed() override;
    void ResetAll() override;

protected:
    void OnFrame() override;

private:
    void ExplodeNote(SceneObject& noteForSlash, TargetEffectPlayer& effectPlayer);
    void SetNotesShown(bool areShown);
    Task<void> ShowSwingToStartMessage(bool instantly);
    Task<void> HideSwingToStartMessage(bool instantly);

    // Set on success and cleared by ResetAll, since the base's running flag doesn't end with
    // success.
    bool isActionDone_ = false;
};

} // namespace Rhythm
