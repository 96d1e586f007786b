#pragma once

#include "engine/async/Task.h"
#include "engine/render/Picture.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/text/LocaleBasedString.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class AudioClip;

namespace Rhythm {

// A song of the catalogue. Nothing changes it once it is made.
class MusicInfo {
public:
    virtual ~MusicInfo() = default;

    std::string id; // the key of its records
    std::string musicName;
    LocaleBasedString localeBasedMusicNameStructs;
    std::string artistName;
    LocaleBasedString localeBasedArtistNameStructs;
    int musicBpm = 0;
    std::shared_ptr<AudioClip> musicShortAudioClip; // the preview
    std::string addressableAddress;                 // of the whole song
    PictureRef musicJacket;
    float previewStartTime = 0;
    std::vector<BeatmapInfo> beatmapInfos;
    bool isTutorial = false; // has no difficulties
    float musicVolume = 1;
    std::string description;

    std::optional<std::string> BeatmapInfoIdWithFilter(
        GameModeType gameModeType, BeatmapDifficulty difficulty) const;
    // These may find none. The empty id names the first beatmap.
    const BeatmapInfo* BeatmapInfoById(const std::optional<std::string>& aId) const;
    const BeatmapInfo* BeatmapInfoWithFilter(GameModeType gameModeType, BeatmapDifficulty difficulty) const;

    bool Equals(const MusicInfo& other) const; // by title and artist
    virtual Task<std::shared_ptr<AudioClip>> GetMusic() const;
};

using MusicInfoPtr = std::shared_ptr<const MusicInfo>;

// A song that the previewer has loaded from the disk.
class LocalMusicInfo : public MusicInfo {
public:
    std::shared_ptr<AudioClip> localAudioClip;

    Task<std::shared_ptr<AudioClip>> GetMusic() const override;
};

} // namespace Rhythm
