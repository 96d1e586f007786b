#pragma once

#include "engine/scene/Template.h"

class Canvas;
class LevelController;
struct Pill;
struct Place;
class PopScore;
class ScoreController;
class TimeController;

// What a player sees of the game over the camera's picture: the score at the left, the clock in the middle,
// the level at the right. The scene's camera sees it, too, so recordings have it.
namespace Hud {

constexpr float height = 136;
constexpr float inside = 48; // from the edge of a panel to what is on it
constexpr float heartSize = 92;

Template<ScoreController> Score();
Template<ScoreController> PlayerScore(int playerIndex); // of two rivals: on the own side, in the own colour
Template<TimeController> Clock();
Template<LevelController> Level();

Template<PopScore> FloatingScore();

Pill AddClock(Canvas& canvas, const Place& place); // only the panel, for games with a clock of their own

} // namespace Hud
