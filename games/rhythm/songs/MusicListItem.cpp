/*
 * Shows one song's cover according to its song, the chosen difficulty and game mode, and its
 * distance from the middle of the carousel. Each setter stores its value and runs Refresh, as does
 * each progress event of the gallery view, so Refresh works from the stored state alone and may
 * run at any time.
 */
#include "games/rhythm/songs/MusicListItem.h"

#include "engine/async/Task.h"
#include "engine/core/Names.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/interaction/PointerTarget.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/ui/AnimationUtils.h"

#include <stdexcept>
#include <string>

namespace Rhythm {

static constexpr float sideDarkness = 0.5f;
static constexpr float overlayReach = 0.5f; // in items from the middle
static constexpr float flashSeconds = 0.5f;
static constexpr glm::vec3 flashScale {1.2f, 1.2f, 1};

void MusicListItem::OnCreated() {
    galleryItemView->ProgressChanged.Subscribe(*this, [this](float, float) { Refresh(); });
    startButton->PointerClicked.Subscribe(*this, [this](const PointerEvent&, float duration) {
        // A press of exactly 0.5 seconds is already too long.
        if (duration < clickDurationUpperBound)
            StartButtonClicked.Raise(info_);
    });
    Refresh();
}

void MusicListItem::SetMusicInfo(MusicInfoPtr aInfo) {
    info_ = std::move(aInfo);
    Refresh();
}

void MusicListItem::SetDifficulty(BeatmapDifficulty aDifficulty) {
    difficulty_ = aDifficulty;
    Refresh();
}

void MusicListItem::SetGameModeType(GameModeType aGameModeType) {
    gameModeType_ = aGameModeType;
    Refresh();
}

std::string MusicListItem::GetDifficultyString(BeatmapDifficulty difficulty) {
    // A value without a name is refused here, so no blank text gets into the label.
    if (NameOf(difficulty).empty())
        throw std::out_of_range("difficulty");
    return std::string(NameOf(difficulty));
}

void MusicListItem::Refresh() {
    // Without a song the last picture stays, but the item counts as not available.
    if (info_)
        image->picture = info_->musicJacket;
    // A tutorial is available in any mode and difficulty; other songs need a beatmap for both.
    const bool isAvailable =
        info_ && (info_->isTutorial || info_->BeatmapInfoIdWithFilter(gameModeType_, difficulty_));
    const float distance = galleryItemView->progressLinear;

    // Alpha grows with distance: 0 in the middle, 0.25 at half an item, 0.5 at one item.
    darkCover->color = black.WithAlpha(sideDarkness * distance);
    notAvailableOverlay->SetActive(!isAvailable);
    notAvailableText->SetText("Not available\non " + GetDifficultyString(difficulty_) + " mode");
    normalOverlay->object().SetActive(isAvailable && distance < overlayReach);
    // At distance 0.25 this gives 1 - 0.25 / 0.5 = 0.5. Beyond 0.5 it would be negative, hence the
    // max.
    normalOverlay->alpha = std::max(0.0f, 1 - distance / overlayReach);
}

Task<void> MusicListItem::Flash() {
    // A scale tween left from an earlier flash would work against the new one.
    AnimationUtils::KillTweens(*shapeRoot);
    shapeRoot->transform().SetLocalScale(flashScale);
    Animate(LocalScaleOf(*shapeRoot), glm::vec3(1), {.seconds = flashSeconds});
    return AnimationUtils::FlashCover(*flashCover, flashSeconds);
}

} // namespace Rhythm
