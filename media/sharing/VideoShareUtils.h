#pragma once

#include "engine/async/Task.h"
#include "engine/device/Permissions.h"
#include "foundation/analytics/RecordingEvents.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

class ActivityBase;

// Hands the video of a session to its player: to be sent to others, or into the folder of their own videos.
// Sessions are named by their local ids.
namespace VideoShareUtils {

struct ShareAnswer {
    bool done = false; // false if there is no video
    std::optional<Analytics::ShareResult> result;
    std::optional<std::string> target;
};

struct SaveAnswer {
    bool saved = false;
    std::optional<std::filesystem::path> path;
    PermissionAnswer permission = PermissionAnswer::Granted;
};

constexpr bool IsShareVideoAllowed() { return true; }

Task<ShareAnswer> ShareSessionVideo(std::string sessionId);
Task<SaveAnswer> SaveSessionVideo(std::string sessionId);

// The same, and reports it if a game is given.
Task<ShareAnswer> ShareSessionVideoWithAnalytics(
    std::string sessionId, std::shared_ptr<ActivityBase> game, bool isPersonalBest);
Task<SaveAnswer> SaveSessionVideoWithAnalytics(
    std::string sessionId, std::shared_ptr<ActivityBase> game, bool isPersonalBest);

} // namespace VideoShareUtils
