#pragma once

#include <filesystem>

// Keeps a second copy of the program out of a data folder, as long as it lives.
class DataFolderLock {
public:
    explicit DataFolderLock(const std::filesystem::path& folder); // throws if another copy has it
    ~DataFolderLock();
    DataFolderLock(const DataFolderLock&) = delete;
    DataFolderLock& operator=(const DataFolderLock&) = delete;

private:
    const int descriptor_;
};
