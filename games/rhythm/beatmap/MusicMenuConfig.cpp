/*
 * Keeps one music collection for each of two game modes, Slash and Catch, and picks the field by
 * mode for reading and replacing.
 */
#include "games/rhythm/beatmap/MusicMenuConfig.h"

#include <fmt/format.h>
#include <stdexcept>

namespace Rhythm {

static bool IsSlash(GameModeType type) {
    // Without this check any other mode would pass for Catch in both callers.
    if (type != GameModeType::Slash && type != GameModeType::Catch)
        throw std::out_of_range(fmt::format("type: {}", int(type)));
    return type == GameModeType::Slash;
}

MusicCollectionPtr MusicMenuConfig::GetCollectionByGameModeType(GameModeType type) const {
    return IsSlash(type) ? slashMusicCollection : catchMusicCollection;
}

void MusicMenuConfig::SetCollection(MusicCollectionPtr musicCollection, GameModeType type) {
    MusicCollectionPtr& collection = IsSlash(type) ? slashMusicCollection : catchMusicCollection;
    collection = std::move(musicCollection);
}

} // namespace Rhythm
