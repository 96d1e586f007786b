#include "foundation/services/ServiceFile.h"

#include "engine/core/DataFolder.h"

#include <fstream>
#include <mutex>

constexpr std::uintmax_t largestFile = 10 << 20; // then a new one begins, and the one before the last goes

static std::filesystem::path PathOf(const std::string& name) {
    const std::filesystem::path folder = DataFolder() / "services";
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    return folder / (name + ".jsonl");
}

void ServiceFile::Write(const Json& record) const {
    static std::mutex mutex;
    const std::lock_guard lock(mutex);
    const std::filesystem::path path = PathOf(name_);
    std::ofstream(path, std::ios::app) << WriteJson(record) + "\n";
    std::error_code error; // a full disk is no reason to stop a game
    if (const std::uintmax_t size = std::filesystem::file_size(path, error); !error && size > largestFile)
        std::filesystem::rename(path, path.string() + ".old", error);
}

std::vector<Json> ServiceFile::Read() const {
    std::vector<Json> records;
    std::ifstream file(PathOf(name_));
    for (std::string line; std::getline(file, line);)
        records.push_back(ParseJson(line));
    return records;
}
