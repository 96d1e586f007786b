#pragma once

#include "foundation/catalogue/SetupInstructionType.h"

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace SetupInstructionTypeExtensions {

std::string_view StringValue(SetupInstructionType type); // throws std::out_of_range for any other number

// The video, and what is said with it. None if nothing needs to be explained.
std::optional<std::filesystem::path> VideoPath(SetupInstructionType type);
std::vector<std::string> Instructions(SetupInstructionType type);

} // namespace SetupInstructionTypeExtensions

// Remembers whether the video of a type was seen to its end.
struct SetupInstructionVideoStore {
    SetupInstructionType type = SetupInstructionType::NotApplicable;
    bool viewedBefore = false;

    static std::string GetStoreKey(SetupInstructionType type);
    static SetupInstructionVideoStore GetInitialValue(SetupInstructionType type) { return {type, false}; }
    static SetupInstructionVideoStore LoadFromLocal(SetupInstructionType type);
    void SaveToLocal() const;
};
