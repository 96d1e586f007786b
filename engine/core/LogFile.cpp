#include "engine/core/LogFile.h"

#include "engine/core/Names.h"

#include <fmt/chrono.h>

LogFile::LogFile(std::filesystem::path path, LogLevel leastForTerminal, std::uintmax_t sizeLimit)
    : path_(std::move(path)), leastForTerminal_(leastForTerminal), sizeLimit_(sizeLimit) {
    Rotate(); // each run has a file of its own
    terminal_ = ReplaceLogSink([this](LogLevel level, std::string_view text) { Write(level, text); });
}

LogFile::~LogFile() { ReplaceLogSink(terminal_); }

void LogFile::Write(LogLevel level, std::string_view text) {
    if (level >= leastForTerminal_)
        terminal_(level, text);
    const std::string line = fmt::format("{:%F %T} {}: {}\n", fmt::localtime(std::time(nullptr)),
        NameOf(level), text.substr(0, sizeLimit_ / 2));
    if (size_ + line.size() > sizeLimit_)
        Rotate();
    file_.clear(); // the disk may have been full
    file_ << line << std::flush;
    size_ += line.size();
}

void LogFile::Rotate() {
    std::error_code isMissing;
    std::filesystem::rename(path_, path_.string() + ".old", isMissing);
    file_ = std::ofstream(path_);
    size_ = 0;
}
