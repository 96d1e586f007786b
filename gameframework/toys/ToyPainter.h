#pragma once

#include "engine/render/Drawing.h"
#include "gameframework/toys/ToyModel.h"

// Paints the lumps of one toy by the painter's algorithm. They are flattened like a sticker that faces the
// viewer; then all are drawn in ink, a little larger, and from back to front each in its shade with its lit
// part on that.
class ToyPainter {
public:
    ToyPainter(Drawing& drawing, const glm::vec3& feet, const glm::vec3& up, float scale);

    void Add(const ToyModel::Lump& lumpInWorld, const Color& color);
    void Paint(float edge);

private:
    struct FlatLump {
        ToyModel::Ball from;
        ToyModel::Ball to;
        Color color;
        bool hasEdge;
        bool isFlat;
        float depth;
    };

    ToyModel::Ball Flattened(const ToyModel::Ball& ball) const;
    ToyModel::Ball LitPartOf(const ToyModel::Ball& ball) const;
    void DrawStick(const ToyModel::Ball& from, const ToyModel::Ball& to, const Color& color, float edge = 0);

    Drawing& drawing_;
    const Viewer& viewer_;
    const glm::vec3 feet_;
    const glm::vec3 levelForward_; // along the ground, so that looking down on a toy changes no order
    const float scale_;
    std::vector<FlatLump> lumps_;
};
