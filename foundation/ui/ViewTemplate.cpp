/*
 * Puts a canvas, its scaler, a group opacity and a focus scope on an object. ViewTemplate runs
 * this before it adds the view.
 */
#include "foundation/ui/ViewTemplate.h"

#include "engine/ui/CanvasScaler.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/FocusScope.h"

void MakeScreen(SceneObject& object, const CanvasOptions& options) {
    object.Add<Canvas>().order = options.order;
    CanvasScaler& scaler = object.Add<CanvasScaler>();
    scaler.referenceResolution = options.referenceResolution;
    scaler.matchWidthOrHeight = options.matchWidthOrHeight;
    object.Add<GroupOpacity>();
    object.Add<FocusScope>();
}
