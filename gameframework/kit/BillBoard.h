#pragma once

#include "engine/render/Camera.h"

// Always faces the camera.
class BillBoard : public Component {
protected:
    void OnFrame() override { transform().SetRotation(Camera::Main()->transform().rotation()); }
};
