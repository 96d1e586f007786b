/*
 * Draws the court's walls and frames from lines whose widths are given in screen pixels. Both
 * types use the same line drawing, which measures depth along world z and therefore relies on a
 * camera that looks straight along that axis. A wall lays down its face first and its lines over
 * it, while a frame is nothing but four lines.
 */
#include "games/pong/court/CourtRenderer.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "games/pong/court/CourtLook.h"

namespace VidirIror {

// Both ends slide along their lines of sight into one plane, where a width is the same number of pixels
// everywhere.
void CourtRenderer::DrawLine(
    Drawing& drawing, glm::vec3 from, glm::vec3 to, float pixels, const Color& color) const {
    constexpr float planeDistance = 10;
    const glm::vec3 eye = camera->transform().position();
    const auto inPlane = [&](glm::vec3 point) {
        const glm::vec3 sight = transform().ToWorld(point) - eye;
        // Depth counts here, not distance, so both ends land exactly 10 deep: a point 20 deep
        // moves halfway to the eye and still covers the same pixel. A point at the eye's own depth
        // has no such place and must not be passed.
        return eye + sight * (planeDistance / std::abs(sight.z));
    };
    // For example, 14 pixels become 14 * 10 / 1158 = 0.12 units.
    const float width = pixels * planeDistance / CourtLook::focalLength;
    drawing.DrawLine({inPlane(from), inPlane(to), width, width, color, color}, {});
}

// At a depth of 22.5, one unit covers 1158 / 22.5 = 51 pixels.
float CourtRenderer::PixelsPerUnitAt(glm::vec3 localPoint) const {
    return CourtLook::focalLength
        / std::abs(transform().ToWorld(localPoint).z - camera->transform().position().z);
}

void CourtWall::Draw(Drawing& drawing) {
    const glm::vec3 along(0, 0, halfLength);
    const Color color = Look::pool.WithAlpha(opacity);
    const Vertex corners[] = {{-across - along, {}, color}, {across - along, {}, color},
        {across + along, {}, color}, {-across + along, {}, color}};
    constexpr std::uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
    drawing.DrawMesh(transform().worldMatrix(), corners, triangles, {});

    if (hasLanes) {
        for (const float lane : {-0.5f, 0.0f, 0.5f})
            DrawLine(drawing, across * lane - along, across * lane + along, 5, white.WithAlpha(0.3f));
    }
    constexpr int framesToEachSide = 2;
    for (int frame = -framesToEachSide; frame <= framesToEachSide; ++frame) {
        // The five frames stand at -2/3, -1/3, 0, 1/3 and 2/3 of the half length, which leaves the
        // ends of the wall free.
        const glm::vec3 middle = along * (float(frame) / (framesToEachSide + 1));
        const float width = frame == 0 ? 0.12f : 0.06f;
        // This width is in court units and is converted at the line's own depth, so the cross
        // lines get thinner with distance while the long edges keep their 6 pixels.
        DrawLine(drawing, middle - across, middle + across, width * PixelsPerUnitAt(middle),
            frame == 0 ? white.WithAlpha(0.5f) : CourtLook::water.WithAlpha(0.45f));
    }
    for (const glm::vec3& edge : {across, -across}) // the next wall draws it again
        DrawLine(drawing, edge - along, edge + along, 6, white.WithAlpha(0.45f));
}

void CourtFrame::Draw(Drawing& drawing) {
    // The frame is near when it is on the camera's side of the middle, where both z values have
    // the same sign.
    const bool isNear = transform().position().z * camera->transform().position().z > 0;
    glm::vec2 corner = size / 2.0f;
    for (int side = 0; side < 4; ++side) {
        // Flipping x and y in turn walks around the rectangle: from (+, +) to (-, +), (-, -), (+,
        // -) and back to the start.
        const glm::vec2 next = corner * (side % 2 == 0 ? glm::vec2(-1, 1) : glm::vec2(1, -1));
        DrawLine(drawing, {corner, 0}, {next, 0}, isNear ? nearPixels : farPixels, color);
        corner = next;
    }
}

} // namespace VidirIror
