/*
 * Looks up the text container of a player in a section's list.
 */
#include "gameframework/ingame/summary/GameSummaryViewSection.h"

#include <algorithm>

Ref<GameSummaryViewTextContainer> GameSummaryViewSection::ContainerOf(
    GameSummaryViewTextContainer::Player player) const {
    // If two containers have the same player, the one earlier in the list is taken.
    const auto found = std::ranges::find_if(
        textContainerList, [player](const auto& container) { return container->player == player; });
    return found == textContainerList.end() ? Ref<GameSummaryViewTextContainer>() : *found;
}
