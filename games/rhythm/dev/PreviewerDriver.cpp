/*
 * Turns a beatmap file on the disk into a playable game scene. A path arrives from the stored
 * settings, the file dialog, a drop or typing, and goes through the selectedPath field, whose
 * debounced changes unload the previous beatmap and parse the new one. Parsing fills the loaded
 * fields, then the audio load opens the skip controls, and the play buttons follow if there is
 * music. StartGame packs the loaded fields into SceneTransitionDataPasser before it loads the
 * scene.
 */
#include "games/rhythm/dev/PreviewerDriver.h"

#include "engine/async/Stream.h"
#include "engine/core/DataFolder.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/input/DroppedFiles.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "engine/text/TimeText.h"
#include "engine/ui/FileDialog.h"
#include "games/rhythm/app/SceneTransitionDataPasser.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"

#include <optional>
#include <stdexcept>
#include <string_view>

namespace Rhythm {

namespace {

using Path = std::filesystem::path;

constexpr float debounceSeconds = 0.25f;
// 16 << 20 is 16,777,216; a file of exactly that size is still read.
constexpr std::uintmax_t largestBeatmap = 16 << 20; // bytes

struct BeatmapFile {
    std::string text;
    BeatmapParser::BeatmapMetadata metadata;
};

bool IsFile(const Path& path) {
    std::error_code error;
    return std::filesystem::is_regular_file(path, error);
}

bool IsFolder(const Path& path) {
    std::error_code error;
    return std::filesystem::is_directory(path, error);
}

Task<BeatmapFile> ReadBeatmapFile(Path path) {
    // Reading and parsing may take a while, so they leave the main thread; the switch back lets
    // the caller touch the interface after its wait.
    co_await OnWorker();
    if (std::filesystem::file_size(path) > largestBeatmap)
        throw std::runtime_error("Too large for a beatmap: " + path.string());
    BeatmapFile file {ReadFile(path), {}};
    file.metadata = BeatmapParser::BeatmapMetadata::Parse(file.text);
    co_await OnMainThread();
    co_return file;
}

// The name comes from the beatmap, and must not lead out of its folder.
std::optional<Path> FindMusic(const Path& beatmapPath, const Path& name) {
    // Normalizing first exposes a climb hidden in the middle: "a/../../song.mp3" becomes
    // "../song.mp3" and is refused, while "a/../song.mp3" becomes "song.mp3" and is looked up
    // beside the beatmap.
    const Path inside = name.lexically_normal();
    if (beatmapPath.parent_path().empty() || inside.empty() || inside.is_absolute()
        || *inside.begin() == "..")
        return {};
    const Path music = beatmapPath.parent_path() / inside;
    return IsFile(music) ? std::optional(music) : std::nullopt;
}

std::string SkipTimeText(float seconds) { return MinutesText(std::chrono::seconds(std::int64_t(seconds))); }

// Exactly "mm:ss".
std::optional<int> ParseSkipTime(std::string_view text) {
    // Serves as the upper limit digit by digit: the tens of both numbers stop at 5 and the units
    // at 9. "01:23" passes and gives 60 * 1 + 23 = 83; "01:60" fails at its 6.
    static constexpr std::string_view highest = "59:59";
    if (text.size() != highest.size() || text[2] != ':')
        return {};
    for (const std::size_t i : {0, 1, 3, 4})
        if (text[i] < '0' || text[i] > highest[i])
            return {};
    const auto numberAt = [&](std::size_t i) { return 10 * (text[i] - '0') + text[i + 1] - '0'; };
    return 60 * numberAt(0) + numberAt(3);
}

} // namespace

void PreviewerDriver::OnCreated() {
    audioPlayer_ = object().Add<AudioSource>();
    slashButton->clicked.Subscribe(*this, [this] { StartGame(slashGameModeInfo); });
    catchButton->clicked.Subscribe(*this, [this] { StartGame(catchGameModeInfo); });
    skipTimePlayButton->clicked.Subscribe(*this, [this] { SkipTimePlayButtonClicked(); });

    Values(selectedPath->changed).Debounce(debounceSeconds).Subscribe(*this, [this](const std::string& path) {
        HandlePathChanged(path);
    });
    Values(skipTimeSlider->changed).Debounce(debounceSeconds).Subscribe(*this, [this](float value) {
        SkipTimeChanged(value);
    });
    Values(skipTimeLabel->editingEnded)
        .Debounce(debounceSeconds)
        .Subscribe(*this, [this](const std::string& text) { SkipTimeLabelChanged(text); });
    DroppedFiles::Current().dropped.Subscribe(
        *this, [this](const std::vector<Path>& paths, glm::vec2) { BeatmapFileDropped(paths); });
    // Needs the audio source added above, because it stops it.
    Unload();
}

void PreviewerDriver::OnStart() {
    Forget(welcomePageController->Present(true));
    const std::string path = Settings().Text(SelectedPathKey);
    // A stored path that no longer names a file opens the dialog instead, starting in its folder
    // if that still exists.
    if (IsFile(path))
        selectedPath->SetText(path);
    else
        Forget(BrowseBeatmap(path));
}

// ---- Choosing a file -----------------------------------------------------------------------------------

Task<void> PreviewerDriver::BrowseBeatmap(Path existingPath) {
    if (!globalEventSystem->IsEnabled()) // the dialog is open
        co_return;
    const Path folder = IsFolder(existingPath.parent_path()) ? existingPath.parent_path() : DataFolder();
    const FileDialogOptions options {.title = "Save",
        .confirmLabel = "Save",
        .cancelLabel = "Cancel",
        .folder = folder,
        .filterName = "OSU",
        .extensions = {"osu"}};
    // Off for as long as the dialog is open, which also makes a second call return at the check
    // above.
    globalEventSystem->SetEnabled(false);
    const std::optional<Path> chosen = co_await ChooseFile(object(), options);
    globalEventSystem->SetEnabled(true);
    if (chosen)
        BeatmapFileSelected(*chosen);
}

void PreviewerDriver::BeatmapFileSelected(const Path& path) {
    Settings().SetText(SelectedPathKey, path);
    selectedPath->SetText(path);
}

void PreviewerDriver::BeatmapFileDropped(const std::vector<Path>& paths) {
    if (paths.empty() || !object().IsActiveInScene())
        return;
    // The dialog starts in the parent of the path it gets, so a made-up file name makes it open in
    // the dropped folder itself.
    if (IsFolder(paths.front()))
        Forget(BrowseBeatmap(paths.front() / "placeholder.osu"));
    else if (IsFile(paths.front()))
        BeatmapFileSelected(paths.front());
}

void PreviewerDriver::HandlePathChanged(const std::string& path) {
    // Comes first for a bad path too, so the play buttons and the audio of the previous beatmap do
    // not outlast its path.
    Unload();
    if (IsFile(path))
        Forget(ParseSelectedFile(path, loading_));
    else
        infoTextArea->SetText((path.empty() ? "Invalid path: " : "File not found: ") + path);
}

void PreviewerDriver::Unload() {
    loading_ = Lifetime();
    loadingAnimation->SetActive(false);
    slashButton->isInteractable = catchButton->isInteractable = false;
    EnableSkipControls(false);
    audioPlayer_->Stop();
    loadedBeatmapFile_.clear();
    loadedAudioClip_.reset();
    skipTime_ = 0;
    // Silent, so that the reset is not taken for a start time chosen with the slider.
    skipTimeSlider->SetSilently(0);
    skipTimeSlider->SetRange(0, 1);
}

void PreviewerDriver::EnableSkipControls(bool areEnabled) {
    skipTimeSlider->isInteractable = skipTimePlayButton->isInteractable = skipTimeLabel->isInteractable =
        areEnabled;
}

Task<void> PreviewerDriver::ParseSelectedFile(Path path, CancellationToken loading) {
    loadingAnimation->SetActive(true);
    try {
        const BeatmapFile file = co_await ReadBeatmapFile(path);
        // Stored before the audio is looked for, so the summary appears even if the music is
        // missing. After an exception the play buttons stay off, as Unload left them.
        loadedMetadata_ = file.metadata;
        loadedBeatmapFile_ = file.text;
        infoTextArea->SetText(loadedMetadata_.ToSummaryString());
        const bool hasMusic = co_await LoadAudio(path, loadedMetadata_.audioFile, loading);
        slashButton->isInteractable = catchButton->isInteractable = hasMusic;
    } catch (const std::exception& error) {
        LogError(std::current_exception());
        infoTextArea->SetText(error.what());
    }
    loadingAnimation->SetActive(false);
}

Task<bool> PreviewerDriver::LoadAudio(Path beatmapPath, std::string audioFile, CancellationToken) {
    if (const std::optional<Path> music = FindMusic(beatmapPath, audioFile))
        loadedAudioClip_ = co_await AudioClip::LoadAndCheck(*music);
    audioPlayer_->SetClip(loadedAudioClip_);

    const float length = loadedAudioClip_ ? float(loadedAudioClip_->length()) : 0;
    const float stored = Settings().Float(SelectedSkipTime);
    // The stored time may come from another song. For a clip of 60 seconds a stored 95 falls back
    // to 0, while for one of 120 seconds it is kept.
    const float start = stored >= 0 && stored <= length ? stored : 0;
    skipTimeSlider->SetRange(0, length);
    skipTimeSlider->SetSilently(start);
    EnableSkipControls(true);
    // Called directly because the silent set does not announce the value; it fills the label and
    // starts the music at that point.
    SkipTimeChanged(start);
    co_return loadedAudioClip_ != nullptr;
}

// ---- Playing -------------------------------------------------------------------------------------------

void PreviewerDriver::SkipTimeChanged(float value) {
    if (!loadedAudioClip_)
        return;
    skipTime_ = value;
    Settings().SetFloat(SelectedSkipTime, value);
    skipTimeLabel->SetTextSilently(SkipTimeText(value));
    SkipTimePlayButtonClicked();
}

void PreviewerDriver::SkipTimePlayButtonClicked() {
    if (!loadedAudioClip_)
        return;
    audioPlayer_->Stop();
    audioPlayer_->SetTime(skipTime_);
    audioPlayer_->Play();
}

void PreviewerDriver::SkipTimeLabelChanged(const std::string& text) {
    // Text in another form changes nothing, and the line after puts the slider's time back into
    // the field. A valid time reaches SkipTimeChanged through the slider's debounced changes.
    if (const std::optional<int> seconds = ParseSkipTime(text))
        skipTimeSlider->Set(float(*seconds));
    skipTimeLabel->SetTextSilently(SkipTimeText(skipTimeSlider->value()));
}

void PreviewerDriver::StartGame(const GameModeInfoPtr& gameModeInfo) {
    BeatmapInfo beatmap {
        .name = loadedMetadata_.creator, .beatmapDifficultyLevel = 1, .gameModeType = gameModeInfo->type};
    // A reference into beatmap, so the text has to be assigned before beatmap is copied into the
    // song below.
    TextAsset& text = gameModeInfo->type == GameModeType::Slash ? beatmap.strokeBeatmap : beatmap.baseBeatmap;
    // Copies the text into the function, because loading a scene in Single mode may end this
    // component before the game reads it.
    text = [file = loadedBeatmapFile_] { return file; };

    const auto song = std::make_shared<LocalMusicInfo>();
    song->musicName = loadedMetadata_.title;
    song->artistName = loadedMetadata_.artist;
    song->musicBpm = loadedMetadata_.bpm;
    song->beatmapInfos = {beatmap};
    song->localAudioClip = loadedAudioClip_;

    SceneTransitionDataPasser& passer = *SceneTransitionDataPasser::Instance();
    passer.musicMenuData.lastGameplayConfig = {song, "", gameModeInfo};
    passer.lastType = SceneTransitionType::MainToGame;
    passer.previewModeConfig = {skipTime_};
    Forget(World::Current().scenes.Load(gameModeInfo->gameSceneName, LoadMode::Single));
}

} // namespace Rhythm
