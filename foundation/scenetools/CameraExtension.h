#pragma once // not used by the application yet

#include "engine/render/Camera.h"

namespace CameraExtension {

inline void ShowLayer(Camera& camera, std::string_view layerName) { camera.layers |= LayerNamed(layerName); }
inline void HideLayer(Camera& camera, std::string_view layerName) { camera.layers &= ~LayerNamed(layerName); }

} // namespace CameraExtension
