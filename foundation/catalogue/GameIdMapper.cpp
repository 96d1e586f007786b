/*
 * Searches the activities in list order and returns the first whose id has the given text as its
 * StringValue, matching case exactly.
 */
#include "foundation/catalogue/GameIdMapper.h"

#include "foundation/catalogue/ActivityBase.h"

std::shared_ptr<ActivityBase> GameIdMapper::GetActivityBaseByGameId(std::string_view gameId) const {
    if (activities.empty())
        return nullptr;
    for (const std::shared_ptr<ActivityBase>& activity : activities)
        if (GameIdMethods::StringValue(activity->id) == gameId)
            return activity;
    throw std::out_of_range("No activity has the game id " + std::string(gameId));
}
