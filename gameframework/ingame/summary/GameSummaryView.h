#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "gameframework/ingame/summary/GameSummaryViewTextContainer.h"

class ActivityBase;
class Button;
class FlappyJumpSummaryViewSection;
class GameSummaryViewModel;
class GameSummaryViewSection;
class GameUIManager;
class Label;
class PlayButtonLarge;
class Session;
class Tooltip;
class UIImage;

namespace BunnyHop {
class ZedudeJumpSummarySectionView;
}

namespace VidirIror {
struct VidirIrorPlayersConfig;
struct VidirIrorSetupConfig;
} // namespace VidirIror

// What is left of a game when it has ended: the score, a picture with the video behind it, and another round.
// Each type of game has a section of its own for the result.
class GameSummaryView : public View {
public:
    // Set by the template. All but the buttons may be missing.
    Ref<UIImage> backgroundImage;
    Ref<UIImage> titleImage;
    Ref<Label> titleText; // for games without a title image
    Ref<Button> closeButton;
    Ref<PlayButtonLarge> replayButton;
    Ref<Button> shareVideoButton;
    Ref<Button> saveVideoButton;
    Ref<Button> rematchButton;
    Ref<Button> audioChatRoundButton;
    Ref<Tooltip> tooltip;
    Ref<GameSummaryViewSection> onePlayerSummarySection;
    Ref<GameSummaryViewSection> twoPlayerSummarySection;
    Ref<GameSummaryViewSection> vidirIror1PlayerSummaryViewSection;
    Ref<GameSummaryViewSection> vidirIror2PlayerSummaryViewSection;
    Ref<FlappyJumpSummaryViewSection> flappyJumpSummaryViewSection;
    Ref<BunnyHop::ZedudeJumpSummarySectionView> zedudeJumpSummaryViewSection;

    Ref<GameUIManager> gameUIManager; // that has opened it

    static Template<GameSummaryView> StandardTemplate();

    void SetModel(std::shared_ptr<GameSummaryViewModel> model);
    const std::shared_ptr<GameSummaryViewModel>& model() const { return model_; }

    Ref<UIImage> Thumbnail() const; // that of the section which is shown; may be missing

    void OnTapCloseButton();
    void OnTapReplayButton();
    void OnTapThumbnail();
    void OnTapShareVideoButton() { Forget(ShareVideo()); }
    void OnTapDownloadVideoButton() { Forget(DownloadVideo()); }
    bool OnBackPressed() override { return false; }

protected:
    void OnStart() override;

private:
    using Player = GameSummaryViewTextContainer::Player;

    void SetupBinding();
    void ShowGame(const std::shared_ptr<ActivityBase>& game);
    void ShowSection();
    void SetText(const Session& session);
    void SetTwoPlayerTexts(const Session& session);
    void SetIsHighScore(bool isHighScore);
    void ShowThumbnail(const std::string& path);
    void ShowPrivacyTooltip(bool isShown);
    void FollowPlayersOfPong();
    void VidirIrorPlayersConfigChanged(const VidirIror::VidirIrorSetupConfig& setup,
        const VidirIror::VidirIrorPlayersConfig& players, bool leftIsLocal, int numberOfActiveRemoteUsers);

    Ref<GameSummaryViewSection> TwoPlayerSummarySection() const;
    Ref<GameSummaryViewTextContainer> VidirIror2PTextContainer(Player player) const;

    Task<void> ShareVideo();
    Task<void> DownloadVideo();

    std::shared_ptr<GameSummaryViewModel> model_;
    std::shared_ptr<ActivityBase> activity_;
};
