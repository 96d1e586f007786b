/*
 * Shows the result of a session as its model reports it. Giving the view a model subscribes to the
 * game, the session, the picture's path and the high score. The game comes first, because its
 * handler keeps the activity by which the others find the section that is shown. The taps handled
 * here go the other way and are published to the model.
 */
#include "gameframework/ingame/summary/GameSummaryView.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/ui/widgets/Tooltip.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"
#include "gameframework/ingame/summary/GameSummaryViewSection.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/GameTitle.h"
#include "gameframework/views/PlayButtonLarge.h"
#include "gameframework/views/history/SaveSessionVideo.h"
#include "media/sharing/VideoShareUtils.h"
#include "progression/ProgressManager.h"

void GameSummaryView::OnStart() { ShowCoins(object()); }

void GameSummaryView::SetModel(std::shared_ptr<GameSummaryViewModel> model) {
    model_ = std::move(model);
    SetupBinding();
}

void GameSummaryView::SetupBinding() {
    model_->game.Subscribe(*this, [this](const auto& game) { ShowGame(game); });
    model_->session.Subscribe(*this, [this](const auto& session) { SetText(*session); });
    model_->sessionThumbnailPath.Subscribe(*this, [this](const std::string& path) {
        if (!path.empty())
            Forget(ShowThumbnail(path));
    });
    model_->isHighScore.Subscribe(*this, [this](bool isHighScore) { SetIsHighScore(isHighScore); });
    // Reads the activity that the game's handler has kept, so this relies on a subscription that
    // reports the present value at once.
    if (activity_->showPrivacyTooltip)
        model_->showPrivacyTooltip.Subscribe(*this, [this](bool isShown) { ShowPrivacyTooltip(isShown); });
}

void GameSummaryView::OnTapCloseButton() { model_->onTapCloseButton.Publish(); }
void GameSummaryView::OnTapReplayButton() { model_->onTapReplayButton.Publish(); }
void GameSummaryView::OnTapThumbnail() { model_->onTapThumbnail.Publish(); }

// ---- The game ----------------------------------------------------------------------------------------

namespace {

// Ties a type to the view's field for its section, by a pointer to member, so that one table
// serves every view. A type without a row has no section, and then the result, the title's place
// and the tooltip's are left alone.
struct SummaryType {
    GameSummaryType type;
    Ref<GameSummaryViewSection> GameSummaryView::*section;
    glm::vec2 tooltipPosition;
};

constexpr SummaryType summaryTypes[] = {
    {GameSummaryType::OnePlayerGameSummary, &GameSummaryView::onePlayerSummarySection, {435, -187.5f}},
    {GameSummaryType::TwoPlayerGameSummary, &GameSummaryView::twoPlayerSummarySection, {328, -187.5f}},
    {GameSummaryType::FlappyJumpSummary, &GameSummaryView::flappyJumpSummaryViewSection, {380, -187.5f}},
    {GameSummaryType::ZedudeJumpSummary, &GameSummaryView::zedudeJumpSummaryViewSection, {435, -187.5f}},
    {GameSummaryType::VidirIror1PlayerSummary, &GameSummaryView::vidirIror1PlayerSummaryViewSection, {0, 0}},
    {GameSummaryType::VidirIror2PlayerSummary, &GameSummaryView::vidirIror2PlayerSummaryViewSection, {0, 0}},
};

// None for a number that is no type.
const SummaryType* SummaryTypeOf(const ActivityBase& game) {
    const auto* found = std::ranges::find(summaryTypes, game.gameSummaryType, &SummaryType::type);
    return found == std::end(summaryTypes) ? nullptr : found;
}

} // namespace

// Passes over what hasn't been set, such as the sections of other games.
static void Show(const auto& component, bool isShown) {
    if (component)
        component->object().SetActive(isShown);
}

void GameSummaryView::ShowGame(const std::shared_ptr<ActivityBase>& game) {
    // Kept first, as the section and the title are chosen by it.
    activity_ = game;
    Log(LogLevel::Line, "Game Summary Type: " + std::string(NameOf(game->gameSummaryType)));
    ShowSection();
    if (backgroundImage)
        backgroundImage->Show(*game);
    if (titleImage)
        ShowTitle();
    replayButton->UpdateReplayButtonStyle(*game);
}

void GameSummaryView::ShowTitle() {
    titleImage->Show(*activity_);
    if (const Ref<GameSummaryViewSection> section = ShownSection())
        UIRectangle::On(titleImage->object()).SetAnchoredPosition(section->titlePosition);
}

