/*
 * Translates enum values to fixed names by using their number as an index.
 */
#include "foundation/settings/JumpGameRecords.h"

#include <array>
#include <stdexcept>

std::string_view BunnyHop::StringValue(BunnyHopEndCause cause) {
    // Must keep the order of the enum: RanOutOfTime is 2 and finds the third name.
    static constexpr std::array<std::string_view, 4> names {
        "Unknown", "Finished", "RanOutOfTime", "ManualStop"};
    // The cast makes a negative number huge, so this one comparison catches both ends.
    if (std::size_t(cause) >= names.size())
        throw std::out_of_range("cause");
    return names[std::size_t(cause)];
}

std::string_view JumpRope::GetPrefName(FarmState state) {
    static constexpr std::array<std::string_view, 5> names {
        "Debug", "Gallery", "PickAnimal1P", "PickAnimal2PFirstPlayer", "PickAnimal2PSecondPlayer"};
    if (std::size_t(state) >= names.size())
        throw std::out_of_range("state");
    return names[std::size_t(state)];
}
