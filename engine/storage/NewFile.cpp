#include "engine/storage/NewFile.h"

#include <atomic>
#include <cerrno>
#include <fcntl.h>
#include <fmt/format.h>
#include <unistd.h>

// Two writers of the same file, in this process or in another, must not meet.
static std::filesystem::path FindTemporaryPath(const std::filesystem::path& path) {
    static std::atomic<int> counter = 0;
    std::filesystem::path temporaryPath = path;
    temporaryPath += fmt::format(".{}-{}.part", getpid(), ++counter);
    return temporaryPath;
}

static int Create(const std::filesystem::path& path) {
    if (path.has_parent_path())
        std::filesystem::create_directories(path.parent_path());
    return open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
}

NewFile::NewFile(std::filesystem::path path)
    : path_(std::move(path)), temporaryPath_(FindTemporaryPath(path_)), descriptor_(Create(temporaryPath_)) {
    ThrowUnless(descriptor_ >= 0);
}

NewFile::~NewFile() {
    close(descriptor_);
    if (!isFinished_)
        unlink(temporaryPath_.c_str());
}

void NewFile::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t count = write(descriptor_, bytes.data(), bytes.size());
        ThrowUnless(count >= 0);
        bytes.remove_prefix(static_cast<std::size_t>(count));
    }
}

void NewFile::Finish() {
    ThrowUnless(fsync(descriptor_) == 0);
    ThrowUnless(rename(temporaryPath_.c_str(), path_.c_str()) == 0);
    isFinished_ = true;
}

void NewFile::ThrowUnless(bool hasSucceeded) const {
    if (!hasSucceeded)
        throw std::filesystem::filesystem_error(
            "Cannot write", path_, std::error_code(errno, std::generic_category()));
}
