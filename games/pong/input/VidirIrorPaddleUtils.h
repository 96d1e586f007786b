#pragma once

#include "engine/scene/Ref.h"
#include "games/pong/simulation/kit/FixedVector.h"

#include <glm/glm.hpp>

#include <optional>

class Camera;
class SceneObject;

namespace VidirIror {

// The simulation's numbers as the scene's, and back.
inline float ToFloat(Fixed value) { return float(value.raw) / Fixed::rawOne; }
inline glm::vec2 ToVector(Fixed2 value) { return {ToFloat(value.x), ToFloat(value.y)}; }
inline glm::vec3 ToVector(Fixed3 value) { return {ToVector(value.xy()), ToFloat(value.z)}; }
Fixed2 ToFixed(glm::vec2 value);

// One end of the court, turned to the player who stands there.
struct PaddlePlaneRect {
    Ref<SceneObject> object;
    glm::vec2 size {0};
};

// None where the line of sight misses the plane.
namespace VidirIrorPaddleUtils {

std::optional<glm::vec2> ConvertScreenPointToNormalizedPosition(
    glm::vec2 screenPoint, const PaddlePlaneRect& plane, const Camera& camera);
glm::vec2 ConvertNormalizedPositionToWorldPosition(
    const PaddlePlaneRect& plane, glm::vec2 normalizedPosition);
std::optional<glm::vec2> ConvertScreenPointToWorldPosition(
    glm::vec2 screenPoint, const PaddlePlaneRect& plane, const Camera& camera);

} // namespace VidirIrorPaddleUtils

} // namespace VidirIror
