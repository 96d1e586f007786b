#pragma once // not used by the application yet

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class CvDetectionManager;

// Shows the players as the camera sees them, on the UIImage of the same object.
class CameraFrameRenderer : public Component {
public:
    Ref<CvDetectionManager> cvDetectionManager; // set by the scene

protected:
    void OnStart() override;
};
