#pragma once

#include "engine/camera/virtualplayer/CameraView.h"
#include "engine/camera/virtualplayer/Look.h"
#include "engine/camera/virtualplayer/Rasterizer.h"
#include "engine/camera/virtualplayer/Skeleton.h"

using namespace virtualplayer;

struct Light {
    glm::vec3 towardsLamp {0, 1, 0};
    float lamp = 0.6f;
    float elsewhere = 0.55f;
};

// What is printed on clothes and on some balls: two waves through space that decide between two colors.
struct Print {
    glm::vec3 color {};
    glm::vec3 firstWave {}, secondWave {};

    glm::vec3 Over(glm::vec3 ground, glm::vec3 place) const;
};

// What a figure wears, beyond the colors of its look. Heights are metres above the floor.
struct Outfit {
    Print shirtPrint;
    bool hasLongSleeves = false;
    float trouserHem = 0; // below it, the legs are bare
    float sockHeight = 0;
    glm::vec3 sockColor {};
    float shoeSize = 1;
};

struct Ball {
    enum class Pattern { Basketball, Football, Volleyball, Printed };

    Pattern pattern = Pattern::Basketball;
    glm::vec3 color {}, secondColor {}, seamColor {};
    Print print;
    float patchSize = 0.36f; // of a football, in radians
    float gloss = 0;
    float radius = 0.12f; // metres
    glm::mat3 turn {1};
    glm::vec3 center {};
};

// Lit triangles in a picture. All that is drawn together hides each other correctly.
class Mesh {
public:
    Mesh(const CameraView& view, const Light& light, glm::vec2 pictureSize)
        : view_(view), light_(light), pictureSize_(pictureSize) {}

    void Add(const Body& body, const Skeleton& skeleton, const Look& look, const Outfit& outfit);
    void Add(const Ball& ball);

    std::vector<Rasterizer::Corner> corners;
    std::vector<std::array<int, 3>> triangles;

private:
    void AddCorner(glm::vec3 place, glm::vec3 color);
    glm::vec3 Lit(glm::vec3 color, glm::vec3 normal) const;

    CameraView view_;
    Light light_;
    glm::vec2 pictureSize_;
};
