#pragma once

#include <bit>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace VidirIror {

// What one friend tells the other: a region and the number of a hidden room, in Crockford's Base32, which has
// no letters that can be taken for one another.
struct PhotonConnectionInvitationCode {
    static constexpr std::string_view alphabet = "0123456789ABCDEFGHJKMNPQRSTVWXYZ";
    static constexpr int minNumberOfCharactersToEncode = 4;
    static constexpr int maxNumberOfCharactersToEncode = 6;

    struct CodeLength {
        static constexpr int numberOfBitsPerCharacters = 5;
        static constexpr double targetCollisionProbability = 0.025; // that a new code names a room in use

        int numberOfCharacterToEncode;

        int numberOfBitsToEncode() const { return numberOfCharacterToEncode * numberOfBitsPerCharacters; }
        int numberOfBitsToEncodeRoomName() const;
        int numberOfCharacterToEncodeRoomName() const;

        static CodeLength ComputeFromCurrentRoomCount(int count);
        static CodeLength ComputeFromNumberOfCharacterToEncode(std::size_t count) { return {int(count)}; }
        static int ComputeNumberOfBitsToEncode(std::uint64_t number) { return int(std::bit_width(number)); }
    };

    std::string invitationCode;
    std::string cloudRegion;
    std::string roomName;

    // None for a region that has no number.
    static std::optional<PhotonConnectionInvitationCode> Generate(
        const std::string& cloudRegion, int currentRoomCount);
    static std::optional<PhotonConnectionInvitationCode> Decode(std::string_view text);

    // The longest beginning of what was typed that could become a code.
    static std::string FormatPartialInvitationCode(std::string_view text);

    std::string ToString() const { return invitationCode + " (" + cloudRegion + "|" + roomName + ")"; }
    bool operator==(const PhotonConnectionInvitationCode&) const = default;
};

} // namespace VidirIror
