#include "engine/device/SystemFiles.h"

#include <algorithm>
#include <fstream>

std::string ReadLine(const std::filesystem::path& path) {
    std::string line;
    std::getline(std::ifstream(path), line);
    return line;
}

std::string ReadEntry(const std::filesystem::path& path, const std::string& name) {
    std::ifstream lines(path);
    for (std::string line; std::getline(lines, line);) {
        const std::size_t sign = line.find_first_of(":=");
        if (!line.starts_with(name) || sign == line.npos)
            continue;
        const std::size_t start = line.find_first_not_of(" \t\"", sign + 1);
        const std::size_t end = line.find_last_not_of(" \t\"");
        return start == line.npos ? "" : line.substr(start, end + 1 - start);
    }
    return {};
}

std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& path) {
    std::error_code isMissing;
    std::vector<std::filesystem::path> folders;
    for (const auto& entry : std::filesystem::directory_iterator(path, isMissing))
        folders.push_back(entry.path());
    std::sort(folders.begin(), folders.end());
    return folders;
}
