#pragma once

#include <glm/glm.hpp>

// What a picture is drawn on: the screen's framebuffer (0) or a texture's.
struct Surface {
    unsigned framebuffer = 0;
    glm::ivec2 size {0}; // in pixels
};
