/*
 * Turns the latest detection into lines and shapes in world space. Draw goes through the player
 * numbers and hands each player that was found to DrawPlayer, which draws boxes, then limbs, then
 * nodes. Each position passes through PlaceOf, which takes a point from frame pixels to the world
 * by way of pictureSize and the object's transform. Without a detection nothing is drawn, and the
 * helpers rely on that check, since PlaceOf reads the detection directly.
 */
#include "pose/debug/PoseOverlay.h"

#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"

static constexpr float limbWidth = 0.014f; // world units
static constexpr float nodeRadius = 0.014f;
static constexpr float boxWidth = 0.005f;
static constexpr float casing = 0.004f;

void PoseOverlay::Draw(Drawing& drawing) {
    if (!detection)
        return;
    // The colours repeat when there are more players than colours: players 0 and 2 both get the
    // first one.
    static constexpr std::array playerColors {Look::sun, Look::magenta};
    for (int i = 0; i < detection->NumOfPlayers(); ++i)
        if (const PlayerPose* player = detection->GetPlayerPose(i))
            DrawPlayer(drawing, *player->pose, playerColors[i % playerColors.size()]);
}

glm::vec3 PoseOverlay::PlaceOf(const cv::Point2d& framePoint) const {
    // Frame pixels count downwards from the top left corner, while the picture is centred on the
    // object with y upwards, hence the swapped subtraction for y. In a frame of 1080 x 600, the
    // point (540, 150) has the share (0.5, 0.25) and lies a quarter of the picture's height above
    // the centre.
    const glm::vec2 share = glm::vec2(framePoint.x, framePoint.y) / detection->frameSize;
    return transform().ToWorld(
        glm::vec3((share.x - 0.5f) * pictureSize.x, (0.5f - share.y) * pictureSize.y, 0));
}

void PoseOverlay::DrawPlayer(Drawing& drawing, const Pose& pose, const Color& color) const {
    for (const auto& boxes : {pose.handBoxes, pose.shoeBoxes})
        for (const std::optional<cv::Rect2d>& box : boxes)
            DrawBox(drawing, box, white);
    DrawBox(drawing, pose.headBox, white);
    DrawBox(drawing, pose.estBox, color);

    // A limb needs both of its ends; one with a single detected end is left out, though that node
    // still gets its dot.
    for (const auto& [indexA, indexB] : PoseConfig::limbToNodeIndexes) {
        const PoseNode& a = pose.nodes[indexA];
        const PoseNode& b = pose.nodes[indexB];
        if (a.isDetected && b.isDetected)
            drawing.DrawLine({.start = PlaceOf(a.ToPoint()),
                                 .end = PlaceOf(b.ToPoint()),
                                 .startWidth = limbWidth,
                                 .endWidth = limbWidth,
                                 .startColor = color,
                                 .endColor = color},
                {.casing = casing, .casingColor = Look::ink});
    }
    for (const PoseNode& node : pose.nodes)
        if (node.isDetected)
            drawing.DrawShape(glm::translate(glm::mat4(1), PlaceOf(node.ToPoint())),
                Rect::FromCenter(glm::vec2(0), glm::vec2(2 * nodeRadius)),
                {.kind = ShapeKind::Ellipse, .color = white, .outline = casing, .outlineColor = Look::ink});
}

void PoseOverlay::DrawBox(Drawing& drawing, const std::optional<cv::Rect2d>& box, const Color& color) const {
    if (!box)
        return;
    // The corners are already in world units, so the shape gets the identity matrix. Since y
    // points upwards there, the rectangle's lower corner takes its y from the box's bottom right.
    const glm::vec3 topLeft = PlaceOf(box->tl());
    const glm::vec3 bottomRight = PlaceOf(box->br());
    drawing.DrawShape(glm::mat4(1), Rect {{topLeft.x, bottomRight.y}, {bottomRight.x, topLeft.y}},
        {.color = transparent, .outline = boxWidth, .outlineColor = color.WithAlpha(0.7f)});
}
