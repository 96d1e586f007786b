#pragma once

#include "engine/storage/Json.h"

#include <string>
#include <vector>

// Services that watch over an application (analytics, logs, messages, crash reports) don't run on this
// machine. What they would be told is written down in the data folder, one JSON object a line.
class ServiceFile {
public:
    explicit ServiceFile(std::string name) : name_(std::move(name)) {}

    // From any thread.
    void Write(const Json& record) const;

    std::vector<Json> Read() const;

private:
    std::string name_;
};
