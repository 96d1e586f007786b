#include "engine/camera/virtualplayer/FigurePainter.h"

#include <algorithm>

namespace virtualplayer {

namespace {
// The light that a face of the figure gets from the room.
glm::vec3 Light(glm::vec3 normal) {
    const glm::vec3 lamp = glm::normalize(glm::vec3(-0.5f, 0.8f, 0.7f));
    const glm::vec3 fromFloor(0.30f, 0.26f, 0.23f), fromCeiling(0.50f, 0.52f, 0.56f),
        fromLamp(0.75f, 0.73f, 0.69f);
    return glm::mix(fromFloor, fromCeiling, 0.5f + 0.5f * normal.y)
        + fromLamp * std::max(0.0f, 0.2f + 0.8f * glm::dot(normal, lamp));
}

void DrawShadow(Image& picture, const CameraView& view, const Skeleton& skeleton) {
    struct Spot {
        glm::vec2 center, radius;
        float darkness;
    };
    const float middle = skeleton.Joint(Bone::Pelvis).x;
    std::array<Spot, 3> spots {Spot {{middle, 0}, {0.75f, 0.45f}, 0.35f}};
    for (const Side side : {Side::Left, Side::Right}) {
        const glm::vec3 foot = skeleton.Joint(side == Side::Left ? Bone::LeftFoot : Bone::RightFoot);
        spots[1 + int(side)] = {{foot.x, foot.z + 0.06f}, {0.17f, 0.3f}, 0.08f / std::max(0.13f, foot.y)};
    }
    const glm::vec2 topLeft = view.PicturePoint({middle - 0.9f, 0, -0.6f}),
                    bottomRight = view.PicturePoint({middle + 0.9f, 0, 0.6f});
    const glm::ivec2 first = glm::max(glm::ivec2(topLeft * glm::vec2(picture.size())), 0);
    const glm::ivec2 last = glm::min(glm::ivec2(bottomRight * glm::vec2(picture.size())), picture.size());
    for (int y = first.y; y < last.y; ++y) {
        for (int x = first.x; x < last.x; ++x) {
            // Where the line of sight meets the floor.
            const glm::vec3 ahead =
                view.WorldPoint((glm::vec2(x, y) + 0.5f) / glm::vec2(picture.size()), view.distance - 1);
            const float far = view.eyeHeight / (view.eyeHeight - ahead.y);
            const glm::vec2 floor(ahead.x * far, view.distance - far);
            float light = 1;
            for (const Spot& spot : spots) {
                const glm::vec2 away = (floor - spot.center) / spot.radius;
                const float inside = std::max(0.0f, 1 - glm::dot(away, away));
                light *= 1 - spot.darkness * inside * inside;
            }
            std::uint8_t* pixel = PixelAt(picture, {x, y});
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = std::uint8_t(pixel[channel] * light);
        }
    }
}
} // namespace

void FigurePainter::AddCorner(
    const Image& picture, const CameraView& view, glm::vec3 position, glm::vec3 normal, glm::vec3 color) {
    // Light adds up in squares of the colors that a screen shows.
    corners_.push_back({view.PicturePoint(position) * glm::vec2(picture.size()), view.distance - position.z,
        color * glm::sqrt(Light(normal))});
}

void FigurePainter::Draw(Image& picture, CameraView view, const Figure& figure) {
    view.distance -= figure.nearer;
    DrawShadow(picture, view, figure.skeleton);
    corners_.clear();
    triangles_ = figure.body->triangles;
    const Skeleton::Surface surface = figure.skeleton.Pose();
    for (std::size_t i = 0; i < surface.positions.size(); ++i) {
        const glm::vec3 tint = figure.look.tints[std::size_t(figure.body->vertices[i].tint)];
        AddCorner(picture, view, surface.positions[i], surface.normals[i], tint);
    }
    if (figure.ball) {
        const int first = int(corners_.size());
        const Ball::Surface ball = figure.ball->MakeSurface();
        for (const Ball::Vertex& vertex : ball.vertices)
            AddCorner(picture, view, vertex.position, vertex.normal, vertex.color);
        for (const auto& [a, b, c] : ball.triangles)
            triangles_.push_back({first + a, first + b, first + c});
    }
    rasterizer_.Draw(picture, corners_, triangles_);
}

} // namespace virtualplayer
