#include "games/pong/simulation/VidirIrorInput.h"

#include <bit>

namespace VidirIror {

namespace {

// As it travels. Without the tag, as when all is zero, it has no positions.
struct GameInput {
    static constexpr std::uint32_t vidirIrorInputTag = 1;

    struct Position {
        std::uint64_t hasValue = 0;
        Fixed2 value;
    };

    std::uint32_t tag = vidirIrorInputTag;
    std::uint32_t unused = 0;
    std::array<Position, VidirIrorInput::positionCount> positions = {};
};

constexpr std::optional<Fixed2> VidirIrorInput::*positions[VidirIrorInput::positionCount] = {
    &VidirIrorInput::normalizedPosition0, &VidirIrorInput::normalizedPosition1,
    &VidirIrorInput::normalizedPosition2};

bool IsPositionIndex(int index) { return index >= 0 && index < VidirIrorInput::positionCount; }

} // namespace

void VidirIrorInput::Set(int index, Fixed2 value) {
    if (IsPositionIndex(index))
        this->*positions[index] = value;
}

std::optional<Fixed2> VidirIrorInput::Get(int index) const {
    return IsPositionIndex(index) ? this->*positions[index] : std::nullopt;
}

InputBytes VidirIrorInput::ToBytes() const {
    GameInput packed;
    for (int index = 0; index < positionCount; ++index) {
        if (const std::optional<Fixed2> position = Get(index))
            packed.positions[index] = {1, *position};
    }
    return std::bit_cast<InputBytes>(packed);
}

VidirIrorInput VidirIrorInput::FromBytes(const InputBytes& bytes) {
    const auto packed = std::bit_cast<GameInput>(bytes);
    VidirIrorInput input;
    if (packed.tag != GameInput::vidirIrorInputTag)
        return input;
    for (int index = 0; index < positionCount; ++index) {
        const auto& [hasValue, value] = packed.positions[index];
        if (hasValue)
            input.Set(index, value);
    }
    return input;
}

} // namespace VidirIror
