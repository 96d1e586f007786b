#pragma once

#include "engine/scene/Ref.h"
#include "engine/ui/Elements.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"

// The players' own picture, for games whose world fills the screen. ShowCameraFrame fills it.
struct CameraWindow {
    Ref<ShapeImage> frame;
    Ref<UIRectangle> area;
    Ref<UIImage> picture;
};

CameraWindow AddCameraWindow(ElementParent parent, const Place& place);
