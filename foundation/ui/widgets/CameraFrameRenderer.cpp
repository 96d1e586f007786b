/*
 * Looks up the image once at the start, then lets each captured frame replace its picture.
 */
#include "foundation/ui/widgets/CameraFrameRenderer.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIImage.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/FrameInformation.h"
#include "pose/frames/SceneObjectUtils.h"

void CameraFrameRenderer::OnStart() {
    const Ref<UIImage> cameraFrameImage = object().Find<UIImage>();
    cvDetectionManager->captureCameraFrame.Subscribe(
        *this, [this, cameraFrameImage](const FrameInformation& frame) {
            cameraFrameImage->picture = PictureRef(frame.texture);
            // The scale that goes in is the one left by the frame before, so it may be mirrored
            // already.
            transform().SetLocalScale(
                SceneObjectUtils::LocalScaleForMirror(transform().localScale(), frame.shouldMirror));
        });
}
