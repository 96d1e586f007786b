#pragma once

#include "engine/scene/Template.h"

class LevelController;
class PopScore;
class ScoreController;
class TimeController;

// What a player sees of the game over the camera's picture: the score at the left, the clock in the middle,
// the level at the right. The scene's camera sees it, too, so recordings have it.
namespace Hud {

constexpr float unitsPerWorldUnit = 540; // of its canvases

Template<ScoreController> Score();
Template<ScoreController> PlayerScore(int playerIndex); // of two rivals: on the own side, in the own colour
Template<TimeController> Clock();
Template<LevelController> Level();

Template<PopScore> FloatingScore();

} // namespace Hud
