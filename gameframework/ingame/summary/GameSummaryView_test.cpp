/*
 * Checks the summary through what a player sees and presses: scores and winners, travel by keys,
 * the privacy tooltip, the thumbnail and a video that cannot be saved. The tests fill in the
 * session or game first and then call Show; result() picks the text container out of the section
 * that suits the game's type. Whatever takes time, such as loading a picture, is awaited by
 * stepping the world.
 */
#include "gameframework/ingame/summary/GameSummaryView.h"

#include "engine/render/Texture.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/ViewManager.h"
#include "foundation/ui/widgets/Tooltip.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"
#include "gameframework/testing/TestSummary.h"

#include <gmock/gmock.h>

class GameSummaryViewTest : public TestSummary {
protected:
    using Player = GameSummaryViewTextContainer::Player;

    // The section must have a container for the player, for the result of ContainerOf is
    // dereferenced unchecked. For one player the default, LeftPlayer, is the one to ask for.
    GameSummaryViewTextContainer& result(Player player = Player::LeftPlayer) const {
        const bool isForOne = game->gameSummaryType == GameSummaryType::OnePlayerGameSummary;
        return *(isForOne ? view.onePlayerSummarySection : view.twoPlayerSummarySection)->ContainerOf(player);
    }
};

TEST_F(GameSummaryViewTest, ShowsTheScoreOfOnePlayer) {
    const struct {
        float score;
        const char* text;
        float x, width;
    } cases[] {{7, "7", -32, 120}, {12.5f, "12.5", -16, 192}, {146, "146", -16, 152},
        {1234, "1,234", -16, 192}, {-3, "-3", -16, 152}, {0, "0", -32, 120}};
    // Place and width follow the length of the text, not the size of the number: 12.5 gets more
    // room than 146. With 146 as the earlier best, 146 itself still counts as a plain score and
    // only 1234 brings out the confetti.
    for (const auto& [score, text, x, width] : cases) {
        session->score = score;
        Show(GameSummaryType::OnePlayerGameSummary, 146);
        EXPECT_EQ(result().scoreText->text(), text);
        EXPECT_EQ(result().transform().localPosition().x, x) << text;
        EXPECT_EQ(UIRectangle::On(result().object()).size().x, width) << text;
        EXPECT_EQ(result().footerText->text(), score > 146 ? "New best score!" : "Score");
        EXPECT_EQ(view.confetti->IsActive(), score > 146);
    }

    // A score of 7 against an earlier best of 0 would be a record; showBestRecord alone keeps the
    // footer at "Score".
    game->showBestRecord = false; // then the earlier scores are not known
    session->score = 7;
    Show(GameSummaryType::OnePlayerGameSummary, 0);
    EXPECT_EQ(result().footerText->text(), "Score");
}

TEST_F(GameSummaryViewTest, MarksTheWinnerOfTwo) {
    // Shows the summary anew for each pair of scores and returns both footers, the left player's
    // first.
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
    // Still the summary of the last pair, 3 to 4.
    EXPECT_EQ(result(Player::RightPlayer).scoreText->text(), "4");
}

TEST_F(GameSummaryViewTest, KeysReachAllThatATypeOfGameOffers) {
    for (const auto type : {GameSummaryType::OnePlayerGameSummary, GameSummaryType::TwoPlayerGameSummary}) {
        Show(type);
        EXPECT_EQ(ButtonsReachedByKeys(), "Replay, Share, Save video, Thumbnail, close");
    }
}

TEST_F(GameSummaryViewTest, ArrowsGoWhereTheButtonsAre) {
    Show(GameSummaryType::OnePlayerGameSummary);
    TestInput input;
    const auto nameAfter = [&](Key arrow) {
        // Goes back to the same button before each arrow, so that the three results do not depend
        // on one another.
        view.object().Find<KeyboardController>()->SelectButtonWithSortOrder(0);
        input.Tap(arrow);
        return SelectedObject()->name;
    };
    EXPECT_EQ(nameAfter(Key::Left), "close");
    EXPECT_EQ(nameAfter(Key::Right), "Share");
    EXPECT_EQ(nameAfter(Key::Down), "Replay");
}

TEST_F(GameSummaryViewTest, SpeaksOfPrivacyOnlyIfTheGameWantsIt) {
    // Goes through both values, so a tooltip that stayed on or stayed off would fail.
    for (const bool isWanted : {false, true}) {
        game->showPrivacyTooltip = isWanted;
        Show(GameSummaryType::OnePlayerGameSummary);
        EXPECT_EQ(view.tooltip->object().IsActive(), isWanted);
    }
}

TEST_F(GameSummaryViewTest, ShowsTheThumbnailWhenItIsThere) {
    Show(GameSummaryType::OnePlayerGameSummary);
    // The empty path makes sure that there is no picture yet, so the one found later must come
    // from the file.
    model->sessionThumbnailPath.Set("");
    EXPECT_FALSE(view.Thumbnail()->picture);
    const std::filesystem::path file = world.dataFolder.path() / "thumbnail.jpg";
    // The file is written before the model is given its path, for setting the path is what starts
    // the loading.
    Image({426, 240}).Save(file);
    model->sessionThumbnailPath.Set(file);
    // Loading takes some frames. Without a picture the test ends here, as its size would mean
    // nothing.
    ASSERT_TRUE(world.StepUntil([&] { return bool(view.Thumbnail()->picture); }));
    EXPECT_EQ(view.Thumbnail()->picture.size(), glm::vec2(426, 240));
}

TEST_F(GameSummaryViewTest, SaysThatTheVideoCouldNotBeSaved) {
    Show(GameSummaryType::OnePlayerGameSummary); // a session without a video
    Forget(manager.OpenView(view));
    TestInput input;
    for (const Ref<Button>& button : {view.saveVideoButton, view.shareVideoButton}) {
        Select(button->object());
        input.Tap(Key::Return);
        // While the video is being sought the button is locked, so a second press cannot start the
        // same work again.
        EXPECT_FALSE(button->isInteractable);
        ASSERT_TRUE(world.StepUntil([&] { return bool(manager.FindTopViewOfType<AlertDialogView>()); }));
        EXPECT_EQ(manager.FindTopViewOfType<AlertDialogView>()->titleText->text(), "The video was not saved");
        world.Step(1);
        EXPECT_TRUE(button->isInteractable);
        // The dialog is open now, so this Return is meant for it and not for the button below.
        input.Tap(Key::Return);
        world.Step(1);
        EXPECT_EQ(SelectedObject(), Ref<SceneObject>(button->object())); // or the next Return starts a round
    }
    world.TakeErrors(); // of the search for the video
}
