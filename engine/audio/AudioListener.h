#pragma once

#include "engine/scene/Component.h"

// The ears of a scene, usually on its main camera: sounds at a point of the world come from the left or
// right of it. A scene that is to be recorded with sound has one.
class AudioListener : public Component {};
