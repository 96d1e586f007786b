#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "gameframework/ingame/summary/GameSummaryViewTextContainer.h"

class ActivityBase;
class Button;
class GameBackground;
class GameSummaryViewModel;
class GameSummaryViewSection;
class GameTitle;
class GameUIManager;
class PlayButtonLarge;
class Session;
class Tooltip;
class UIImage;

// What is left of a game when it has ended: the score, a picture with the video behind it, and another round.
// Each type of game has a section of its own for the result.
class GameSummaryView : public View {
public:
    // Set by the template. All but the replay button may be missing.
    Ref<GameBackground> backgroundImage;
    Ref<GameTitle> titleImage;
    Ref<SceneObject> confetti; // for a new best score, or a winner
    Ref<PlayButtonLarge> replayButton;
    Ref<Button> shareVideoButton;
    Ref<Button> saveVideoButton;
    Ref<Button> rematchButton;
    Ref<Button> audioChatRoundButton;
    Ref<Tooltip> tooltip;
    Ref<GameSummaryViewSection> onePlayerSummarySection;
    Ref<GameSummaryViewSection> twoPlayerSummarySection;
    // Set by the game that has them
    Ref<GameSummaryViewSection> vidirIror1PlayerSummaryViewSection;
    Ref<GameSummaryViewSection> vidirIror2PlayerSummaryViewSection;
    Ref<GameSummaryViewSection> flappyJumpSummaryViewSection;
    Ref<GameSummaryViewSection> zedudeJumpSummaryViewSection;

    Ref<GameUIManager> gameUIManager; // that has opened it

    static Template<GameSummaryView> StandardTemplate(
        std::function<void(GameSummaryView&)> addOwnSections = {});

    void SetModel(std::shared_ptr<GameSummaryViewModel> model);
    const std::shared_ptr<GameSummaryViewModel>& model() const { return model_; }

    Ref<UIImage> Thumbnail() const; // that of the section which is shown; may be missing

    // For the sections
    void SetTwoPlayerTexts(const Session& session);
    void Celebrate(bool hasReason, const std::string& sound);

    void OnTapCloseButton();
    void OnTapReplayButton();
    void OnTapThumbnail();
    void OnTapShareVideoButton() { Forget(ShareVideo()); }
    void OnTapDownloadVideoButton() { Forget(DownloadVideo()); }
    bool OnBackPressed() override { return false; }

protected:
    void OnStart() override;

private:
    void SetupBinding();
    void ShowGame(const std::shared_ptr<ActivityBase>& game);
    void ShowSection();
    void ShowTitle();
    void SetText(const Session& session);
    void SetIsHighScore(bool isHighScore);
    void ShowPrivacyTooltip(bool isShown);
    Task<void> ShowThumbnail(std::string path);

    Ref<GameSummaryViewSection> ShownSection() const;

    Task<void> ShareVideo();
    Task<void> DownloadVideo();

    std::shared_ptr<GameSummaryViewModel> model_;
    std::shared_ptr<ActivityBase> activity_;
};
