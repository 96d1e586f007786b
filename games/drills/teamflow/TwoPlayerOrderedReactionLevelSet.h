#pragma once

#include "engine/scene/SceneObject.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionLevel.h"

namespace TeamFlow {

// The levels from the lowest to the highest, and which of them is played.
class TwoPlayerOrderedReactionLevelSet : public Component {
public:
    int currentLevel = 0;
    std::vector<Ref<TwoPlayerOrderedReactionLevel>> allLevels; // set by the scene

    int maxLevel() const { return int(allLevels.size()) - 1; }
    Ref<TwoPlayerOrderedReactionLevel> GetCurrentLevel() const { return SelectLevel(currentLevel); }
    void SetCurrentLevel(int level) { currentLevel = level; }

    // These pass over inactive levels, and stay where they are if there is no other.
    Ref<TwoPlayerOrderedReactionLevel> GoToNextLevel() { return GoToLevel(1); }
    Ref<TwoPlayerOrderedReactionLevel> GoToPrevLevel() { return GoToLevel(-1); }

private:
    Ref<TwoPlayerOrderedReactionLevel> SelectLevel(int levelId) const;
    Ref<TwoPlayerOrderedReactionLevel> GoToLevel(int delta);
};

} // namespace TeamFlow
