#include "engine/render/Camera.h"

#include "engine/render/RenderList.h"
#include "engine/render/Screen.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_transform.hpp>

void Camera::OnEnabled() { RenderList::Current().Add(*this); }
void Camera::OnDisabled() { RenderList::Current().Remove(*this); }

void Camera::CopyTo(SceneObject& copy) const {
    copy.Add<Camera>([this](Camera& camera) {
        camera.projection = projection;
        camera.halfHeight = halfHeight;
        camera.fieldOfView = fieldOfView;
        camera.nearest = nearest;
        camera.farthest = farthest;
        camera.leastAspect = leastAspect;
        camera.order = order;
        camera.background = background;
        camera.layers = layers;
        camera.target = target;
    });
}

Ref<Camera> Camera::Main() {
    for (Camera* camera : RenderList::Current().CamerasInOrder())
        if (!camera->target)
            return *camera;
    return {};
}

// ---- Drawing -----------------------------------------------------------------------------------------

void Camera::DrawInto(RenderTarget& into) const { Draw({into.framebuffer(), into.size()}); }

void Camera::Draw(const Surface& surface, const glm::mat4& shift) const {
    if (background) {
        glBindFramebuffer(GL_FRAMEBUFFER, surface.framebuffer);
        glClearColor(background->red * background->alpha, background->green * background->alpha,
            background->blue * background->alpha, background->alpha);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    const float aspectOfSurface = float(surface.size.x) / float(surface.size.y);
    RenderList::Current().DrawWorld(surface, shift * projectionMatrix(aspectOfSurface) * viewMatrix(), *this);
}

// ---- From the world to the picture -------------------------------------------------------------------

glm::vec2 Camera::pictureSize() const { return target ? target->size() : Screen::Current().size(); }

float Camera::aspect() const {
    const glm::vec2 size = pictureSize();
    return size.x / size.y;
}

glm::mat4 Camera::viewMatrix() const {
    const glm::mat4 worldTransform =
        glm::translate(glm::mat4(1), transform().position()) * glm::mat4_cast(transform().rotation());
    return glm::inverse(worldTransform);
}

float Camera::HalfHeightAt(float distance, float pictureAspect) const {
    const bool isFlat = projection == Projection::Orthographic;
    return (isFlat ? halfHeight : distance * std::tan(glm::radians(fieldOfView) / 2))
        * std::max(leastAspect / pictureAspect, 1.0f);
}

glm::mat4 Camera::projectionMatrix(float pictureAspect) const {
    const glm::vec2 corner = glm::vec2(pictureAspect, 1) * HalfHeightAt(nearest, pictureAspect);
    if (projection == Projection::Perspective)
        return glm::frustumLH_NO(-corner.x, corner.x, -corner.y, corner.y, nearest, farthest);
    // Flat pictures need no depth: what stands beside or behind the camera is seen, too.
    return glm::orthoLH_NO(-corner.x, corner.x, -corner.y, corner.y, -1e6f, 1e6f);
}

Rect Camera::visibleArea() const {
    return Rect::FromCenter(
        transform().position(), glm::vec2(aspect(), 1) * HalfHeightAt(0, aspect()) * 2.0f);
}

glm::vec2 Camera::ToScreen(const glm::vec3& worldPoint) const {
    const glm::vec4 clip = projectionMatrix(aspect()) * viewMatrix() * glm::vec4(worldPoint, 1);
    return (glm::vec2(clip) / clip.w * 0.5f + 0.5f) * pictureSize();
}

glm::vec3 Camera::ToWorld(glm::vec2 screenPoint, float distance) const {
    const glm::vec2 fromMiddle = (screenPoint / pictureSize() * 2.0f - 1.0f) * glm::vec2(aspect(), 1);
    return transform().position()
        + transform().rotation() * glm::vec3(fromMiddle * HalfHeightAt(distance, aspect()), distance);
}

Ray Camera::RayThrough(glm::vec2 screenPoint) const {
    const glm::vec3 origin = ToWorld(screenPoint, 0);
    return {origin, glm::normalize(ToWorld(screenPoint, 1) - origin)};
}
