#include "foundation/services/ServiceFile.h"

#include "engine/core/DataFolder.h"

#include <fstream>
#include <mutex>

static std::filesystem::path PathOf(const std::string& name) {
    const std::filesystem::path folder = DataFolder() / "services";
    std::filesystem::create_directories(folder);
    return folder / (name + ".jsonl");
}

void ServiceFile::Write(const Json& record) const {
    static std::mutex mutex;
    const std::lock_guard lock(mutex);
    std::ofstream(PathOf(name_), std::ios::app) << WriteJson(record) + "\n";
}

std::vector<Json> ServiceFile::Read() const {
    std::vector<Json> records;
    std::ifstream file(PathOf(name_));
    for (std::string line; std::getline(file, line);)
        records.push_back(ParseJson(line));
    return records;
}
