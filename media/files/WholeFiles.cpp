/*
 * Copies or moves a file to a name that isn't taken, moving by rename where possible and by copy
 * and removal between devices.
 */
#include "media/files/WholeFiles.h"

#include "engine/storage/Files.h"

namespace fs = std::filesystem;

void CopyFileIfNew(const fs::path& source, const fs::path& copy) {
    if (!fs::exists(copy))
        CopyFile(source, copy);
}

void MoveFileToNewName(const fs::path& source, const fs::path& destination) {
    if (fs::exists(destination))
        throw fs::filesystem_error(
            "Cannot move", source, destination, std::make_error_code(std::errc::file_exists));
    fs::create_directories(destination.parent_path());
    std::error_code error;
    fs::rename(source, destination, error);
    if (error == std::errc::cross_device_link) {
        // A rename can't cross file systems. The source goes last, so a copy that throws leaves it
        // in place.
        CopyFile(source, destination);
        fs::remove(source);
    } else if (error) {
        throw fs::filesystem_error("Cannot move", source, destination, error);
    }
}
