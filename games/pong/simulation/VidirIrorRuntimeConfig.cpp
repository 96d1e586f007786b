#include "games/pong/simulation/VidirIrorRuntimeConfig.h"

#include "games/pong/simulation/kit/Bytes.h"

namespace VidirIror {

static_assert(std::has_unique_object_representations_v<VidirIrorRuntimeConfig>);

std::string VidirIrorRuntimeConfig::ToBytes() const { return VidirIror::ToBytes(*this); }

std::optional<VidirIrorRuntimeConfig> VidirIrorRuntimeConfig::FromBytes(std::string_view bytes) {
    if (bytes.size() != sizeof(VidirIrorRuntimeConfig))
        return std::nullopt;
    const auto config = ByteReader {bytes}.Take<VidirIrorRuntimeConfig>();
    const bool isModeKnown = config.gameMode >= VidirIrorGameMode::Practice
        && config.gameMode <= VidirIrorGameMode::PlayerVsPlayer;
    const bool areAssetsKnown = config == VidirIrorRuntimeConfig {config.seed, config.gameMode};
    return isModeKnown && areAssetsKnown ? std::optional(config) : std::nullopt;
}

// A camera gives fewer poses than there are ticks, so a swinging hand rests in every other step.
SimulationRules SpacePongRules() {
    SimulationRules rules;
    rules.gameSpec.paddleSpec.skipsRestingSteps = true;
    rules.botConfig.takesRisksWhenBehind = true;
    return rules;
}

} // namespace VidirIror
