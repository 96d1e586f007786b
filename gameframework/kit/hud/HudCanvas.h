#pragma once

#include "engine/ui/Elements.h"

// As large as the camera's picture, whatever the window's shape, and seen by the scene's camera, so that
// recordings have it.
Canvas& AddHudCanvas(ElementParent parent, int order);
