#pragma once

#include "engine/render/Color.h"
#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace JumpRope {

class JumpRopeCharacter;

// The animals of the game. Their index in `characters` names them everywhere.
struct JumpRopeGameConfig {
    struct CharacterConfig {
        std::string id; // as it is stored, and the name of its toy
        Template<JumpRopeCharacter> template_ = {};
        int requiredCount = 0;             // all-time jumps
        bool unlockableByJumpCount = true; // else a mod unlocks it
        LocalizedString localizedName = {};
    };

    // First those that jumps unlock, in ascending order; the very first is always unlocked.
    std::vector<CharacterConfig> characters;
    std::string homeUISceneName = "HomeUIScene";

    std::vector<CharacterConfig> charactersUnlockableByJumpCount() const;
    int GetIndexFromId(std::string_view characterId) const; // 0 for an unknown one
    std::optional<std::string> GetIdFromIndex(int characterIndex) const;
    int GetNumUnlockedCharacters(int jumpCount) const;
    // The thresholds of the last animal that is unlocked and of the next, which is -1 if there is none.
    std::pair<int, int> GetNextUnlockPair(int jumpCount) const;

    const CharacterConfig& operator[](int index) const { return characters.at(std::size_t(index)); }
};

using ConfigRef = std::shared_ptr<const JumpRopeGameConfig>;

} // namespace JumpRope
