#include "gameframework/ingame/summary/GameSummaryView.h"

#include "engine/render/Texture.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewManager.h"
#include "foundation/ui/widgets/OnOffState.h"
#include "foundation/ui/widgets/Tooltip.h"
#include "gameframework/ingame/summary/FlappyJumpSummaryViewSection.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"
#include "gameframework/ingame/summary/GameSummaryViewSection.h"
#include "gameframework/ingame/summary/VidirIrorGameStateBridge.h"
#include "gameframework/ingame/summary/ZedudeJumpSummarySectionView.h"

#include <gmock/gmock.h>

class GameSummaryViewTest : public testing::Test {
protected:
    using Player = GameSummaryViewTextContainer::Player;

    void Show(GameSummaryType type, float previousBest = 0) {
        game->gameSummaryType = type;
        model = std::make_shared<GameSummaryViewModel>(game, session, previousBest);
        view.SetModel(model);
        world.Step(1); // the score has counted up
    }

    GameSummaryViewTextContainer& result(Player player = Player::LeftPlayer) const {
        const bool isForOne = game->gameSummaryType == GameSummaryType::OnePlayerGameSummary;
        return *(isForOne ? view.onePlayerSummarySection : view.twoPlayerSummarySection)->ContainerOf(player);
    }

    TestWorld world;
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
    GameSummaryView& view = GameSummaryView::StandardTemplate().Instantiate(manager.object());
    std::shared_ptr<ActivityBase> game = std::make_shared<ActivityBase>();
    std::shared_ptr<Session> session = std::make_shared<Session>(GameId::Reaction, DateTime::UtcNow(), true);
    std::shared_ptr<GameSummaryViewModel> model;
};

TEST_F(GameSummaryViewTest, ShowsTheScoreOfOnePlayer) {
    const struct {
        float score;
        const char* text;
        float x, width;
    } cases[] {{7, "7", -32, 120}, {12.5f, "12.5", -16, 192}, {146, "146", -16, 152},
        {1234, "1,234", -16, 192}, {-3, "-3", -16, 152}, {0, "0", -32, 120}};
    for (const auto& [score, text, x, width] : cases) {
        session->score = score;
        Show(GameSummaryType::OnePlayerGameSummary, 146);
        EXPECT_EQ(result().scoreText->text(), text);
        EXPECT_EQ(result().transform().localPosition().x, x) << text;
        EXPECT_EQ(UIRectangle::On(result().object()).size().x, width) << text;
        EXPECT_EQ(result().footerText->text(), score > 146 ? "New high score!" : "Score");
        EXPECT_EQ(view.confetti->IsActive(), score > 146);
    }
}

TEST_F(GameSummaryViewTest, MarksTheWinnerOfTwo) {
    const auto footers = [&](float left, float right) {
        session->leftPlayerScore = left;
        session->rightPlayerScore = right;
        Show(GameSummaryType::TwoPlayerGameSummary);
        EXPECT_FALSE(view.onePlayerSummarySection->object().IsActive());
        return result(Player::LeftPlayer).footerText->text() + ", "
            + result(Player::RightPlayer).footerText->text();
    };
    EXPECT_EQ(footers(10, 10), "Score, Score");
    EXPECT_EQ(footers(10, 4), "Winner, Score");
    EXPECT_EQ(footers(3, 4), "Score, Winner");
    EXPECT_EQ(result(Player::RightPlayer).scoreText->text(), "4");
}

TEST_F(GameSummaryViewTest, ShowsWhoFlewLongest) {
    const Ref<FlappyJumpSummaryViewSection> section = view.flappyJumpSummaryViewSection;
    session->winnerIndex = -1;
    Show(GameSummaryType::FlappyJumpSummary);
    EXPECT_FALSE(section->winnerSection->IsActive());

    session->winnerIndex = 1;
    session->winnerSurvivalTime = 83;
    Show(GameSummaryType::FlappyJumpSummary);
    EXPECT_TRUE(section->winnerSection->IsActive());
    EXPECT_EQ(section->winnerText->text(), "01:23");
}

TEST_F(GameSummaryViewTest, ShowsWhatWasReachedInALevel) {
    session->stars = 2.5f;
    session->duration = 75.9f;
    session->fruits = 12;
    Show(GameSummaryType::ZedudeJumpSummary);
    const auto& section = *view.zedudeJumpSummaryViewSection;
    EXPECT_EQ(section.starsText->text(), "2.5");
    EXPECT_EQ(section.timeText->text(), "Time: 01:15");
    EXPECT_EQ(section.fruitText->text(), "Fruit: 12");
}

