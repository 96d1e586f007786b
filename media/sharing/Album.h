#pragma once

#include "engine/async/Task.h"
#include "foundation/analytics/RecordingEvents.h"

#include <filesystem>
#include <optional>
#include <string>

// What players take along from their games: the folder "Zumalo" among their own videos or pictures.
namespace Album {

enum class Kind { Videos, Pictures };

std::filesystem::path Folder(Kind kind);

// The copy there, under the same name. Fails if it can't be written.
Task<std::filesystem::path> Save(std::filesystem::path file, Kind kind);

// The copy under another name, which may begin with a folder. If that is taken, it gets a number.
Task<std::filesystem::path> SaveAs(std::filesystem::path file, Kind kind, std::filesystem::path name);

struct Shared {
    Analytics::ShareResult result = Analytics::ShareResult::Unknown;
    std::optional<std::string> target;
};

// Saves it, too, and shows the folder, from where it can be sent to anybody. Whether that happens, nobody
// tells us.
Task<Shared> Share(std::filesystem::path file, Kind kind);

} // namespace Album
