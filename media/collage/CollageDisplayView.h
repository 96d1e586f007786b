#pragma once

#include "engine/ui/Elements.h"
#include "media/collage/CollageLayout.h"

class Texture;

struct CollageDisplayViewModel {
    LayoutOrientation layoutOrientation = LayoutOrientation::Square;
    float widthToHeightAspectRatio = 1;

    static CollageDisplayViewModel From(CompositionStrategy strategy);
};

// Shows a collage in a white border, as large as there is room. Nothing is to be seen before it has one.
class CollageDisplayView : public Component {
public:
    Ref<AspectRatioFitter> canvasAspectRatioFitter;
    Ref<SceneObject> borderDisplay;
    Ref<UIImage> imageDisplay;

    void SetTexture(std::shared_ptr<Texture> newTexture, const CollageDisplayViewModel& viewModel);
};

CollageDisplayView& AddCollageDisplayView(ElementParent parent);
