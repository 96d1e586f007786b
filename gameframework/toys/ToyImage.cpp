/*
 * Draws a toy inside a rectangle of the interface by building a matrix for it and calling DrawAt,
 * while its own renderer stays disabled. The scale is chosen so that the given height in toy units
 * fills the rectangle.
 */
#include "gameframework/toys/ToyImage.h"

#include "engine/core/Rotation.h"

static constexpr float tiltDegrees = -12;

void ToyImage::Draw(Drawing& drawing, const glm::mat4& toWorld) {
    const Rect area = rectangle().localArea();
    const float unit = area.height() / height;
    const glm::vec4 right = toWorld[0] * unit;
    const glm::vec4 up = toWorld[1] * unit;
    // Depth takes its scale from up, so the toy is not flattened when the z scale of the interface
    // differs.
    const glm::vec4 forward(glm::normalize(glm::vec3(toWorld[2])) * glm::length(up), 0);
    const glm::vec4 feet = toWorld * glm::vec4(area.center().x, area.min.y, 0, 1);
    // Only the rotation of the toy's transform counts here; its position and scale are ignored.
    const glm::quat rotation = RotationFromDegrees({tiltDegrees, 0, 0}) * toy->transform().localRotation();
    toy->DrawAt(drawing, glm::mat4(right, up, forward, feet) * glm::mat4_cast(rotation));
}

ToyImage& AddToyImage(ElementParent parent, const ToyImageOptions& options) {
    SceneObject& object = AddGroup(parent, {.place = options.place, .name = options.model}).object();
    ToyImage& image = object.Add<ToyImage>();
    image.height = options.height;
    image.takesInput = false;
    image.toy = AddToy(object, {.model = options.model, .turn = options.turn, .pose = options.pose});
    image.toy->SetEnabled(false); // no camera draws it
    return image;
}
