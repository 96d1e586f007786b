#pragma once

#include "engine/ui/Elements.h"

#include <filesystem>
#include <optional>

struct FileDialogOptions {
    TextSource title;
    TextSource confirmLabel;
    TextSource cancelLabel;
    std::filesystem::path folder;        // where it begins; the nearest one above, if that is missing
    std::string filterName;              // says which files are shown
    std::vector<std::string> extensions; // {"osu"}, in any case; none shows all files
};

// Lets a person choose one file, by pointer or by keys alone, in front of everything else. It works while
// the scene's own InputDispatcher is off. Gives nothing when it is cancelled, also by Escape.
//
//     if (const auto file = co_await ChooseFile(object(), {.title = "Open", .folder = DataFolder()})) ...
Task<std::optional<std::filesystem::path>> ChooseFile(SceneObject& parent, const FileDialogOptions& options);
