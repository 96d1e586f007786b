#pragma once

class SceneObject;

// Hides what is drawn beyond the camera's picture, for there is room on a screen that is higher.
void HideBeyondPicture(SceneObject& game);
