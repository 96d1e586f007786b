#include "Mesh.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float pi = 3.14159265f;

// 1 on a line, 0 beside it, with a soft edge.
float Line(float distance, float halfWidth) {
    return std::clamp((halfWidth - std::abs(distance)) / 0.012f + 0.5f, 0.0f, 1.0f);
}

glm::vec3 BasketballColor(const Ball& ball, glm::vec3 p) {
    float sideSeam = std::abs(p.x) - (0.55f + 0.25f * p.y * p.y - 0.1f * p.z * p.z);
    float seam = std::max({Line(p.x, 0.022f), Line(p.y, 0.022f), Line(sideSeam, 0.024f)});
    glm::vec3 panel = (p.x > 0) == (p.y > 0) ? ball.color : ball.secondColor;
    return glm::mix(panel, ball.seamColor, seam);
}

// The dark patches of a football sit on the twelve corners of an icosahedron.
glm::vec3 FootballColor(const Ball& ball, glm::vec3 p) {
    constexpr float golden = 1.618034f;
    float nearest = 0;
    for (int axis = 0; axis < 3; ++axis) {
        for (float sign : {-1.0f, 1.0f}) {
            glm::vec3 corner(0);
            corner[axis] = 1;
            corner[(axis + 1) % 3] = sign * golden;
            nearest = std::max(nearest, std::abs(glm::dot(glm::normalize(corner), p)));
        }
    }
    return glm::mix(ball.color, ball.secondColor,
        std::clamp((nearest - std::cos(ball.patchSize)) / 0.01f + 0.5f, 0.0f, 1.0f));
}

glm::vec3 VolleyballColor(const Ball& ball, glm::vec3 p) {
    glm::vec3 size = glm::abs(p);
    int axis = size.x > size.y ? (size.x > size.z ? 0 : 2) : (size.y > size.z ? 1 : 2);
    float across = std::abs(p[(axis + 1) % 3] / size[axis]);
    return glm::mix(
        across < 0.33f ? ball.secondColor : ball.color, ball.seamColor, 0.5f * Line(across - 0.33f, 0.03f));
}

glm::vec3 ColorAt(const Ball& ball, glm::vec3 p) {
    switch (ball.pattern) {
    case Ball::Pattern::Basketball:
        return BasketballColor(ball, p);
    case Ball::Pattern::Football:
        return FootballColor(ball, p);
    case Ball::Pattern::Volleyball:
        return VolleyballColor(ball, p);
    case Ball::Pattern::Printed:
        return ball.print.Over(ball.color, p);
    }
    return {};
}

} // namespace

glm::vec3 Print::Over(glm::vec3 ground, glm::vec3 place) const {
    float wave = std::sin(glm::dot(firstWave, place)) + std::sin(glm::dot(secondWave, place));
    return glm::mix(ground, color, std::clamp(4 * (wave - 0.5f), 0.0f, 1.0f));
}

glm::vec3 Mesh::Lit(glm::vec3 color, glm::vec3 normal) const {
    return color
        * std::sqrt(light_.elsewhere * (1 + 0.25f * normal.y)
            + light_.lamp * std::max(0.0f, glm::dot(normal, light_.towardsLamp)));
}

void Mesh::AddCorner(glm::vec3 place, glm::vec3 color) {
    corners.push_back({view_.PicturePoint(place) * pictureSize_, view_.distance - place.z, color});
}

static bool IsArm(const Body::Vertex& vertex) {
    Bone bone = Bone(vertex.influences.front().bone);
    return bone == Bone::LeftUpperArm || bone == Bone::LeftForearm || bone == Bone::RightUpperArm
        || bone == Bone::RightForearm;
}

static glm::vec3 ColorAt(const Body::Vertex& vertex, const Look& look, const Outfit& outfit) {
    if (vertex.tint == Tint::Shirt || (outfit.hasLongSleeves && IsArm(vertex)))
        return outfit.shirtPrint.Over(look.tints[static_cast<size_t>(Tint::Shirt)], vertex.position);
    if (vertex.tint == Tint::Trousers && vertex.position.y < outfit.sockHeight)
        return outfit.sockColor;
    if (vertex.tint == Tint::Trousers && vertex.position.y < outfit.trouserHem)
        return look.tints[static_cast<size_t>(Tint::Skin)];
    return look.tints[static_cast<size_t>(vertex.tint)];
}

void Mesh::Add(const Body& body, const Skeleton& skeleton, const Look& look, const Outfit& outfit) {
    int first = static_cast<int>(corners.size());
    Skeleton::Surface surface = skeleton.Pose();
    for (size_t i = 0; i < surface.positions.size(); ++i) {
        const Body::Vertex& vertex = body.vertices[i];
        glm::vec3 position = surface.positions[i];
        if (vertex.tint == Tint::Shoes || vertex.tint == Tint::Soles) {
            glm::vec3 ankle = skeleton.Joint(vertex.position.x > 0 ? Bone::LeftFoot : Bone::RightFoot);
            position = ankle + outfit.shoeSize * (position - ankle);
        }
        AddCorner(position, Lit(ColorAt(vertex, look, outfit), surface.normals[i]));
    }
    for (auto [a, b, c] : body.triangles)
        triangles.push_back({first + a, first + b, first + c});
}

void Mesh::Add(const Ball& ball) {
    constexpr int rows = 32, columns = 64;
    int first = static_cast<int>(corners.size());
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            float down = pi * row / rows, around = 2 * pi * column / columns;
            glm::vec3 normal(
                std::sin(down) * std::cos(around), std::cos(down), std::sin(down) * std::sin(around));
            glm::vec3 place = ball.center + ball.radius * normal;
            glm::vec3 towardsCamera = glm::normalize(glm::vec3(0, view_.eyeHeight, view_.distance) - place);
            float shine = ball.gloss
                * std::pow(
                    std::max(0.0f, glm::dot(glm::normalize(towardsCamera + light_.towardsLamp), normal)),
                    20.0f);
            AddCorner(place, Lit(ColorAt(ball, ball.turn * normal), normal) + shine);
        }
    }
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            int corner = first + row * (columns + 1) + column, below = corner + columns + 1;
            triangles.push_back({corner, corner + 1, below});
            triangles.push_back({corner + 1, below + 1, below});
        }
    }
}
