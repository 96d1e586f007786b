/*
 * Builds the framed display of a collage and fills it later. The frame is made hidden; SetTexture
 * shows it, sets the proportions for the collage's orientation and hands over the picture.
 */
#include "media/collage/CollageDisplayView.h"

CollageDisplayViewModel CollageDisplayViewModel::From(CompositionStrategy strategy) {
    const LayoutOrientation orientation = OrientationOf(strategy);
    switch (orientation) {
    case LayoutOrientation::Square:
        return {orientation, 1};
    case LayoutOrientation::Portrait:
        return {orientation, 0.5633803f};
    default:
        // The portrait ratio is the reciprocal of this one: 1 / 1.775 = 0.5633803.
        return {orientation, 1.775f};
    }
}

void CollageDisplayView::SetTexture(
    std::shared_ptr<Texture> newTexture, const CollageDisplayViewModel& viewModel) {
    borderDisplay->SetActive(true);
    canvasAspectRatioFitter->aspectRatio = viewModel.widthToHeightAspectRatio;
    imageDisplay->picture = std::move(newTexture);
}

CollageDisplayView& AddCollageDisplayView(ElementParent parent) {
    static constexpr float edge = 12;
    SceneObject& object = AddGroup(parent, {.name = "Display"}).object();
    CollageDisplayView& view = object.Add<CollageDisplayView>();
    view.canvasAspectRatioFitter = object.Add<AspectRatioFitter>();
    // The border reaches 12 beyond the object and the picture lies 12 inside the border, so the
    // picture itself gets the fitted proportions.
    ShapeImage& border = AddPanel(object,
        {.color = white,
            .cornerRadius = Look::thumbnailRadius,
            .hasShadow = true,
            .place = Stretched(-edge),
            .name = "Border"});
    view.borderDisplay = border.object();
    // A radius smaller by the edge keeps the two curves parallel.
    view.imageDisplay =
        AddPicture(border, {.cornerRadius = Look::thumbnailRadius - edge, .place = Stretched(edge)});
    border.object().SetActive(false);
    return view;
}