void GameSummaryView::ShowSection() {
    using enum GameSummaryType;
    const GameSummaryType type = activity_->gameSummaryType;
    // Goes through all types, so that the sections of the others are hidden as well.
    for (const SummaryType& each : summaryTypes)
        Show(this->*each.section, each.type == type);

    // Both of these types go without the buttons for the video, even where sharing is allowed.
    const bool isPong = type == VidirIror1PlayerSummary || type == VidirIror2PlayerSummary;
    Show(shareVideoButton, VideoShareUtils::IsShareVideoAllowed() && !isPong);
    Show(saveVideoButton, VideoShareUtils::IsShareVideoAllowed() && !isPong);
    Show(rematchButton, false);
    Show(audioChatRoundButton, type == VidirIror2PlayerSummary);
}

// ---- The result --------------------------------------------------------------------------------------

Ref<GameSummaryViewSection> GameSummaryView::ShownSection() const {
    const SummaryType* type = SummaryTypeOf(*activity_);
    return type ? this->*type->section : Ref<GameSummaryViewSection>();
}

void GameSummaryView::SetText(const Session& session) {
    const Ref<GameSummaryViewSection> section = ShownSection();
    if (!section)
        return;
    // One player is celebrated through the high score, two when their scores differ: 5 to 3 brings
    // confetti, 4 to 4 doesn't. Other sections show their results themselves.
    if (section == onePlayerSummarySection)
        section->textContainerList.at(0)->SetOnePlayerScoreText(session.score, true);
    else if (section == twoPlayerSummarySection) {
        SetTwoPlayerTexts(session);
        Celebrate(session.leftPlayerScore != session.rightPlayerScore, "winner");
    } else {
        section->ShowResult(*this, session);
    }
}

void GameSummaryView::SetTwoPlayerTexts(const Session& session) {
    // Goes by the side each container stands for, so the order of the cards in the list doesn't
    // matter.
    for (const auto& container : ShownSection()->textContainerList) {
        container->SetTwoPlayerScoreText(
            container->isLeft() ? session.leftPlayerScore : session.rightPlayerScore);
        container->SetTwoPlayerFooterText(session);
        container->SetTwoPlayerFont(session);
    }
}

void GameSummaryView::SetIsHighScore(bool isHighScore) {
    // Other types have to stop here: without a high score the call below would turn off the
    // confetti of a two-player winner.
    if (activity_->gameSummaryType != GameSummaryType::OnePlayerGameSummary)
        return;
    onePlayerSummarySection->textContainerList.at(0)->SetOnePlayerFooterText(isHighScore);
    Celebrate(isHighScore, "new-best");
}

// Also switches the confetti off when there is no reason, so an earlier celebration doesn't go on
// with a later result.
void GameSummaryView::Celebrate(bool hasReason, const std::string& sound) {
    if (confetti)
        confetti->SetActive(hasReason);
    if (hasReason)
        object().Add<AudioSource>().PlayOnce(Sound(sound)); // which ends with the view
}

// ---- The video ---------------------------------------------------------------------------------------

Ref<UIImage> GameSummaryView::Thumbnail() const {
    const Ref<GameSummaryViewSection> section = ShownSection();
    return section ? section->thumbnail : Ref<UIImage>();
}

// Loads the file on a worker, as this would hold up the screen, and makes the texture back on the
// main thread. The path is taken by value because the coroutine outlives the call. The thumbnail
// is looked up after the loading, so it is that of the section shown by then.
Task<void> GameSummaryView::ShowThumbnail(std::string path) {
    co_await OnWorker();
    const Image picture = Image::Load(path);
    co_await OnMainThread();
    if (const Ref<UIImage> thumbnail = Thumbnail())
        thumbnail->picture = PictureRef(std::make_shared<Texture>(picture, Mipmaps::Made));
}

void GameSummaryView::ShowPrivacyTooltip(bool isShown) {
    Show(tooltip, isShown);
    // A thumbnail is found only through a type in the table, so the type's row can't be null here.
    if (tooltip && isShown && Thumbnail())
        tooltip->ShowTooltipAtPosition(SummaryTypeOf(*activity_)->tooltipPosition);
}

Task<void> GameSummaryView::ShareVideo() {
    // Off until the sharing is over, so a second tap can't start it again.
    shareVideoButton->isInteractable = false;
    co_await Outcome(ShareSessionVideo(
        *this, model_->session.value()->localId, model_->game.value(), model_->isHighScore.value()));
    shareVideoButton->isInteractable = true;
}

Task<void> GameSummaryView::DownloadVideo() {
    // Blocks only its own button, so saving and sharing may run side by side.
    saveVideoButton->isInteractable = false;
    co_await Outcome(SaveSessionVideo(
        *this, model_->session.value()->localId, model_->game.value(), model_->isHighScore.value()));
    saveVideoButton->isInteractable = true;
}
