#pragma once

#include "engine/async/Task.h"
#include "engine/render/Image.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Ref.h"
#include "media/recording/AspectRatioUtils.h"

class Camera;

// Still pictures of a scene.
namespace SceneCapturer {

enum class Size { p240, p720 }; // by their height

// What is on it belongs to the game's screen, but not to its pictures.
inline Layers ExcludedLayer() { return LayerNamed("SceneCapturerExcluded"); }

// What the camera sees at the end of this frame, but for the hidden layers. Nobody waits for the graphics
// card, so the picture comes some frames later.
Task<Image> CaptureAsync(
    Ref<Camera> camera, Size size, AspectRatioUtils::AspectRatio aspectRatio, Layers hiddenLayers = 0);

} // namespace SceneCapturer
