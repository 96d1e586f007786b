/*
 * Applies one of two places when the element is created and again after each turn, together with
 * the matching fit modes.
 */
#include "foundation/ui/scaling/PlaceByOrientation.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Layout.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/scenetools/ScreenOrientationUtil.h"

static FitMode FitOf(const Place& place, int axis) {
    // Where both anchors meet and no size is given, the content decides on that axis.
    const bool hasOwnSize = place.anchorMin[axis] == place.anchorMax[axis] && place.size[axis] == 0;
    return hasOwnSize ? FitMode::PreferredSize : FitMode::Unconstrained;
}

void PlaceByOrientation::OnCreated() {
    shown_ = ScreenOrientationUtil::orientation();
    const Place& place = shown_ == ScreenOrientation::Portrait ? portrait : landscape;
    place.ApplyTo(UIRectangle::On(object()));
    if (const Ref<ContentSizeFitter> fitter = object().Find<ContentSizeFitter>()) {
        fitter->horizontalFit = FitOf(place, 0);
        fitter->verticalFit = FitOf(place, 1);
    }
}

void PlaceByOrientation::OnFrame() {
    // Runs the whole setup again, which also remembers the new orientation.
    if (ScreenOrientationUtil::orientation() != shown_)
        OnCreated();
}

void PlaceBy(const Component& element, const Place& landscape, const Place& portrait) {
    // OnCreated reads both places, so they are filled in within Add and not after it.
    element.object().Add<PlaceByOrientation>([&](PlaceByOrientation& added) {
        added.landscape = landscape;
        added.portrait = portrait;
    });
}
