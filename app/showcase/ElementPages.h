#pragma once

class SceneObject;

// Pages of elements of the interface. Those that aren't held in a state can be used with pointer, keys and
// remote.

void AddParts(SceneObject& scene);       // buttons in every state, and what stands over the camera picture
void AddFieldsPage(SceneObject& scene);  // all other elements in every state
void AddWidgetsPage(SceneObject& scene); // the application's own: they load, grow, move
void AddDialogPage(SceneObject& scene);  // a question in front of a screen
void AddSetupPage(SceneObject& scene);   // where the players are to stand
