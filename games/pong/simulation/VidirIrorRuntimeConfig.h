#pragma once

#include "games/pong/simulation/VidirIrorBotConfig.h"
#include "games/pong/simulation/VidirIrorGameSpec.h"

#include <optional>
#include <string>
#include <string_view>

namespace VidirIror {

enum class VidirIrorGameMode : std::int32_t { Practice, PlayerVsComputer, PlayerVsPlayer };

// Tunings and templates travel as numbers. There is one of each kind so far.
using AssetRef = std::uint64_t;
constexpr AssetRef standardAsset = 1;

// What a run starts from.
struct VidirIrorRuntimeConfig {
    std::int32_t seed = 0;
    VidirIrorGameMode gameMode = VidirIrorGameMode::Practice;
    AssetRef gameSpecRef = standardAsset;
    AssetRef botRef = standardAsset;
    AssetRef botConfigRef = standardAsset;

    std::string ToBytes() const;
    static std::optional<VidirIrorRuntimeConfig> FromBytes(
        std::string_view bytes); // none if it is unknown here

    bool operator==(const VidirIrorRuntimeConfig&) const = default;
};

// What stays the same for a whole run. None of it is taken from another machine.
struct SimulationRules {
    VidirIrorGameSpec gameSpec;
    VidirIrorBotConfig botConfig;
    bool allowsDebugCommands = true;
};

SimulationRules SpacePongRules(); // by which matches are played

} // namespace VidirIror
