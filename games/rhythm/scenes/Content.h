#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/app/ZUConfig.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicCollection.h"

#include <memory>
#include <string>

namespace Rhythm {

// The game's songs, modes and settings: `Content::Current().allSongs`.
class Content {
public:
    static Content& Current();

    Content();

    GameModeInfoPtr Mode(GameModeType type) const; // in the player's language

    ZUConfigPtr zuConfig;
    MusicCollectionPtr allSongs; // the tutorial first
    MusicCollectionPtr songsWithoutTutorial;
};

std::shared_ptr<AudioClip> MelodrixSound(const std::string& name); // of those made for this game alone

// Every scene begins with these, so that each can be the first.
void AddSingletons(SceneObject& scene);

} // namespace Rhythm
