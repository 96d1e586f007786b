#pragma once

#include <optional>
#include <string>

namespace AddressablesUtils {

// What is left to download of a scene's package, such as "1,465MB". None if all of it is here.
std::optional<std::string> GetDownloadSize(const std::string& key);

constexpr double Megabytes(std::int64_t bytes) { return double(bytes) / 1024 / 1024; }

} // namespace AddressablesUtils
