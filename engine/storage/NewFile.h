#pragma once

#include <filesystem>
#include <string_view>

// A file that appears under its name once it is complete, in place of the one that was there. Until then
// it has another name in the same folder, and goes with this object. Errors are thrown as
// std::filesystem::filesystem_error.
class NewFile {
public:
    explicit NewFile(std::filesystem::path path); // makes the folder if it is missing
    ~NewFile();
    NewFile(const NewFile&) = delete;
    NewFile& operator=(const NewFile&) = delete;

    void Write(std::string_view bytes);

    // Waits until the disk has it all, so a large file had better not end on the main thread.
    void Finish();

private:
    void ThrowUnless(bool hasSucceeded) const;

    std::filesystem::path path_;
    std::filesystem::path temporaryPath_;
    int descriptor_;
    bool isFinished_ = false;
};
