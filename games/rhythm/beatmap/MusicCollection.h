#pragma once

#include "games/rhythm/beatmap/MusicInfo.h"

#include <memory>
#include <string>
#include <vector>

namespace Rhythm {

// The songs that a game mode offers, in the order of the menu.
struct MusicCollection {
    std::string id;
    std::string name;
    std::vector<MusicInfoPtr> musicInfos;

    const std::vector<MusicInfoPtr>& GetMusicInfos() const { return musicInfos; }
};

using MusicCollectionPtr = std::shared_ptr<const MusicCollection>;

} // namespace Rhythm
