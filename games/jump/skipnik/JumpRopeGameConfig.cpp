/*
 * Finds characters by id or index, and works out from a jump count how many are unlocked and which
 * thresholds lie around it. The counting relies on the order of the list.
 */
#include "games/jump/skipnik/JumpRopeGameConfig.h"

#include <algorithm>

namespace JumpRope {

using CharacterConfig = JumpRopeGameConfig::CharacterConfig;

std::vector<CharacterConfig> JumpRopeGameConfig::charactersUnlockableByJumpCount() const {
    std::vector<CharacterConfig> unlockable;
    std::ranges::copy_if(characters, std::back_inserter(unlockable), &CharacterConfig::unlockableByJumpCount);
    return unlockable;
}

int JumpRopeGameConfig::GetIndexFromId(std::string_view characterId) const {
    const auto found = std::ranges::find(characters, characterId, &CharacterConfig::id);
    return found == characters.end() ? 0 : int(found - characters.begin());
}

std::optional<std::string> JumpRopeGameConfig::GetIdFromIndex(int characterIndex) const {
    // A negative index turns into a huge unsigned one, so -1 for no second player gives nothing
    // too.
    if (std::size_t(characterIndex) >= characters.size())
        return std::nullopt;
    return (*this)[characterIndex].id;
}

int JumpRopeGameConfig::GetNumUnlockedCharacters(int jumpCount) const {
    const auto unlockable = std::ranges::count_if(characters, &CharacterConfig::unlockableByJumpCount);
    if (unlockable == 0)
        return 0;
    // Starts at the second, as the first needs no jumps. With thresholds 0, 100 and 300, a count
    // of 100 gives 2.
    const auto next = std::ranges::upper_bound(characters.begin() + 1, characters.begin() + unlockable,
        jumpCount, {}, &CharacterConfig::requiredCount);
    return int(next - characters.begin());
}

std::pair<int, int> JumpRopeGameConfig::GetNextUnlockPair(int jumpCount) const {
    const int unlocked = GetNumUnlockedCharacters(jumpCount);
    // With those thresholds, 100 jumps give {100, 300} and 300 jumps give {300, -1}.
    const bool hasNext = unlocked < std::ssize(characters) && (*this)[unlocked].unlockableByJumpCount;
    return {unlocked > 0 ? (*this)[unlocked - 1].requiredCount : 0,
        hasNext ? (*this)[unlocked].requiredCount : -1};
}

} // namespace JumpRope
