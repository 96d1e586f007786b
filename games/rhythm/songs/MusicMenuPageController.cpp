/*
 * Connects the song list, the difficulty selector, the preview music and the animations of the
 * page. A quick change in the list redraws the texts, score and level, while a confirmed change
 * switches the preview. A new difficulty goes from the selector through SetDifficulty to the list
 * and the score. The update methods read the current song, mode and difficulty from their holders,
 * so these must be set before an update runs. Present and Dismiss share transition_, which keeps
 * them from overlapping.
 */
#include "games/rhythm/songs/MusicMenuPageController.h"

#include "engine/async/Lifetime.h"
#include "engine/async/TaskGroups.h"
#include "engine/async/Waits.h"
#include "engine/core/Names.h"
#include "engine/text/Localization.h"
#include "engine/text/NumberText.h"
#include "engine/ui/Layout.h"
#include "games/rhythm/records/AllPlayerData.h"
#include "games/rhythm/records/PlayerDataManager.h"
#include "games/rhythm/text/LocaleBasedString.h"
#include "games/rhythm/text/TableNameMethods.h"
#include "games/rhythm/ui/VibrationManager.h"

namespace Rhythm {

static constexpr float leaveFadeSeconds = 0.3f;
static constexpr float startFadeSeconds = 0.1f;

void MusicMenuPageController::OnCreated() {
    SubscribeToList();
    paginationLeftArrow->clicked.Subscribe(*this, [this] { musicListController->GoToPrev(); });
    paginationRightArrow->clicked.Subscribe(*this, [this] { musicListController->GoToNext(); });
    backButton->clicked.Subscribe(*this, [this] {
        VibrationManager::OnBackButtonClick();
        BackButtonClicked.Raise();
    });
    difficultySelector->DifficultyChanged.Subscribe(*this, [this](BeatmapDifficulty difficulty) {
        Forget(animationController->PlayRefreshMusicListAnimation());
        // The page is brought up to date before the event is raised, so its listeners already find
        // the new difficulty here.
        SetDifficulty(difficulty);
        DifficultySelectionChanged.Raise(difficulty);
    });
    // Gives the selector and the list the same starting value. There is no game mode yet, so the
    // score section is hidden and the level is 0.
    SetDifficulty(BeatmapDifficulty::Easy);
}

void MusicMenuPageController::SubscribeToList() {
    MusicListController& list = *musicListController;
    list.InitMusicSet.Subscribe(*this, [this](const MusicInfoPtr& song) { UpdateMusicInfo(*song); });
    list.QuickMusicChanged.Subscribe(*this, [this](const MusicInfoPtr& song, bool isFirstChange) {
        // The first change comes from filling the list and not from a scroll, so it gets no
        // vibration or sound.
        if (!isFirstChange) {
            VibrationManager::OnItemScroll();
            sfxAudioSource->PlayOnce(songScrollClip);
        }
        UpdateMusicInfo(*song);
    });
    list.ConfirmedMusicChanged.Subscribe(*this, [this](const MusicInfoPtr& song, bool) {
        backgroundMusicController->SwitchToMusic(song->musicShortAudioClip, song->previewStartTime);
    });
    list.ItemStartButtonClicked.Subscribe(*this, [this](const MusicInfoPtr& song) {
        VibrationManager::OnStartButtonClick();
        // The id is empty if the song has no beatmap for this mode and difficulty, so listeners
        // must expect that. The mode is read without a check and needs an earlier Present.
        MusicStartButtonClicked.Raise(
            song, song->BeatmapInfoIdWithFilter(curGameModeInfo_->type, difficultySelector->GetDifficulty()));
    });
}

Task<void> MusicMenuPageController::Present(
    MusicCollectionPtr collection, GameModeInfoPtr info, bool instantly) {
    if (transition_.IsSet())
        co_return;
    // Held until the coroutine ends, so the flag stays set across the await and a Dismiss during
    // the entrance returns at once.
    const Lifetime running = transition_.Set();
    GoActive();
    // This may already raise song events, which update the page with the mode of the last Present
    // or with none. ResetState then repeats the updates with the new mode, and needs the new list
    // for them.
    musicListController->SetMusicCollection(collection);
    ResetState(info);
    // Without initialised animations the page skips the entrance and goes straight on to the
    // music.
    if (animationController->IsInitialised())
        co_await animationController->PlayEnterAnimation(instantly);
    StartPlaying();
    keyboardController->SetEnabled(true);
}

Task<void> MusicMenuPageController::Dismiss(bool instantly) {
    if (transition_.IsSet())
        co_return;
    const Lifetime running = transition_.Set();
    // Keys are cut off before the exit begins, just as Present enables them after the entrance has
    // ended.
    keyboardController->SetEnabled(false);
    // The page stays active until both the music has stopped and the exit is over, since the exit
    // is played on its elements.
    co_await All({StopPlaying(instantly), animationController->PlayExitAnimation(instantly)});
    GoInactive();
}

Task<void> MusicMenuPageController::StopPlaying(bool instantly) {
    return backgroundMusicController->StopRunning(instantly, leaveFadeSeconds);
}

Task<void> MusicMenuPageController::PrepareForEnteringGame() {
    sfxAudioSource->PlayOnce(enterGameClip);
    // The fade is not awaited: the caller continues on the next frame while the music is still
    // fading out.
    Forget(backgroundMusicController->StopRunning(false, startFadeSeconds));
    return NextFrame();
}

void MusicMenuPageController::ResetState(GameModeInfoPtr info) {
    // Comes first because the score and the difficulty level below are looked up with this mode.
    curGameModeInfo_ = std::move(info);
    musicListController->SetGameModeType(curGameModeInfo_->type);
    UpdatePageTitle(*curGameModeInfo_);
    UpdateScoreSection();
    UpdateDifficultySelector();
}

void MusicMenuPageController::SetDifficulty(BeatmapDifficulty difficulty) {
    // The selector holds the page's difficulty, and both updates below read it from there.
    difficultySelector->SetDifficulty(difficulty);
    UpdateDifficultySelector();
    musicListController->SetDifficulty(difficulty);
    UpdateScoreSection();
}

void MusicMenuPageController::UpdatePageTitle(const GameModeInfo& info) {
    pageTitleIcon->picture = info.smallIcon;
    std::string name = info.gameModeName;
    // Shifts ASCII letters alone: 's' is 115, and 115 - 32 = 83 is 'S'. Other bytes, such as those
    // of accented letters in UTF-8, stay as they are.
    for (char& letter : name)
        if (letter >= 'a' && letter <= 'z')
            letter += 'A' - 'a';
    pageTitle->SetText(name);
}

void MusicMenuPageController::UpdateMusicInfo(const MusicInfo& info) {
    const std::string& locale = Texts().locale.value();
    UpdateTitleSection(info, locale);
    UpdateSubtitleSection(info, locale);
    UpdateScoreSection();
    UpdateDifficultySelector();
}

// The last argument carries the wanted locale as well as the text and font to use if the list has
// no entry for it. With "ja" wanted and only "en" listed, the plain name appears in the fallback
// font.
static void ShowName(Label& label, const LocaleBasedString& names, const LocaleStringStruct& otherwise) {
    const auto found = std::find_if(names.list.begin(), names.list.end(),
        [&](const LocaleStringStruct& name) { return name.locale == otherwise.locale; });
    const LocaleStringStruct& shown = found == names.list.end() ? otherwise : *found;
    label.SetText(shown.str);
    label.style.face = shown.font;
}

void MusicMenuPageController::UpdateTitleSection(const MusicInfo& info, const std::string& locale) {
    // The title of a tutorial comes from the text tables, with a font chosen by locale, and not
    // from the song's own names.
    if (info.isTutorial) {
        musicTitle->SetText(TableNameMethods::GetLocalizedString(tutorialKey));
        musicTitle->style.face = TableNameMethods::GetLocaleTMPFont(locale, musicTitleFontSettings);
        return;
    }
    ShowName(*musicTitle, info.localeBasedMusicNameStructs,
        {locale, info.musicName, musicTitleFontSettings.fallbackFontAsset});
}

void MusicMenuPageController::UpdateSubtitleSection(const MusicInfo& info, const std::string& locale) {
    ShowName(*musicSubtitle, info.localeBasedArtistNameStructs,
        {locale, info.artistName, musicSubtitleFontSettings.fallbackFontAsset});
}

void MusicMenuPageController::UpdateScoreSection() {
    const MusicInfoPtr song = musicListController->CurrentQuickMusicInfo();
    if (!song || !curGameModeInfo_) {
        scoreSection->SetActive(false);
        return;
    }
    const std::optional<PlayRecord> record = PlayerDataManager::Instance()->allPlayerData.GetPlayRecord(
        song->id, curGameModeInfo_->type, difficultySelector->GetDifficulty());
    // A tutorial shows no score, even if a record exists for it.
    scoreSection->SetActive(record && !song->isTutorial);
    if (record) {
        scoreText->SetText(GroupedText(std::int64_t(record->bestGameStats.score)));
        // The width is measured from the new text, so it has to follow SetText.
        scoreText->rectangle().SetSize(Axis::Horizontal, PreferredSize(scoreText->object()).x);
        gradeText->SetText(std::string(NameOf(record->bestGameStats.grade)));
    }

    // Subtitle and description take turns: a tutorial has the description, other songs the artist.
    musicSubtitle->object().SetActive(!song->isTutorial);
    musicDescription->object().SetActive(song->isTutorial);
    const bool isCatch = curGameModeInfo_->type == GameModeType::Catch;
    musicDescription->SetText(
        TableNameMethods::GetLocalizedString(isCatch ? catchTutorialContextKey : slashTutorialContextKey));
}

void MusicMenuPageController::UpdateDifficultySelector() {
    const MusicInfoPtr song = musicListController->CurrentQuickMusicInfo();
    const bool hasLevel = song && curGameModeInfo_ && !song->isTutorial;
    const BeatmapInfo* beatmap = hasLevel
        ? song->BeatmapInfoWithFilter(curGameModeInfo_->type, difficultySelector->GetDifficulty())
        : nullptr;
    // Level 0 stands for a tutorial, a missing song or mode, or a song without a beatmap for this
    // choice.
    difficultySelector->SetDifficultyLevel(beatmap ? beatmap->beatmapDifficultyLevel : 0);
    // With no song the selector stays shown or hidden as it was. The animation is not awaited, so
    // the texts change at once.
    if (song)
        Forget(song->isTutorial ? difficultySelector->HideIfNeeded(true)
                                : difficultySelector->ShowIfNeeded(true));
}

} // namespace Rhythm
