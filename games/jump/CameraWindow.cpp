/*
 * Builds a white panel with an outlined edge and, inset within it, a picture that stays
 * transparent at first.
 */
#include "games/jump/CameraWindow.h"

#include "engine/scene/SceneObject.h"

CameraWindow AddCameraWindow(ElementParent parent, const Place& place) {
    constexpr float border = 8, radius = 30;
    ShapeImage& frame =
        AddPanel(parent, {.color = white, .cornerRadius = radius, .place = place, .name = "CameraWindow"});
    frame.look.outline = Look::casing;
    frame.look.outlineColor = Look::ink;
    // The area loses 8 on both sides, and the picture's corner radius of 30 - 8 = 22 keeps its
    // curve parallel to the frame's.
    UIRectangle& area = AddGroup(frame, {.place = Center({}, place.size - 2 * border)});
    UIImage& picture = AddPicture(area,
        {.picture = {}, .fit = ImageFit::Stretch, .color = transparent, .cornerRadius = radius - border});
    return {frame, area, picture};
}
