#pragma once

#include "engine/core/Log.h"

#include <cstdint>
#include <filesystem>
#include <fstream>

// Takes all that is logged, as long as it lives; the terminal gets only what is important enough. A full file
// is rotated to NAME.old, so the two never hold more than twice the size.
class LogFile {
public:
    LogFile(std::filesystem::path path, LogLevel leastForTerminal, std::uintmax_t sizeLimit = 1 << 20);
    ~LogFile();

private:
    void Write(LogLevel level, std::string_view text);
    void Rotate();

    const std::filesystem::path path_;
    const LogLevel leastForTerminal_;
    const std::uintmax_t sizeLimit_;
    std::ofstream file_;
    std::uintmax_t size_ = 0;
    LogSink terminal_;
};
