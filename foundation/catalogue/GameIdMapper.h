#pragma once

#include "engine/scene/Component.h"

#include <memory>
#include <string_view>
#include <vector>

class ActivityBase;

// Knows the games of a scene by the names that the backend has for them.
class GameIdMapper : public Component {
public:
    std::vector<std::shared_ptr<ActivityBase>> activities; // set by the scene

    // None if the scene has no list. Throws if the game is not on it.
    std::shared_ptr<ActivityBase> GetActivityBaseByGameId(std::string_view gameId) const;
};
