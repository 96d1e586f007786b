#include "engine/camera/virtualplayer/FigurePainter.h"

#include <opencv2/core/utility.hpp>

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
        glm::vec2 center, perRadius;
        float darkness;
    };
    const float middle = skeleton.Joint(Bone::Pelvis).x;
    std::array<Spot, 3> spots {Spot {{middle, 0}, 1.0f / glm::vec2(0.75f, 0.45f), 0.35f}};
    for (const Side side : {Side::Left, Side::Right}) {
        const glm::vec3 foot = skeleton.Joint(side == Side::Left ? Bone::LeftFoot : Bone::RightFoot);
        spots[1 + int(side)] = {
            {foot.x, foot.z + 0.06f}, 1.0f / glm::vec2(0.17f, 0.3f), 0.08f / std::max(0.13f, foot.y)};
    }
    const glm::vec2 topLeft = view.PicturePoint({middle - 0.9f, 0, -0.6f}),
                    bottomRight = view.PicturePoint({middle + 0.9f, 0, 0.6f});
    const glm::ivec2 first = glm::max(glm::ivec2(topLeft * glm::vec2(picture.size())), 0);
    const glm::ivec2 last = glm::min(glm::ivec2(bottomRight * glm::vec2(picture.size())), picture.size());
    if (first.x >= last.x)
        return;
    for (int y = first.y; y < last.y; ++y) {
        // Where the lines of sight meet the floor: the same distance along the row, and even steps.
        const auto ahead = [&](int x) {
            return view.WorldPoint((glm::vec2(x, y) + 0.5f) / glm::vec2(picture.size()), view.distance - 1);
        };
        const glm::vec3 start = ahead(first.x);
        const float far = view.eyeHeight / (view.eyeHeight - start.y);
        const float step = (ahead(first.x + 1).x - start.x) * far;
        std::uint8_t* pixel = PixelAt(picture, {first.x, y});
        for (int x = 0; x < last.x - first.x; ++x, pixel += 4) {
            const glm::vec2 floor(start.x * far + float(x) * step, view.distance - far);
            float light = 1;
            for (const Spot& spot : spots) {
                const glm::vec2 away = (floor - spot.center) * spot.perRadius;
                const float inside = std::max(0.0f, 1 - glm::dot(away, away));
                light *= 1 - spot.darkness * inside * inside;
            }
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = std::uint8_t(float(pixel[channel]) * light);
        }
    }
}
} // namespace

void FigurePainter::Layer::AddCorner(
    glm::vec2 pictureSize, const CameraView& view, glm::vec3 position, glm::vec3 normal, glm::vec3 color) {
    // Light adds up in squares of the colors that a screen shows.
    corners_.push_back({view.PicturePoint(position) * pictureSize, view.distance - position.z,
        color * glm::sqrt(Light(normal))});
}

void FigurePainter::Layer::Draw(glm::ivec2 pictureSize, const CameraView& view, const Figure& figure) {
    corners_.clear();
    triangles_ = figure.body->triangles;
    const Skeleton::Surface surface = figure.skeleton.Pose();
    for (std::size_t i = 0; i < surface.positions.size(); ++i) {
        const glm::vec3 tint = figure.look.tints[std::size_t(figure.body->vertices[i].tint)];
        AddCorner(pictureSize, view, surface.positions[i], surface.normals[i], tint);
    }
    if (figure.ball) {
        const int first = int(corners_.size());
        const Ball::Surface ball = figure.ball->MakeSurface();
        for (const Ball::Vertex& vertex : ball.vertices)
            AddCorner(pictureSize, view, vertex.position, vertex.normal, vertex.color);
        for (const auto& [a, b, c] : ball.triangles)
            triangles_.push_back({first + a, first + b, first + c});
    }
    rasterizer_.Draw(pictureSize, corners_, triangles_);
}

static CameraView Near(CameraView view, const Figure& figure) {
    view.distance -= figure.nearer;
    return view;
}

// The layers take nearly all the time, so they are drawn side by side.
void FigurePainter::Draw(Image& picture, const CameraView& view, const std::vector<Figure>& figures) {
    layers_.resize(std::max(layers_.size(), figures.size()));
    cv::parallel_for_({0, int(figures.size())}, [&](const cv::Range& range) {
        for (int i = range.start; i < range.end; ++i)
            layers_[i].Draw(picture.size(), Near(view, figures[i]), figures[i]);
    });
    for (std::size_t i = 0; i < figures.size(); ++i) {
        DrawShadow(picture, Near(view, figures[i]), figures[i].skeleton);
        layers_[i].DrawOver(picture);
    }
}

} // namespace virtualplayer
