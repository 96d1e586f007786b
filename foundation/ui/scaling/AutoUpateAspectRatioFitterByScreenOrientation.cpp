/*
 * Compares the screen's orientation with the remembered one on every frame and gives the
 * AspectRatioFitter a new ratio only after a turn.
 */
#include "foundation/ui/scaling/AutoUpateAspectRatioFitterByScreenOrientation.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Layout.h"
#include "foundation/scenetools/ScreenOrientationUtil.h"

void AutoUpateAspectRatioFitterByScreenOrientation::OnStart() { UpdateAspectRatio(); }

void AutoUpateAspectRatioFitterByScreenOrientation::OnFrame() {
    if (ScreenOrientationUtil::orientation() != currentOrientation_)
        UpdateAspectRatio();
}

void AutoUpateAspectRatioFitterByScreenOrientation::UpdateAspectRatio() {
    currentOrientation_ = ScreenOrientationUtil::orientation();
    // The object must have an AspectRatioFitter. Every orientation other than Portrait counts as
    // landscape.
    object().Find<AspectRatioFitter>()->aspectRatio =
        currentOrientation_ == ScreenOrientation::Portrait ? portraitAspectRatio : landscapeAspectRatio;
}
