#include "engine/core/Log.h"

#include <iostream>
#include <mutex>
#include <utility>

static void WriteToStandardError(LogLevel level, std::string_view text) {
    static constexpr std::string_view prefixes[] = {"", "Warning: ", "Error: "};
    std::cerr << prefixes[static_cast<int>(level)] << text << '\n';
}

static std::mutex sinkMutex;
static LogSink currentSink = WriteToStandardError;

void Log(LogLevel level, std::string_view text) {
    std::lock_guard lock(sinkMutex);
    currentSink(level, text);
}

void LogError(const std::exception_ptr& error) {
    if (!error)
        return;
    try {
        std::rethrow_exception(error);
    } catch (const Cancelled&) {
    } catch (const std::exception& exception) {
        Log(LogLevel::Error, exception.what());
    } catch (...) {
        Log(LogLevel::Error, "An error without a description");
    }
}

LogSink ReplaceLogSink(LogSink sink) {
    std::lock_guard lock(sinkMutex);
    return std::exchange(currentSink, std::move(sink));
}
