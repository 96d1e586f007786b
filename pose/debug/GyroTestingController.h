#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class GyroSetupController;
class GyroSetupState;
class Label;
class SceneObject;
class ShapeRenderer;

// Shows a phone that stands like the real one, green when that is good.
class GyroTestingController : public Component {
public:
    // Set by the scene
    Ref<GyroSetupController> gyroSetupController;
    Ref<Label> debugText;
    Ref<SceneObject> phoneObject;
    Ref<ShapeRenderer> phoneRenderer;

protected:
    void OnCreated() override;

private:
    void Show(const GyroSetupState& state);
};
