/*
 * Declares the functions that build the slash and catch tutorials on a given stage, and an
 * instruction video layer whose film and rule text follow the game mode.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/scenes/CatchField.h"
#include "games/rhythm/scenes/Stage.h"
#include "games/rhythm/tutorial/GameTutorialController.h"
#include "games/rhythm/tutorial/InstructionVideoController.h"

namespace Rhythm {

GameTutorialController& AddSlashTutorial(const Stage& stage);
GameTutorialController& AddCatchTutorial(const Stage& stage, const CatchField& field);

InstructionVideoController& AddInstructionVideo(SceneObject& scene, GameModeType mode);

} // namespace Rhythm
