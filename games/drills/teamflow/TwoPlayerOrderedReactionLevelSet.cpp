/*
 * Walks the list of levels by index and treats an inactive level as if it weren't there.
 */
#include "games/drills/teamflow/TwoPlayerOrderedReactionLevelSet.h"

namespace TeamFlow {

Ref<TwoPlayerOrderedReactionLevel> TwoPlayerOrderedReactionLevelSet::SelectLevel(int levelId) const {
    // An empty list has a maxLevel of -1, so every index is refused.
    if (levelId < 0 || levelId > maxLevel())
        return {};
    const Ref<TwoPlayerOrderedReactionLevel>& level = allLevels[std::size_t(levelId)];
    return level->object().IsActive() ? level : Ref<TwoPlayerOrderedReactionLevel>();
}

Ref<TwoPlayerOrderedReactionLevel> TwoPlayerOrderedReactionLevelSet::GoToLevel(int delta) {
    // From level 1 with level 2 inactive, a delta of 1 lands on 3. The delta must not be 0, or an
    // inactive level would be tried for ever.
    for (int levelId = currentLevel + delta; levelId >= 0 && levelId <= maxLevel(); levelId += delta)
        if (SelectLevel(levelId)) {
            currentLevel = levelId;
            break;
        }
    return GetCurrentLevel();
}

} // namespace TeamFlow
