#pragma once

#include <glm/glm.hpp>

#include <limits>

// Of the elements that an arrow key could select, it takes the one for which this is least: straight ahead
// goes before near but aside. Infinite for what does not lie in that direction.
inline float NavigationCost(glm::vec2 offset, glm::vec2 direction) {
    const float along = glm::dot(offset, direction);
    const float across = glm::length(offset - along * direction);
    return along < 1 ? std::numeric_limits<float>::infinity() : along + 3 * across;
}
