#pragma once

#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Look.h"

class Camera;
class Canvas;
class Label;
class UIImage;
class UIRectangle;

namespace Bomblin::CopyCat {

struct PhotoCapturedEffectConfig {
    PictureRef imageTexture;
    int playerIndex = 0;
    int score = 0; // in percent
    bool isWinner = false;
    Ref<Camera> camera;
};

// A player's half of the photo as a polaroid, which drops onto the screen.
class PhotoCapturedEffect : public Component {
public:
    // Set by the template
    Ref<Canvas> cameraSpaceCanvas;
    Ref<UIRectangle> frame;
    Ref<UIImage> imageContainer;
    Ref<Graphic> tape; // may be missing
    Ref<Label> textMesh;
    Color winnerTextColor = Look::grass;
    Color loserTextColor = Color::Hex(0x77738F);

    static Template<PhotoCapturedEffect> StandardTemplate();

    void SetConfig(const PhotoCapturedEffectConfig& config) const;

protected:
    void OnStart() override;
};

} // namespace Bomblin::CopyCat
