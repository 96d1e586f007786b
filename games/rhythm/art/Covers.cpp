/*
 * Paints song covers into textures and builds the framed element that shows one. PaintCover draws
 * from back to front into a target of its own: floor, disc, large figure, small figure. AddCover
 * nests a picture in a white panel, whose rim becomes the edge.
 */
#include "games/rhythm/art/Covers.h"

#include "engine/core/Rect.h"
#include "engine/core/Rotation.h"
#include "engine/render/Drawing.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/ShapeLook.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"

#include <cmath>

namespace Rhythm {

static constexpr int coverSize = 500;
static constexpr float edgeWidth = 12;

// Its ink edge is the figure's silhouette, stamped all around it.
static void PaintFigure(
    Drawing& drawing, const std::string& name, glm::vec2 center, float size, float degrees) {
    constexpr int stamps = 12;
    constexpr float inkWidth = 5;
    const PictureRef picture = Picture("icons/" + name);
    const glm::mat4 transform =
        glm::translate(glm::mat4(1), glm::vec3(center, 0)) * glm::mat4_cast(RotationAboutZ(degrees));
    // Twelve stamps stand 30 degrees apart, each shifted by 5 pixels. The first goes to (5, 0),
    // the fourth to (0, 5).
    for (int i = 0; i < stamps; ++i) {
        const float angle = glm::radians(360.0f * float(i) / stamps);
        const glm::vec2 offset = inkWidth * glm::vec2(std::cos(angle), std::sin(angle));
        drawing.DrawPicture(transform, Rect::FromCenter(offset, glm::vec2(size)), picture, Look::ink);
    }
    // Drawn last, so that the ink shows only around the figure.
    drawing.DrawPicture(transform, Rect::FromCenter({0, 0}, glm::vec2(size)), picture);
}

PictureRef PaintCover(const Color& floor, const std::string& largeFigure, const std::string& smallFigure) {
    constexpr glm::vec2 middle(coverSize / 2);
    const RenderTarget target {glm::ivec2(coverSize)};
    Drawing drawing;
    drawing.BeginPixels({target.framebuffer(), target.size()});
    // Grown a little so that the shape's border falls outside the target and the floor fills it to
    // the rim.
    drawing.DrawShape(glm::mat4(1), Rect::FromCenter(middle, 2.0f * middle).Grown(2), {.color = floor});
    drawing.DrawShape(glm::mat4(1), Rect::FromCenter(middle, glm::vec2(380)),
        {.kind = ShapeKind::Ellipse, .color = white.WithAlpha(0.22f)});
    PaintFigure(drawing, largeFigure, middle + glm::vec2(-24, -16), 330, 0);
    // Its middle is at (390, 390), so before the turn it spans 315 to 465. It overlaps the large
    // figure, which reaches 391 across, and must be drawn after it.
    PaintFigure(drawing, smallFigure, middle + glm::vec2(140, 140), 150, -12);
    drawing.Finish();
    // Read only after Finish, when the drawing is complete.
    return std::make_shared<Texture>(target.Read()); // which outlives a standby
}

UIImage& AddCover(ElementParent parent, const Place& place) {
    // The outer radius is larger by 6 and the inner one smaller by 6. They differ by the edge's
    // width of 12, so the white band is as wide round the corners as along the sides.
    ShapeImage& edge = AddPanel(parent,
        {.color = white, .cornerRadius = Look::tileRadius + edgeWidth / 2, .place = place, .name = "Cover"});
    return AddPicture(edge,
        {.fit = ImageFit::Stretch,
            .cornerRadius = Look::tileRadius - edgeWidth / 2,
            .place = Stretched(edgeWidth)});
}

} // namespace Rhythm
