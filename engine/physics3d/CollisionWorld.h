#pragma once

#include "engine/physics3d/Collider3D.h"

#include <glm/gtc/quaternion.hpp>

#include <memory>
#include <optional>
#include <vector>

// Bullet's collision detection for numbered shapes; the only file that includes its headers is ours.
class CollisionWorld {
public:
    struct Body {
        Shape3D shape; // in world units
        glm::vec3 position;
        glm::quat rotation;
        Layers layer;
        Layers touchedLayers;
    };

    struct Hit {
        unsigned number;
        glm::vec3 point;
        glm::vec3 normal;
    };

    CollisionWorld();
    ~CollisionWorld();

    void Set(unsigned number, const Body& body); // adds or changes it
    void Remove(unsigned number);

    std::vector<std::pair<unsigned, unsigned>> FindOverlaps(); // the lower number first
    std::optional<Hit> CastRay(const glm::vec3& from, const glm::vec3& to, Layers layers) const;

private:
    struct State;

    std::unique_ptr<State> state_;
};
