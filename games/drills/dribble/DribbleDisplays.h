#pragma once

class ElementParent;
class SceneObject;
class UIRectangle;

namespace DribbleDrill {

class DribbleController;
class DribbleDrillRule;

// With the disc on which it counts down the bounces before a game.
DribbleController& AddDribbleCounter(SceneObject& game);

// What covers the camera's picture in a view: there the box around the ball finds its place.
UIRectangle& AddAspectFitContainer(ElementParent view);

// Four corners, hidden at first, placed from the lower left corner of their container.
UIRectangle& AddBallHintBox(UIRectangle& container);

// Says why no targets come, when the ball has not bounced for a while.
void AddDribbleReminder(SceneObject& game, DribbleDrillRule& rule);

} // namespace DribbleDrill
