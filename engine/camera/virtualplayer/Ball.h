#pragma once

#include <glm/glm.hpp>

#include <array>
#include <vector>

namespace virtualplayer {

// A basketball.
struct Ball {
    static constexpr float radius = 0.12f; // metres

    struct Vertex {
        glm::vec3 position;
        glm::vec3 normal;
        glm::vec3 color;
    };
    struct Surface {
        std::vector<Vertex> vertices;
        std::vector<std::array<int, 3>> triangles;
    };
    Surface MakeSurface() const;

    glm::vec3 center {0};
    glm::mat3 turn {1};
};

} // namespace virtualplayer
