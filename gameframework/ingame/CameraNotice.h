#pragma once

#include "engine/camera/Control.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"

#include <functional>
#include <vector>

class ARGameCore;
class CvDetectionManager;
class SceneObject;

// Tells the players why they don't see themselves: for as long as the camera is in trouble, and during the
// set-up if a drawn player stands in, whose place is taken by the first camera that gives a picture then. It
// grows from its place.
void AddCameraNotice(
    SceneObject& parent, ARGameCore& core, const Place& place = BottomCenter({0, Look::safeY}));
void AddCameraNotice(SceneObject& parent, CvDetectionManager& detection, std::function<bool()> isSettingUp,
    const Place& place = BottomCenter({0, Look::safeY}));

// What the notice says about a drawn player's controls, besides that the mouse moves the hands, for as long
// as the object is active: `NameControls(game, {Control::Walk, Control::Jump});`. Four fit on the screen.
void NameControls(SceneObject& game, std::vector<Control> controls);

// For a game of quick moves: during its set-up, the notice warns if this device finds the players less often
// than so many times a second, by its last speed check.
void NeedPoses(SceneObject& game, double perSecond);
