/*
 * Finds where a screen point meets a paddle plane by taking the camera's ray into the plane's
 * local space, and rounds scene numbers to the simulation's fixed-point ones. The normalized
 * result is a fraction of the plane's size, with zero at its middle; the world result is that
 * times the size, still measured from the plane's middle along its own axes.
 */
#include "games/pong/input/VidirIrorPaddleUtils.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace VidirIror {

Fixed2 ToFixed(glm::vec2 value) {
    return {Fixed::FromRaw(std::llround(value.x * Fixed::rawOne)),
        Fixed::FromRaw(std::llround(value.y * Fixed::rawOne))};
}

namespace VidirIrorPaddleUtils {

std::optional<glm::vec2> ConvertScreenPointToNormalizedPosition(
    glm::vec2 screenPoint, const PaddlePlaneRect& plane, const Camera& camera) {
    const Ray ray = camera.RayThrough(screenPoint);
    const Transform& transform = plane.object->transform();
    const glm::vec3 origin = transform.ToLocal(ray.origin);
    // The difference of two converted points leaves out the plane's position, which must not enter
    // a direction.
    const glm::vec3 direction = transform.ToLocal(ray.origin + ray.direction) - origin;
    // The plane is at local z = 0, so it lies ahead only if the two signs differ: from -12.5 with
    // a direction of 1, it is met after 12.5 steps. A ray along the plane gives 0 and ends here
    // too, before the division.
    if (origin.z * direction.z >= 0)
        return std::nullopt;
    return glm::vec2(origin - direction * (origin.z / direction.z)) / plane.size;
}

glm::vec2 ConvertNormalizedPositionToWorldPosition(
    const PaddlePlaneRect& plane, glm::vec2 normalizedPosition) {
    return normalizedPosition * plane.size;
}

std::optional<glm::vec2> ConvertScreenPointToWorldPosition(
    glm::vec2 screenPoint, const PaddlePlaneRect& plane, const Camera& camera) {
    const std::optional<glm::vec2> normalized =
        ConvertScreenPointToNormalizedPosition(screenPoint, plane, camera);
    return normalized ? std::optional(ConvertNormalizedPositionToWorldPosition(plane, *normalized))
                      : std::nullopt;
}

} // namespace VidirIrorPaddleUtils

} // namespace VidirIror
