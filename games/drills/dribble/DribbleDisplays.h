#pragma once

class SceneObject;
class UIRectangle;

namespace DribbleDrill {

class DribbleController;
class DribbleDrillRule;

// With the disc on which it counts down the bounces before a game.
DribbleController& AddDribbleCounter(SceneObject& game);

// Four corners, hidden at first, placed from the lower left corner of the camera's picture.
UIRectangle& AddBallHintBox(UIRectangle& picture);

// Says why no targets come, when the ball has not bounced for a while.
void AddDribbleReminder(SceneObject& game, DribbleDrillRule& rule);

} // namespace DribbleDrill
