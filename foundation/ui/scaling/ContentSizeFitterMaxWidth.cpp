/*
 * Late in each frame, content wider than maxWidth is released from the fitter and set to that
 * width; otherwise the fitter decides again.
 */
#include "foundation/ui/scaling/ContentSizeFitterMaxWidth.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Layout.h"

void ContentSizeFitterMaxWidth::OnLateFrame() {
    const bool isTooWide = PreferredSize(object()).x > maxWidth;
    object().Find<ContentSizeFitter>()->horizontalFit =
        isTooWide ? FitMode::Unconstrained : FitMode::PreferredSize;
    if (isTooWide)
        UIRectangle::On(object()).SetSize(Axis::Horizontal, maxWidth);
}
