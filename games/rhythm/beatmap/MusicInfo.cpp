/*
 * Finds a song's beatmap by mode and difficulty or by id, and provides its audio: from the asset
 * manager, or from a clip already held.
 */
#include "games/rhythm/beatmap/MusicInfo.h"

#include "engine/async/Completion.h"
#include "engine/audio/AudioClip.h"
#include "games/rhythm/app/AddressableAssetManager.h"

namespace Rhythm {

std::optional<std::string> MusicInfo::BeatmapInfoIdWithFilter(
    GameModeType gameModeType, BeatmapDifficulty difficulty) const {
    // The first match in list order wins. For a tutorial, only the mode has to match.
    for (const BeatmapInfo& beatmap : beatmapInfos)
        if (beatmap.gameModeType == gameModeType && (isTutorial || beatmap.beatmapDifficulty == difficulty))
            return beatmap.id;
    return {};
}

// The result points into beatmapInfos, so it lives no longer than the song.
const BeatmapInfo* MusicInfo::BeatmapInfoById(const std::optional<std::string>& aId) const {
    if (!aId)
        return nullptr;
    for (const BeatmapInfo& beatmap : beatmapInfos)
        if (aId->empty() || beatmap.id == *aId)
            return &beatmap;
    return nullptr;
}

const BeatmapInfo* MusicInfo::BeatmapInfoWithFilter(
    GameModeType gameModeType, BeatmapDifficulty difficulty) const {
    // A filter without a match gives no id, which the lookup turns into null.
    return BeatmapInfoById(BeatmapInfoIdWithFilter(gameModeType, difficulty));
}

bool MusicInfo::Equals(const MusicInfo& other) const {
    return musicName + artistName == other.musicName + other.artistName;
}

Task<std::shared_ptr<AudioClip>> MusicInfo::GetMusic() const {
    return AddressableAssetManager::Instance()->GetMusic(addressableAddress);
}

Task<std::shared_ptr<AudioClip>> LocalMusicInfo::GetMusic() const {
    // The clip is there already, so the task is completed before it is returned.
    const Completion<std::shared_ptr<AudioClip>> loaded;
    loaded.Succeed(localAudioClip);
    return loaded.task();
}

} // namespace Rhythm
