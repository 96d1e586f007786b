#pragma once

class Scenes;

// The elements of the interface: "ShowcaseElements" in every state, "ShowcaseDialog" a question in front of
// a screen, "ShowcaseOverlay" what stands over the camera picture. Those that aren't held in a state can be
// used with pointer, keys and remote.
void RegisterElementScenes(Scenes& scenes);
