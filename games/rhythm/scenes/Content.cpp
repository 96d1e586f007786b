/*
 * Puts together the game's fixed content: its songs with their beatmaps, the modes and the
 * settings. The constructor turns short song entries into full MusicInfo objects and gathers them
 * in two collections, with and without the tutorial. File names are derived from song and beatmap
 * ids, so the ids must match the assets. AddSingletons then hands this content to the objects that
 * every scene starts with.
 */
#include "games/rhythm/scenes/Content.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Assets.h"
#include "engine/core/Names.h"
#include "engine/core/World.h"
#include "engine/render/Picture.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Files.h"
#include "engine/ui/Look.h"
#include "foundation/configuration/Utils.h"
#include "games/rhythm/Melodrix.h"
#include "games/rhythm/analytics/AnalyticsManager.h"
#include "games/rhythm/app/AddressableAssetManager.h"
#include "games/rhythm/app/ApplicationController.h"
#include "games/rhythm/app/DevicePerformanceManager.h"
#include "games/rhythm/app/MusicGameZUSceneLoader.h"
#include "games/rhythm/app/SceneNames.h"
#include "games/rhythm/app/SceneTransitionDataPasser.h"
#include "games/rhythm/app/SingletonManager.h"
#include "games/rhythm/app/ZUConfig.h"
#include "games/rhythm/art/Covers.h"
#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicCollection.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/records/PlayerDataManager.h"
#include "games/rhythm/text/TableNameMethods.h"

#include <fmt/format.h>
#include <memory>
#include <string>
#include <vector>

