#pragma once

#include <glm/glm.hpp>

#include <array>
#include <vector>

namespace virtualplayer {

// A rounded bar with oval sections that change along it. Its ends bulge like half an egg; without length it
// is an egg.
class Lump {
public:
    struct Section {
        float along; // 0 where the bar starts, 1 where it ends
        float halfWidth, halfDepth;
        float forwards = 0;
    };

    static Lump Egg(glm::vec3 center, glm::vec3 halves);
    // `front` is the way that depths are measured.
    Lump(glm::vec3 from, glm::vec3 to, const std::vector<Section>& sections, glm::vec3 front = {0, 0, 1});
    Lump(glm::vec3 from, glm::vec3 to, float startRadius, float endRadius);

    Lump& Bulge(float start, float end); // how far the ends reach beyond the bar
    Lump& Square(float share);           // 0 leaves the sections oval, 1 gives them corners

    float Distance(glm::vec3 point) const; // below zero inside; exact on the surface only
    void Widen(glm::vec3& low, glm::vec3& high) const;

private:
    glm::vec3 start_, axis_, side_, front_;
    float length_;
    std::array<float, 2> bulge_;
    float squareness_ = 0;
    std::array<glm::vec3, 33> table_; // half width, half depth and the way forwards, at even steps
};

// Lumps that melt into each other, and are cut where something else has to show: signed distance fields,
// joined by a smooth union.
class Clay {
public:
    // Softness is about the width of the seam.
    void Add(const Lump& lump, float softness = 0) { steps_.push_back({Kind::Add, lump, softness}); }
    void Carve(const Lump& lump, float softness = 0) { steps_.push_back({Kind::Carve, lump, softness}); }
    // Takes away what lies beyond a plane.
    void Trim(glm::vec3 point, glm::vec3 outwards, float softness) {
        planes_.push_back({point, glm::normalize(outwards), softness});
    }

    float Distance(glm::vec3 point) const;
    float Front(float x, float y) const; // z of the foremost surface

    struct Mesh {
        std::vector<glm::vec3> points;
        std::vector<std::array<int, 3>> triangles; // counterclockwise from outside
    };
    Mesh Harden(float fineness) const; // with triangles of about that size

private:
    enum class Kind { Add, Carve };
    struct Step {
        Kind kind;
        Lump lump;
        float softness;
    };
    struct Plane {
        glm::vec3 point, outwards;
        float softness;
    };
    std::vector<Step> steps_;
    std::vector<Plane> planes_;
};

} // namespace virtualplayer
