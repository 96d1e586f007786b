#pragma once

#include <string>

namespace VidirIror {

namespace RandomNameGenerator {

std::string Generate(); // such as a person might choose: "Brave_Otter4"

}

} // namespace VidirIror
