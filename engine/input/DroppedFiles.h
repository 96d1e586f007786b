#pragma once

#include "engine/async/Event.h"
#include "engine/core/World.h"

#include <glm/vec2.hpp>

#include <filesystem>
#include <vector>

// Files and folders that are dragged onto the window. A test raises the event itself.
class DroppedFiles {
public:
    static DroppedFiles& Current() { return World::Current().services.Get<DroppedFiles>(); }

    // All of one drop, and where the pointer was: in pixels, y up.
    Event<std::vector<std::filesystem::path>, glm::vec2> dropped;
};
