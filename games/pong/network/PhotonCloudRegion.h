#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace VidirIror {

// The regions of the room service, numbered for invitation codes.
namespace PhotonCloudRegion {

constexpr int numberOfBitsToEncode = 5;

std::optional<int> ConvertToInt(std::string_view code); // in any case
std::optional<std::string> ConvertToString(int number);

} // namespace PhotonCloudRegion

} // namespace VidirIror
