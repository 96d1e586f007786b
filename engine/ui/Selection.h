#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Ref.h"

class Canvas;
class SceneObject;
class Selectable;

enum class Direction { Up, Down, Left, Right };

// The one element that keyboard and remote act on. Return and the remote's button press it.
Ref<SceneObject> SelectedObject();
void Select(SceneObject& object);
void ClearSelection();

// The nearest selectable element in a direction, as one sees it on the screen. From no selection: the
// first one at the top left.
Ref<Selectable> NextInDirection(Direction direction);

// The ring around the selection is for keyboard and remote: the pointer hides it, the next key shows it.
bool IsFocusVisible();
