#pragma once

class ARGameCore;
class SceneObject;

// Tells the players why they don't see themselves: for as long as the camera is in trouble, and during the
// set-up if a drawn player stands in.
void AddCameraNotice(SceneObject& parent, ARGameCore& core);
