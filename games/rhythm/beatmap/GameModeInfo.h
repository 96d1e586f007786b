/*
 * Describes a game mode by its type, icons, name and scene, and is shared through pointers to
 * const.
 */
#pragma once

#include "engine/render/Picture.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"

#include <memory>
#include <string>

namespace Rhythm {

struct GameModeInfo {
    GameModeType type = GameModeType::Catch;
    PictureRef smallIcon;
    PictureRef bigIcon;
    std::string gameModeName;
    std::string gameSceneName;
};

using GameModeInfoPtr = std::shared_ptr<const GameModeInfo>;

} // namespace Rhythm
