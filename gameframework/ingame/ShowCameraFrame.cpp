/*
 * Gives a rectangle the shape of a camera frame and shows the frame in it, mirrored if need be.
 */
#include "gameframework/ingame/ShowCameraFrame.h"

#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "pose/frames/FrameInformation.h"
#include "pose/frames/SceneObjectUtils.h"

void ShowCameraFrame(const FrameInformation& frame, UIImage& image, UIRectangle& rectangle) {
    const glm::vec2 size = frame.texture->size();
    // The height stays and the width follows: 1280 by 720 in a rectangle 2 high makes it 2 * 1280
    // / 720 = 3.56 wide.
    rectangle.SetSize(Axis::Horizontal, rectangle.size().y * size.x / size.y);
    // The stage adds its background picture transparent, so it would stay unseen without this.
    image.color = white;
    image.picture = PictureRef(frame.texture);
    Transform& transform = image.transform();
    transform.SetLocalScale(
        SceneObjectUtils::LocalScaleForMirror(transform.localScale(), frame.shouldMirror));
}
