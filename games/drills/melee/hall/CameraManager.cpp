/*
 * Switches between cameras placed around a fighter by activating one camera object and
 * deactivating the rest. AddAround builds the cameras and hands them to the manager, which
 * compares the selected type with the last one on each frame.
 */
#include "games/drills/melee/hall/CameraManager.h"

#include "engine/core/Rotation.h"
#include "engine/render/Camera.h"
#include "engine/ui/Look.h"

namespace Game::SlayAttack {

void CameraManager::OnFrame() {
    if (selectedType != prevType_)
        SetCamera();
}

void CameraManager::SetCamera() {
    // Noted before the search, so a type without a camera throws once and not again on every
    // frame. The active camera then stays as it was.
    prevType_ = selectedType;
    const auto selected = std::find_if(cameraList.begin(), cameraList.end(),
        [&](const Ref<CameraSetting>& camera) { return camera->cameraType == selectedType; });
    if (selected == cameraList.end())
        throw std::logic_error("There is no camera of that type");
    // If two cameras share the type, the first in the list wins.
    for (const Ref<CameraSetting>& camera : cameraList)
        camera->object().SetActive(camera == *selected);
}

static CameraSetting& AddCamera(
    SceneObject& fighter, CameraType type, const glm::vec3& place, const glm::vec3& lookAt) {
    SceneObject& object = fighter.Add("Camera");
    object.transform().SetLocalPosition(place);
    // Both points are relative to the fighter. The left camera, at {-3.5, 1.6, 0.6}, looks along
    // {3.5, -0.5, 0}: across him and slightly down.
    object.transform().SetLocalRotation(LookRotation(lookAt - place));
    Camera& camera = object.Add<Camera>();
    camera.projection = Projection::Perspective;
    camera.fieldOfView = 50;
    camera.background = Look::ink;
    CameraSetting& setting = object.Add<CameraSetting>();
    setting.cameraType = type;
    return setting;
}

CameraManager& CameraManager::AddAround(SceneObject& fighter, const glm::vec3& backPlace) {
    const std::vector<Ref<CameraSetting>> cameras {
        AddCamera(fighter, CameraType::Back, backPlace, {0, 1.05f, 0.7f}),
        AddCamera(fighter, CameraType::Left, {-3.5f, 1.6f, 0.6f}, {0, 1.1f, 0.6f}),
        AddCamera(fighter, CameraType::Right, {3.5f, 1.6f, 0.6f}, {0, 1.1f, 0.6f}),
        AddCamera(fighter, CameraType::SpecialMove, {2.6f, 0.6f, 2.4f}, {0, 1.2f, 0.4f}),
    };
    return fighter.Add<CameraManager>([&](CameraManager& manager) { manager.cameraList = cameras; });
}

} // namespace Game::SlayAttack
