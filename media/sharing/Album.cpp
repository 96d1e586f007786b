/*
 * Copies finished files into the player's own folder for videos or pictures and can open that
 * folder on the desktop. Paths are worked out first, then the copying moves to a worker.
 */
#include "media/sharing/Album.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/device/Desktop.h"
#include "media/files/WholeFiles.h"

namespace Album {

static Desktop& TheDesktop() { return World::Current().services.Get<Desktop>(); }

std::filesystem::path Folder(Kind kind) {
    return (kind == Kind::Videos ? TheDesktop().videosFolder : TheDesktop().picturesFolder) / "Zumalo";
}

Task<std::filesystem::path> Save(std::filesystem::path file, Kind kind) {
    const std::filesystem::path folder = Folder(kind);
    co_await OnWorker();
    CopyFileIfNew(file, folder / file.filename());
    co_return folder / file.filename();
}

Task<std::filesystem::path> SaveAs(std::filesystem::path file, Kind kind, std::filesystem::path name) {
    std::filesystem::path copy = Folder(kind) / name;
    co_await OnWorker();
    // Counts up until a name is free: if clips/run.mp4 exists, it tries clips/run-2.mp4, then
    // clips/run-3.mp4. Only the last part is replaced, so a folder in the name stays.
    for (int number = 2; std::filesystem::exists(copy); ++number)
        copy.replace_filename(
            name.stem().string() + "-" + std::to_string(number) + name.extension().string());
    CopyFileIfNew(file, copy);
    co_return copy;
}

Task<Shared> Share(std::filesystem::path file, Kind kind) {
    Desktop& desktop = TheDesktop();
    const std::filesystem::path copy = co_await Save(file, kind);
    co_await OnWorker();
    // The copy has been made by now and remains even if the folder can't be opened.
    if (!desktop.OpenFolder(copy.parent_path())) {
        Log(LogLevel::Line, "No file manager shows " + copy.parent_path().string());
        co_return Shared {Analytics::ShareResult::NotShared, std::nullopt};
    }
    co_return Shared {Analytics::ShareResult::Unknown, "folder"};
}

} // namespace Album
