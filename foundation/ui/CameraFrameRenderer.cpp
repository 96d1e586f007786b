/*
 * Shows each captured camera frame in the image on this object.
 */
#include "foundation/ui/CameraFrameRenderer.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIImage.h"
#include "pose/CvDetectionManager.h"
#include "pose/FrameInformation.h"
#include "pose/SceneObjectUtils.h"

void CameraFrameRenderer::OnStart() {
    const Ref<UIImage> cameraFrameImage = object().Find<UIImage>();
    cvDetectionManager->captureCameraFrame.Subscribe(
        *this, [this, cameraFrameImage](const FrameInformation& frame) {
            // The scale is worked out anew for each frame, from the current one and the frame's
            // own mirror flag, so the image can follow when that flag changes.
            cameraFrameImage->picture = PictureRef(frame.texture);
            transform().SetLocalScale(
                SceneObjectUtils::LocalScaleForMirror(transform().localScale(), frame.shouldMirror));
        });
}
