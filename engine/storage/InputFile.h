#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>

// A file that is open for reading, from its beginning to its end, without being loaded whole. It closes
// when the last holder lets go of it.
class InputFile {
public:
    // Throws std::filesystem::filesystem_error if it cannot be read.
    static std::shared_ptr<InputFile> Open(const std::filesystem::path& path);

    explicit InputFile(const std::filesystem::path& path);
    ~InputFile();
    InputFile(const InputFile&) = delete;
    InputFile& operator=(const InputFile&) = delete;

    std::uint64_t size() const { return size_; }

    // How many bytes came; none at the end.
    std::size_t Read(std::span<char> target);
    void MoveTo(std::uint64_t position);

private:
    std::filesystem::path path_;
    int descriptor_;
    std::uint64_t size_;
};