TEST_F(GameSummaryViewTest, KeysReachAllThatATypeOfGameOffers) {
    using enum GameSummaryType;
    const std::string withVideo = "Replay, Share, Save video, Thumbnail, close";
    const std::pair<GameSummaryType, std::string> cases[] {{OnePlayerGameSummary, withVideo},
        {TwoPlayerGameSummary, withVideo}, {FlappyJumpSummary, withVideo}, {ZedudeJumpSummary, withVideo},
        {VidirIror1PlayerSummary, "Replay, close"}, {VidirIror2PlayerSummary, "Replay, microphone, close"}};
    TestInput input;
    for (const auto& [type, buttons] : cases) {
        Show(type);
        view.object().Find<KeyboardController>()->SelectButtonWithSortOrder(0);
        std::string reached = SelectedObject()->name;
        for (int i = 0; i < 9 && SelectedObject()->name != "close"; ++i) {
            input.Tap(Key::Right);
            reached += ", " + SelectedObject()->name;
        }
        EXPECT_EQ(reached, buttons);
    }
}

TEST_F(GameSummaryViewTest, SpeaksOfPrivacyOnlyIfTheGameWantsIt) {
    for (const bool isWanted : {false, true}) {
        game->showPrivacyTooltip = isWanted;
        Show(GameSummaryType::OnePlayerGameSummary);
        EXPECT_EQ(view.tooltip->object().IsActive(), isWanted);
    }
}

TEST_F(GameSummaryViewTest, ShowsWhoCanBeHeardAfterPong) {
    using namespace VidirIror;
    VidirIrorGameStateBridge& pong = manager.object().Add<VidirIrorGameStateBridge>();
    const GameSummaryViewSection& section = *view.vidirIror2PlayerSummaryViewSection;
    session->overrideRightPlayerName = "Ada";
    Show(GameSummaryType::VidirIror2PlayerSummary);
    EXPECT_EQ(section.textContainerList[1]->headerText->text(), "Ada");

    const auto microphones = [&] { // the local player is the right one
        std::string shown;
        for (const auto& container : section.textContainerList)
            shown += !container->microphoneIcon->object().IsActive() ? '-'
                : container->microphoneIcon->isOn()                  ? '1'
                                                                     : '0';
        return shown;
    };
    EXPECT_EQ(microphones(), "--");
    pong.setupConfig.Set({.mode = VidirIrorGameMode::PlayWithFriendsJoin});
    EXPECT_EQ(microphones(), "-0");
    pong.playersConfig.Set({.localPlayerConfig = {.isAudioChatEnabled = true},
        .remotePlayerConfig = VidirIrorPlayerConfig {.isAudioChatEnabled = true}});
    EXPECT_EQ(microphones(), "-1");
    pong.numberOfActiveRemoteUsers.Set(1);
    EXPECT_EQ(microphones(), "11");
}

TEST_F(GameSummaryViewTest, ShowsTheThumbnailWhenItIsThere) {
    Show(GameSummaryType::OnePlayerGameSummary);
    model->sessionThumbnailPath.Set("");
    EXPECT_FALSE(view.Thumbnail()->picture);
    const std::filesystem::path file = world.dataFolder.path() / "thumbnail.jpg";
    Image({426, 240}).Save(file);
    model->sessionThumbnailPath.Set(file);
    ASSERT_TRUE(world.StepUntil([&] { return bool(view.Thumbnail()->picture); }));
    EXPECT_EQ(view.Thumbnail()->picture.size(), glm::vec2(426, 240));
}

TEST_F(GameSummaryViewTest, SaysThatTheVideoCouldNotBeSaved) {
    Show(GameSummaryType::OnePlayerGameSummary); // a session without a video
    Forget(manager.OpenView(view));
    view.OnTapDownloadVideoButton();
    EXPECT_FALSE(view.saveVideoButton->isInteractable);
    ASSERT_TRUE(world.StepUntil([&] { return bool(manager.FindTopViewOfType<AlertDialogView>()); }));
    EXPECT_EQ(manager.FindTopViewOfType<AlertDialogView>()->titleText->text(), "The video was not saved");
    world.Step(1);
    EXPECT_TRUE(view.saveVideoButton->isInteractable);
    world.TakeErrors(); // of the search for the video
}