namespace Rhythm {

namespace {

constexpr float tutorialVolume = 0.6f; // below the voice

// The id also names the files: "paper-boats" leads to melodrix/paper-boats.ogg, to
// paper-boats-preview for the short clip, and to melodrix/paper-boats-slash-easy.osu and its like
// for the beatmaps.
struct SongEntry {
    std::string id;
    std::string title;
    std::string simplifiedTitle;
    std::string traditionalTitle;
    int bpm = 0;
    std::vector<int> stars; // for each difficulty that it has
    PictureRef cover;
};

// The difficulty is used as an index into the stars, so Easy must be 0 and Hard 1. A difficulty
// without stars makes at() throw.
BeatmapInfo MakeBeatmap(const SongEntry& song, GameModeType mode, BeatmapDifficulty difficulty) {
    const bool isSlash = mode == GameModeType::Slash;
    BeatmapInfo beatmap;
    // Unique only within a song: each song with an easy Slash beatmap calls it "slash-easy".
    beatmap.id = fmt::format(
        "{}-{}", isSlash ? "slash" : "catch", difficulty == BeatmapDifficulty::Easy ? "easy" : "hard");
    beatmap.gameModeType = mode;
    beatmap.beatmapDifficulty = difficulty;
    beatmap.beatmapDifficultyLevel = song.stars.at(std::size_t(difficulty));
    // Only the text for the beatmap's own mode is set, and the other stays empty. Readers must
    // choose by mode in the same way.
    TextAsset& text = isSlash ? beatmap.strokeBeatmap : beatmap.baseBeatmap;
    // The name is fixed now, but the file is read at each call. A missing file therefore shows up
    // when the beatmap is opened, not when the content is built.
    text = [name = fmt::format("melodrix/{}-{}.osu", song.id, beatmap.id)] {
        return ReadFile(AssetFile(name));
    };
    return beatmap;
}

std::shared_ptr<MusicInfo> MakeSong(const SongEntry& entry) {
    const auto song = std::make_shared<MusicInfo>();
    song->id = entry.id;
    song->musicName = entry.title;
    song->localeBasedMusicNameStructs.list = {
        {"zh-Hans", entry.simplifiedTitle, {}}, {"zh-Hant", entry.traditionalTitle, {}}};
    song->artistName = "Zumalo";
    song->musicBpm = entry.bpm;
    song->musicShortAudioClip = MelodrixSound(entry.id + "-preview");
    song->addressableAddress = "melodrix/" + entry.id + ".ogg";
    song->musicJacket = entry.cover;
    // The order is Slash before Catch, and easy before hard within each. An entry with two star
    // counts gives four beatmaps, and the tutorial with its single one gives an easy beatmap for
    // each mode.
    for (const GameModeType mode : {GameModeType::Slash, GameModeType::Catch})
        for (std::size_t difficulty = 0; difficulty < entry.stars.size(); ++difficulty)
            song->beatmapInfos.push_back(MakeBeatmap(entry, mode, BeatmapDifficulty(difficulty)));
    return song;
}

// The developer menu is enabled only where Utils::isProduction() is false.
ZUConfigPtr MakeConfig() {
    const auto loader = std::make_shared<MusicGameZUSceneLoader>();
    loader->musicGameTile = MelodrixTile();
    return std::make_shared<ZUConfig>(ZUConfig {.sceneLoader = loader,
        .isInsideZU = true,
        .enableDevMenu = !Utils::isProduction(),
        .homeUISceneName = "HomeUIScene",
        .musicGameRootPathForAddressable = "."});
}

// Each singleton gets an object of its own, named after its type, and is listed with the manager.
// The word "template" before Add is needed because the expression depends on T.
template <class T> T& AddSingleton(SingletonManager& manager) {
    T& singleton = manager.object().Add(std::string(TypeName<T>())).template Add<T>();
    manager.allSingletons.push_back(singleton);
    return singleton;
}

} // namespace

// The content belongs to the current world's services, so there must be a world before this is
// called.
Content& Content::Current() { return World::Current().services.Get<Content>(); }

Content::Content() : zuConfig(MakeConfig()) {
    std::vector<MusicInfoPtr> songs {
        MakeSong({"paper-boats", "Paper Boats", "纸船", "紙船", 90, {1, 3},
            PaintCover(MelodrixLook::lightWater, "sailboat", "duck")}),
        MakeSong({"kitchen-parade", "Kitchen Parade", "厨房大游行", "廚房大遊行", 120, {2, 5},
            PaintCover(Look::clay, "cooking", "drum")}),
        MakeSong({"night-bikes", "Night Bikes", "夜骑", "夜騎", 140, {3, 7},
            PaintCover(Look::mat, "bicycle", "crescent-moon")}),
    };
    // Has to be made before the tutorial is inserted into the same vector below. The two
    // collections share the MusicInfo objects, so a change to a song shows in both.
    songsWithoutTutorial = std::make_shared<MusicCollection>(MusicCollection {"songs", "Songs only", songs});

    const auto tutorial = MakeSong({"tutorial", "Tutorial", "教程", "教學", 120, {0},
        PaintCover(Look::grass, "graduation-cap", "sparkles")});
    tutorial->isTutorial = true;
    tutorial->musicVolume = tutorialVolume;
    songs.insert(songs.begin(), tutorial);
    allSongs = std::make_shared<MusicCollection>(MusicCollection {"all", "Tutorial and songs", songs});
}

// Makes a new object at each call and looks the name up then, so one made earlier keeps the name
// it got. Whatever is not Slash is treated as Catch.
GameModeInfoPtr Content::Mode(GameModeType type) const {
    const bool isSlash = type == GameModeType::Slash;
    const PictureRef icon = Picture(isSlash ? "icons/melodrix-ball" : "icons/melodrix-note");
    return std::make_shared<GameModeInfo>(GameModeInfo {.type = type,
        .smallIcon = icon,
        .bigIcon = icon,
        .gameModeName = TableNameMethods::GetLocalizedString(isSlash ? "melodrix_slash" : "melodrix_catch"),
        .gameSceneName = isSlash ? SceneNames::slashGame : SceneNames::catchGame});
}

std::shared_ptr<AudioClip> MelodrixSound(const std::string& name) {
    return AudioClip::Load(AssetFile("melodrix/" + name + ".ogg"));
}

void AddSingletons(SceneObject& scene) {
    const Content& content = Content::Current();
    auto& manager = scene.Add("Singletons").Add<SingletonManager>();
    AddSingleton<SceneTransitionDataPasser>(manager).presetSceneTransitionDataForTesting = {
        {.catchMusicCollection = content.allSongs, .slashMusicCollection = content.allSongs}};
    AddSingleton<PlayerDataManager>(manager);
    AddSingleton<ApplicationController>(manager);
    AddSingleton<AddressableAssetManager>(manager).zuConfig = content.zuConfig;
    AddSingleton<AnalyticsManager>(manager);
    AddSingleton<DevicePerformanceManager>(manager);
}

} // namespace Rhythm
