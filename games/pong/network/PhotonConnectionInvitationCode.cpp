/*
 * Packs a random room number and a region number into a short Base32 code, and unpacks it again.
 * Generate picks the length from the number of rooms, draws the room number and lets MakeCode
 * shuffle and spell the bits; Decode reads the characters, undoes the shuffle and calls MakeCode
 * too, so both sides arrive at equal values. Nothing here checks whether a room is in use; the
 * length only makes that unlikely.
 */
#include "games/pong/network/PhotonConnectionInvitationCode.h"

#include "engine/core/Random.h"
#include "games/pong/network/PhotonCloudRegion.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>

namespace VidirIror {

namespace {

using Code = PhotonConnectionInvitationCode;

constexpr int regionBits = PhotonCloudRegion::numberOfBitsToEncode;
constexpr int bitsPerCharacter = Code::CodeLength::numberOfBitsPerCharacters;

// Where each low bit goes. It spreads the region over the characters, so that not all codes end alike.
// Codes travel between machines: never change it.
constexpr std::array<int, 19> bitPlaces = {12, 1, 17, 8, 5, 3, 15, 10, 0, 7, 18, 13, 4, 9, 16, 2, 11, 6, 14};

enum class Shuffling { Do, Undo };

// The table holds each place from 0 to 18 once, so no two bits collide and Undo restores exactly
// what Do was given.
std::uint32_t Shuffled(std::uint32_t value, Shuffling shuffling) {
    // Clears the low 19 bits, which the loop fills in by OR; the higher ones stay where they are.
    std::uint32_t result = value >> bitPlaces.size() << bitPlaces.size();
    for (int bit = 0; bit < std::ssize(bitPlaces); ++bit) {
        const int from = shuffling == Shuffling::Do ? bit : bitPlaces[bit];
        const int to = shuffling == Shuffling::Do ? bitPlaces[bit] : bit;
        // Region 9, for example, has bits 0 and 3, which Do moves to places 12 and 8.
        result |= (value >> from & 1) << to;
    }
    return result;
}

std::string ToBase32(std::uint32_t value, int length) {
    std::string text;
    // Goes from the highest place down and keeps leading zeros: 2072 in three characters is 2, 0,
    // 24, or 20R.
    for (int place = length - 1; place >= 0; --place)
        text += Code::alphabet[(value >> place * bitsPerCharacter) % Code::alphabet.size()];
    return text;
}

// O is read as 0, I and L as 1.
std::optional<std::uint32_t> ValueOf(unsigned char character) {
    const char letter = char(std::toupper(character));
    if (letter == 'O')
        return 0;
    if (letter == 'I' || letter == 'L')
        return 1;
    const std::size_t place = Code::alphabet.find(letter);
    return place == std::string_view::npos ? std::nullopt : std::optional<std::uint32_t>(place);
}

// Rounds up: 20 bits fit in 4 characters, 21 need 5.
int CharactersFor(int bits) { return (bits + bitsPerCharacter - 1) / bitsPerCharacter; }

Code MakeCode(
    const std::string& region, int regionNumber, std::uint32_t roomNumber, Code::CodeLength length) {
    // The region takes the low five bits: room 2072 in region 9 gives 2072 * 32 + 9 = 66313,
    // shuffled to 6529 and written 06C1.
    const std::uint32_t value = Shuffled(roomNumber << regionBits | regionNumber, Shuffling::Do);
    return {ToBase32(value, length.numberOfCharacterToEncode), region,
        ToBase32(roomNumber, length.numberOfCharacterToEncodeRoomName())};
}

} // namespace

int Code::CodeLength::numberOfBitsToEncodeRoomName() const { return numberOfBitsToEncode() - regionBits; }

int Code::CodeLength::numberOfCharacterToEncodeRoomName() const {
    return CharactersFor(numberOfBitsToEncodeRoomName());
}

Code::CodeLength Code::CodeLength::ComputeFromCurrentRoomCount(int count) {
    // The new room is counted in, as a double so that INT_MAX + 1 cannot overflow. 100 rooms ask
    // for 101 / 0.025 = 4040 numbers, or 12 bits; with the region that is 17 bits, so four
    // characters.
    const double roomNumbers = std::ceil((double(count) + 1) / targetCollisionProbability);
    const int length = CharactersFor(ComputeNumberOfBitsToEncode(std::uint64_t(roomNumbers)) + regionBits);
    // For a very large count the upper limit wins, and collisions may then be likelier than the
    // target.
    return {std::clamp(length, minNumberOfCharactersToEncode, maxNumberOfCharactersToEncode)};
}

std::optional<Code> Code::Generate(const std::string& cloudRegion, int currentRoomCount) {
    const std::optional<int> regionNumber = PhotonCloudRegion::ConvertToInt(cloudRegion);
    if (!regionNumber)
        return std::nullopt;
    const CodeLength length = CodeLength::ComputeFromCurrentRoomCount(currentRoomCount);
    // At most 1 << 25, for six characters, so a number below it fits in 32 bits.
    const std::size_t roomNumbers = std::size_t(1) << length.numberOfBitsToEncodeRoomName();
    return MakeCode(cloudRegion, *regionNumber, std::uint32_t(Rng().Below(roomNumbers)), length);
}

std::optional<Code> Code::Decode(std::string_view text) {
    // Six characters of five bits fill 30 bits, so the length check also keeps the value from
    // overflowing.
    if (text.size() < minNumberOfCharactersToEncode || text.size() > maxNumberOfCharactersToEncode)
        return std::nullopt;
    std::uint32_t value = 0;
    for (const char character : text) {
        const std::optional<std::uint32_t> digit = ValueOf(character);
        if (!digit)
            return std::nullopt;
        value = value << bitsPerCharacter | *digit;
    }
    value = Shuffled(value, Shuffling::Undo);
    // Half of the 32 possible numbers belong to no region, so some mistyped codes are refused
    // here.
    const int regionNumber = int(value % (1 << regionBits));
    const std::optional<std::string> region = PhotonCloudRegion::ConvertToString(regionNumber);
    if (!region)
        return std::nullopt;
    // Spelled anew from the numbers instead of copied from the text, so o6cl comes back as 06C1.
    return MakeCode(*region, regionNumber, value >> regionBits,
        CodeLength::ComputeFromNumberOfCharacterToEncode(text.size()));
}

std::string Code::FormatPartialInvitationCode(std::string_view text) {
    // For text of nothing but whitespace the search gives npos; the minimum turns that into the
    // full length, as remove_prefix may not go past the end.
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
    std::string formatted;
    for (const unsigned char character : text.substr(0, maxNumberOfCharactersToEncode)) {
        if (!ValueOf(character))
            break;
        // Only the case changes: an O stays an O on screen and is read as 0 in Decode.
        formatted += char(std::toupper(character));
    }
    return formatted;
}

} // namespace VidirIror
