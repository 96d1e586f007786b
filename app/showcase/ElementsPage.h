#pragma once

class SceneObject;

// Every element of the interface in every state, side by side.
void AddElementsPage(SceneObject& scene);

// A question in front of a screen.
void AddDialogPage(SceneObject& scene);

// What stands over the camera picture: scores, clocks, bars, boxes.
void AddOverlayPage(SceneObject& scene);
