#pragma once

#include "engine/scene/SceneObject.h"

namespace Game::SlayAttack {

enum class CameraType { Back, Left, Right, SpecialMove };

// On each camera of the scene.
class CameraSetting : public Component {
public:
    CameraType cameraType = CameraType::Back;
};

// Keeps one of several cameras active.
class CameraManager : public Component {
public:
    std::vector<Ref<CameraSetting>> cameraList; // set by the scene: one of each type that is ever selected
    CameraType selectedType = CameraType::Back; // takes effect in the next frame

    // With all four, which move with the fighter. One stands at that place behind him.
    static CameraManager& AddAround(SceneObject& fighter, const glm::vec3& backPlace);

protected:
    void OnCreated() override { SetCamera(); }
    void OnFrame() override;

private:
    void SetCamera();

    CameraType prevType_ = CameraType::Back;
};

} // namespace Game::SlayAttack
