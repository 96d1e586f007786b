#pragma once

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

    std::string invitationCode;
    std::string cloudRegion;
    std::string roomName;

    // None for a region that has no number.
    static std::optional<PhotonConnectionInvitationCode> Generate(
        const std::string& cloudRegion, int currentRoomCount);
    static std::optional<PhotonConnectionInvitationCode> Decode(std::string_view text);

    // The longest beginning of what was typed that could become a code.
    static std::string FormatPartialInvitationCode(std::string_view text);

    // So many characters that a new code seldom names a room that is there.
    static int CodeLengthFor(int currentRoomCount);

    std::string ToString() const { return invitationCode + " (" + cloudRegion + "|" + roomName + ")"; }
    bool operator==(const PhotonConnectionInvitationCode&) const = default;
};

} // namespace VidirIror
