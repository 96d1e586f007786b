/*
 * Describes the two sides of a match: what each player tells the room, and whether their versions
 * fit together. The opponent is optional, because the local player is known before anyone else has
 * joined.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace VidirIror {

struct VidirIrorPlayerConfig {
    // In the room. The name travels as the nickname.
    struct PhotonCustomPropertyKey {
        static constexpr const char* isAudioChatEnabled = "A"; // a byte
        static constexpr const char* version = "V";
        static inline const std::vector<std::string> expectedPropertyKeys = {isAudioChatEnabled, version};
    };

    std::string screenName = {}; // the opponent's is outside input: show it without reading marks
    bool isAudioChatEnabled = false;
    std::int32_t version = 0;

    std::string ToString() const {
        // A player "Ada" with audio chat on and version 7 becomes "Ada (1|7)".
        return screenName + (isAudioChatEnabled ? " (1|" : " (0|") + std::to_string(version) + ")";
    }
    bool operator==(const VidirIrorPlayerConfig&) const = default;
};

struct VidirIrorPlayersConfig {
    enum class CompareVersionResult { Match, LocalPlayerUpdateRequired, RemotePlayerUpdateRequired };

    VidirIrorPlayerConfig localPlayerConfig;
    std::optional<VidirIrorPlayerConfig> remotePlayerConfig;

    CompareVersionResult CompareVersion() const {
        using enum CompareVersionResult;
        // An opponent who isn't known yet counts as version 0, the same as one who never sent a
        // version.
        const std::int32_t remote = remotePlayerConfig ? remotePlayerConfig->version : 0;
        if (localPlayerConfig.version == remote)
            return Match;
        // The lower version has to update: local 4 against remote 5 gives
        // LocalPlayerUpdateRequired.
        return localPlayerConfig.version < remote ? LocalPlayerUpdateRequired : RemotePlayerUpdateRequired;
    }
};

} // namespace VidirIror
