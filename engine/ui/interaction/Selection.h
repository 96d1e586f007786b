#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Ref.h"

class SceneObject;
class Selectable;

enum class NavigationDirection { Up, Down, Left, Right };

// The one element that keyboard and remote act on: the focus of the front screen, see FocusScope.h. Return
// and the remote's button press it when all components have had their frame, unless one of them says that it
// has used the key for something else.
Ref<SceneObject> SelectedObject();
void Select(SceneObject& object); // on its own screen, so it may have to wait until that is in front
void ClearSelection();
void MarkReturnAsHandled();

// The nearest selectable element in a direction, as one sees it on the screen. Without a selection it is
// the first one from the top left.
Ref<Selectable> NextInDirection(NavigationDirection direction);

// The ring around the selection is for keyboard and remote: a press of the pointer hides it, a key shows
// it again.
bool IsFocusVisible();
