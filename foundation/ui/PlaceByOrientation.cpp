/*
 * Gives an element one of two places, depending on the screen's orientation. The place is applied
 * at creation and again in a frame that finds the orientation changed.
 */
#include "foundation/ui/PlaceByOrientation.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/scenetools/ScreenOrientationUtil.h"

void PlaceByOrientation::OnCreated() {
    shown_ = ScreenOrientationUtil::orientation();
    const Place& place = shown_ == ScreenOrientation::Portrait ? portrait : landscape;
    place.ApplyTo(UIRectangle::On(object()));
}

void PlaceByOrientation::OnFrame() {
    if (ScreenOrientationUtil::orientation() != shown_)
        OnCreated();
}

void PlaceBy(const Component& element, const Place& landscape, const Place& portrait) {
    // Both places are set inside Add, because OnCreated reads them.
    element.object().Add<PlaceByOrientation>([&](PlaceByOrientation& added) {
        added.landscape = landscape;
        added.portrait = portrait;
    });
}
