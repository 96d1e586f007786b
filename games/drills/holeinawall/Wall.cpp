/*
 * Paints a wall of mats, cuts a body out of it and draws it at the size and state that the
 * animation asks for. CutHole has to come first, as Draw shows nothing without a picture. The mats
 * are painted once and kept; each new hole goes into a copy, which is uploaded to the same
 * texture. Draw then only places that texture: in one piece while the wall stands, or mat by mat
 * once collapse is above 0.
 */
#include "games/drills/holeinawall/Wall.h"

#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"
#include "games/drills/holeinawall/WallShapes.h"
#include "pose/body/Pose.h"

#include <opencv2/imgproc.hpp>

namespace Tarn::HoleInAWall {

namespace {

// Lengths are pixels of a picture 1080 high; the wall's own picture is coarser.
constexpr glm::vec2 wallSize(1244, 814);
// Five columns and three rows, both for painting the mats and for slicing the picture when they
// tumble.
constexpr glm::ivec2 matCount(5, 3);
constexpr float texelsPerPixel = 0.7f;
constexpr float unitsPerPixel = 1 / Look::pixelsPerUnit;
constexpr float matOpacity = 0.82f; // players always see themselves
constexpr float limbWidth = 115, headWidth = 184, edgeWidth = 16;

// From the middle of the wall's foot, with y up.
cv::Point TexelOf(glm::vec2 point) {
    // The top right corner (622, 814) becomes texel (871, 0), and the foot there (622, 0) becomes
    // (871, 570), which is also the size of the picture.
    const glm::vec2 texel = glm::vec2(wallSize.x / 2 + point.x, wallSize.y - point.y) * texelsPerPixel;
    return {int(std::lround(texel.x)), int(std::lround(texel.y))};
}

// With premultiplied alpha, as textures are.
cv::Scalar Paint(const Color& color) {
    return cv::Scalar(color.red, color.green, color.blue, 1) * (255.0 * color.alpha);
}

// OpenCV rounds the ends of thick lines; the boxes and bodies below rely on that. It also replaces
// the alpha underneath instead of blending with it, so a transparent line clears what it covers.
void PaintLine(cv::Mat& picture, glm::vec2 from, glm::vec2 to, float width, const Color& color) {
    cv::line(picture, TexelOf(from), TexelOf(to), Paint(color), int(width * texelsPerPixel), cv::LINE_AA);
}

void PaintRoundBox(cv::Mat& picture, const Rect& box, float radius, const Color& color) {
    // Lines as wide as two radii run along a box that is smaller by one radius, so they reach just
    // to the rim and their round ends make the corners. The rectangle then fills the middle.
    const Rect inner = box.Grown(-radius);
    const glm::vec2 corners[] = {
        inner.min, {inner.max.x, inner.min.y}, inner.max, {inner.min.x, inner.max.y}};
    for (std::size_t i = 0; i < std::size(corners); ++i)
        PaintLine(picture, corners[i], corners[(i + 1) % std::size(corners)], 2 * radius, color);
    cv::rectangle(picture, TexelOf(inner.min), TexelOf(inner.max), Paint(color), cv::FILLED);
}

cv::Mat PaintMats() {
    const cv::Point size = TexelOf({wallSize.x / 2, 0});
    cv::Mat picture = cv::Mat::zeros(size.y, size.x, CV_8UC4);
    const Rect whole = Rect::FromSize({-wallSize.x / 2, 0}, wallSize).Grown(-2);
    PaintRoundBox(picture, whole, 44, Look::ink);
    PaintRoundBox(picture, whole.Grown(-6), 38, Color::Hex(0x4A27A8).WithAlpha(matOpacity));
    const Rect filled = whole.Grown(-14);
    const glm::vec2 matSize = filled.size() / glm::vec2(matCount);
    for (int i = 0; i < matCount.x * matCount.y; ++i) {
        const Rect mat =
            Rect::FromSize(filled.min + matSize * glm::vec2(i % matCount.x, i / matCount.x), matSize);
        // With an odd number of columns this makes a checkerboard: row 0 starts with 0, row 1 with
        // 5. An even number would give stripes.
        const Color color = i % 2 == 0 ? Color::Hex(0x7C50EA) : Look::mat;
        PaintRoundBox(picture, mat.Grown(-4), 28, color.WithAlpha(matOpacity));
    }
    return picture;
}

// `margin` is added on both sides: with 16, a limb of 115 becomes 147 wide. Each limb is three
// nodes in a row, from its root on.
void PaintBody(cv::Mat& picture, const std::vector<glm::vec2>& nodes, float margin, const Color& color) {
    const auto paint = [&](std::size_t from, std::size_t to, float width) {
        PaintLine(picture, nodes[from], nodes[to], width + 2 * margin, color);
    };
    for (const std::size_t root : {Pose::kLeftShoulderNodeIndex, Pose::kRightShoulderNodeIndex,
             Pose::kLeftHipNodeIndex, Pose::kRightHipNodeIndex}) {
        paint(Pose::kChestNodeIndex, root, limbWidth);
        paint(root, root + 1, limbWidth);
        paint(root + 1, root + 2, limbWidth);
    }
    paint(Pose::kLeftShoulderNodeIndex, Pose::kLeftHipNodeIndex, limbWidth);
    paint(Pose::kRightShoulderNodeIndex, Pose::kRightHipNodeIndex, limbWidth);
    // The eyes are 28 apart, and the round ends add half the width on each side: 28 + 156 =
    // headWidth.
    paint(Pose::kLeftEyeNodeIndex, Pose::kRightEyeNodeIndex, headWidth - 28);
}

} // namespace

void Wall::CutHole(const virtualplayer::LimbAngles& angles) {
    hole_ = angles;
    if (!picture_) {
        mats_ = PaintMats();
        picture_ = std::make_shared<Texture>(glm::ivec2(1));
    }
    cv::Mat picture = mats_.clone();
    const std::vector<glm::vec2> nodes = NodesOf(angles);
    // From the widest to the narrowest, and the whole body in each layer. Limb by limb, the edge
    // of one would be drawn across the hole of another.
    PaintBody(picture, nodes, edgeWidth + Look::casing, Look::ink);
    PaintBody(picture, nodes, edgeWidth, white);
    PaintBody(picture, nodes, 0, transparent);
    picture_->Upload({picture.cols, picture.rows}, {picture.data, picture.total() * picture.elemSize()});
}

// From far away it seems to come out of the middle of the picture.
void Wall::Draw(Drawing& drawing) {
    if (!picture_ || nearness <= 0 || opacity <= 0)
        return;
    // Scaling happens about the wall's middle, half its height above the foot, so a small wall
    // floats there and its foot comes down to the object only at a nearness of 1. From here on,
    // lengths are pixels.
    glm::mat4 place = glm::translate(transform().worldMatrix(), {0, wallSize.y / 2 * unitsPerPixel, 0});
    place = glm::scale(place, glm::vec3(nearness * unitsPerPixel));
    const Drawing::Opacity fading(drawing, opacity);
    if (collapse <= 0) {
        drawing.DrawPicture(place, Rect::FromCenter({0, 0}, wallSize), picture_);
        return;
    }
    for (int row = 0; row < matCount.y; ++row)
        for (int column = 0; column < matCount.x; ++column)
            DrawTumblingMat(drawing, place, column, row);
}

// Rows count from the top. Each mat has its own moment and spin, which look random.
void Wall::DrawTumblingMat(Drawing& drawing, const glm::mat4& place, int column, int row) const {
    const glm::vec2 share = 1.0f / glm::vec2(matCount);
    PictureRef part = picture_;
    part.topLeft = share * glm::vec2(column, row);
    part.bottomRight = part.topLeft + share;

    // Worked out from column and row alone, so it stays the same from frame to frame. From -1 to
    // 1, it delays a mat by 0 to 0.2 of the collapse.
    const float whim = std::sin(float(column * 7 + row * 13));
    const float time = std::max(0.f, collapse - 0.1f * (1 + whim));
    glm::vec2 center = (part.topLeft + share / 2.0f - 0.5f) * wallSize * glm::vec2(1, -1);
    // Mats drift outwards and fall ever faster. The one at the top left has a whim of 0: at the
    // end its time is 0.9, so it is 2000 * 0.81 = 1620 pixels down and has not turned.
    center += glm::vec2(0.5f * center.x * time, -2000 * time * time);
    const glm::mat4 fallen = glm::rotate(glm::translate(place, {center, 0}), 2 * whim * time, {0, 0, 1});
    drawing.DrawPicture(fallen, Rect::FromCenter({0, 0}, share * wallSize), part);
}

} // namespace Tarn::HoleInAWall
