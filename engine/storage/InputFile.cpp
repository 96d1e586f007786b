#include "engine/storage/InputFile.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

[[noreturn]] static void ThrowReadError(const std::filesystem::path& path, int error) {
    throw std::filesystem::filesystem_error(
        "Cannot read", path, std::error_code(error, std::generic_category()));
}

std::shared_ptr<InputFile> InputFile::Open(const std::filesystem::path& path) {
    return std::make_shared<InputFile>(path);
}

InputFile::InputFile(const std::filesystem::path& path)
    : path_(path), descriptor_(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {
    struct stat status {};
    if (descriptor_ < 0 || fstat(descriptor_, &status) != 0)
        ThrowReadError(path_, errno);
    if (S_ISDIR(status.st_mode)) {
        close(descriptor_);
        ThrowReadError(path_, EISDIR);
    }
    size_ = static_cast<std::uint64_t>(status.st_size);
}

InputFile::~InputFile() { close(descriptor_); }

std::size_t InputFile::Read(std::span<char> target) {
    const ssize_t count = read(descriptor_, target.data(), target.size());
    if (count < 0)
        ThrowReadError(path_, errno);
    return static_cast<std::size_t>(count);
}

void InputFile::MoveTo(std::uint64_t position) {
    if (lseek(descriptor_, static_cast<off_t>(position), SEEK_SET) < 0)
        ThrowReadError(path_, errno);
}
