/*
 * Runs the landing view and its model against a test backend, from the fetching of scores to taps,
 * keys and the choice of player number. Some tests build only the model and wait for its fetch;
 * others open the real view in a ViewManager and drive it through simulated input. Both ways share
 * a fixture that holds the world, the backend and the list of games played. Answers arrive only as
 * the world is stepped, so expectations about fetched values have to come after a wait.
 */
#include "gameframework/views/landing/GameTileDetailsView.h"

#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestGames.h"
#include "gameframework/views/landing/DribbleGameTileDetailsView.h"
#include "gameframework/views/landing/GameDetailsViewModel.h"
#include "gameframework/views/landing/GameFlexiblePlayerNumberSelector.h"
#include "gameframework/views/landing/GameTileDetailsTeaserContainer.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "gameframework/views/landing/PlayButtonWithMetadata.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

// Each test gets its own world and backend. Scores must be added to the backend before the fetch
// that should find them is answered.
class LandingTest : public testing::Test {
protected:
    using Model = std::shared_ptr<GameTileDetailsViewModel>;

    // The fixture keeps the template because the model is given only a reference to its prototype.
    // A second call replaces the tile kept before.
    Model MakeModel(const Template<GameTile>& newTile) {
        tile = newTile;
        return std::make_shared<GameTileDetailsViewModel>(tile.prototype());
    }

    // The model is set before the view is opened, so the page is already filled when it appears.
    // The games played are recorded by id in the order of their taps, and the last step lets the
    // opened view settle before a test sends input.
    GameTileDetailsView& Open(const Template<GameTile>& newTile,
        const Template<GameTileDetailsView>& view = GameTileDetailsView::StandardTemplate()) {
        GameTileDetailsView& opened = view.Instantiate(manager.object());
        opened.SetModel(MakeModel(newTile));
        opened.model()->onTapPlay.Subscribe(
            opened, [this](const std::shared_ptr<ActivityBase>& game) { played.push_back(game->id); });
        Forget(manager.OpenView(opened, Animated::No));
        world.Step(0);
        return opened;
    }

    // An answer of the backend has come, whatever it is.
    void AwaitFetch(const Model& model) {
        bool isDone = false;
        const Lifetime waiting;
        // Subscribing reports the current value at once, so the first call is discarded and the
        // second marks the answer. FetchData sets this map last and sets it even when it is empty,
        // which makes it a signal for the other properties too. Call this before the answer
        // arrives, or the wait has nothing left to see.
        model->highScoreStringByGame.Subscribe(
            waiting, [&, isFirst = true](const auto&) mutable { isDone = !std::exchange(isFirst, false); });
        EXPECT_TRUE(world.StepUntil([&] { return isDone; }));
    }

    // Declared first, so the world exists before the manager below is added to the active scene,
    // and is destroyed after everything else.
    TestWorld world;
    TestInput input;
    TestBackend backend;
    Template<GameTile> tile;
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
    std::vector<GameId> played;
};

// The default game has 95 and 120, so its own best is 120, and 130.5 from the second game becomes
// the best of the tile. The 999 is left out of both results because its game does not show its
// record. The map is ordered by key, so "orderedReaction" comes before "reaction".
TEST_F(LandingTest, TheBestScoreIsThatOfAllGamesThatShowOne) {
    backend.Add({.localId = "a", .score = 95});
    backend.Add({.localId = "b", .score = 120, .hasVideo = false});
    backend.Add({.localId = "c", .gameId = "orderedReaction", .score = 130.5});
    backend.Add({.localId = "d", .gameId = "crossTraining", .score = 999});
    const auto hidden =
        TestGame(GameId::CrossTraining, [](ActivityBase& game) { game.showBestRecord = false; });
    const Model model = MakeModel(TestTile({TestGame(), TestGame(GameId::OrderedReaction), hidden}));
    AwaitFetch(model);
    EXPECT_EQ(model->highScoreString.value(), "130.5");
    EXPECT_THAT(model->highScoreStringByGame.value(),
        ElementsAre(Pair("orderedReaction", 130.5), Pair("reaction", 120)));
    EXPECT_TRUE(model->isHighlightsButtonVisible.value());
}

// Guards the difference between no score, which gives an empty text and an empty map, and a score
// of 0, which gives "0" and an entry.
TEST_F(LandingTest, ABestScoreMayBeZero) {
    const Model unplayed = MakeModel(TestTile({TestGame()}));
    AwaitFetch(unplayed);
    EXPECT_EQ(unplayed->highScoreString.value(), "");
    EXPECT_THAT(unplayed->highScoreStringByGame.value(), IsEmpty());

    backend.Add({.localId = "a", .score = 0});
    const Model played = MakeModel(TestTile({TestGame()}));
    AwaitFetch(played);
    EXPECT_EQ(played->highScoreString.value(), "0");
    EXPECT_THAT(played->highScoreStringByGame.value(), ElementsAre(Pair("reaction", 0)));
}

// As a time, 83000 is read as milliseconds: 83 seconds, shown as 01:23.
TEST_F(LandingTest, ScoresAreReadAsNumbersOrTimes) {
    backend.Add({.localId = "a", .score = 83000, .hasVideo = false});
    const struct {
        bool isTime;
        const char* text;
    } cases[] {{false, "83000"}, {true, "01:23"}};
    for (const auto& [isTime, text] : cases) {
        const Model model = MakeModel(TestTile(
            {TestGame(GameId::Reaction, [=](ActivityBase& game) { game.isTimeBasedScore = isTime; })}));
        AwaitFetch(model);
        EXPECT_EQ(model->highScoreString.value(), text);
        EXPECT_FALSE(model->isHighlightsButtonVisible.value()); // without a video there is nothing to see
    }
}

// Unlike the tile's model, this one shows the highlights button for a session without a video.
// That also makes the button a usable signal in both rounds, since it appears even when the score
// is hidden.
TEST_F(LandingTest, ASingleGameCountsSessionsWithoutVideosToo) {
    backend.Add({.localId = "a", .score = 7, .hasVideo = false});
    for (const bool showsBest : {true, false}) {
        GameDetailsViewModel model(
            TestGame(GameId::Reaction, [=](ActivityBase& game) { game.showBestRecord = showsBest; }));
        EXPECT_TRUE(world.StepUntil([&] { return model.isHighlightsButtonVisible.value(); }));
        EXPECT_EQ(model.highScoreString.value(), showsBest ? "7" : "");
    }
}

// The first fetch puts 7 on show and the second gets no statistics. The task still ends normally
// with one logged error, and since no best score was found, the old text is not overwritten.
TEST_F(LandingTest, WithoutABackendTheScoreStays) {
    backend.Add({.localId = "a", .score = 7});
    const Model model = MakeModel(TestTile({TestGame()}));
    AwaitFetch(model);
    backend.isBroken = true;
    const Task<void> fetch = model->FetchData();
    EXPECT_TRUE(world.StepUntil([&] { return !fetch.IsRunning(); }));
    EXPECT_NO_THROW(fetch.result());
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    EXPECT_EQ(model->highScoreString.value(), "7");
    EXPECT_FALSE(model->isHighlightsButtonVisible.value()); // no answer counts as no sessions
}

// Here the error leaves FetchData itself, before any property is set. Hiding the highlights button
// keeps the constructor from starting a fetch of its own, and setting the flag to true by hand
// gives a value that a completed fetch would turn to false.
TEST_F(LandingTest, AFailedLoginLeavesWhatWasShown) {
    backend.isBroken = true;
    const Model model =
        MakeModel(TestTile({TestGame()}, [](GameTile& hiding) { hiding.hideHighlightButton = true; }));
    model->isHighlightsButtonVisible.Set(true);
    const Task<void> fetch = model->FetchData();
    EXPECT_TRUE(world.StepUntil([&] { return !fetch.IsRunning(); }));
    EXPECT_ANY_THROW(fetch.result());
    EXPECT_TRUE(model->isHighlightsButtonVisible.value());

    backend.isBroken = false;
    const Task<void> nextFetch = model->FetchData(); // with another login
    EXPECT_TRUE(world.StepUntil([&] { return !nextFetch.IsRunning(); }));
    EXPECT_FALSE(model->isHighlightsButtonVisible.value());
    EXPECT_EQ(world.TakeErrors().size(), 1u);
}

// The tile hides its highlights button, so nothing is fetched on opening and the caption starts
// hidden.
TEST_F(LandingTest, ANewBestScoreIsFetchedWhenTheViewIsSeenAgain) {
    GameTileDetailsView& view =
        Open(TestTile({TestGame()}, [](GameTile& hiding) { hiding.hideHighlightButton = true; }));
    EXPECT_FALSE(view.highScoreCaption->IsActive());
    backend.Add({.localId = "a", .score = 12});
    // The session may be null because the model only notes that there was one.
    view.model()->onHighScore.Publish(nullptr);
    // Switching the object off and on runs OnEnabled, which sees the flag and fetches.
    view.object().SetActive(false);
    view.object().SetActive(true);
    AwaitFetch(view.model());
    EXPECT_EQ(view.highScoreLabel->text(), "12");
    EXPECT_TRUE(view.highScoreCaption->IsActive());
    EXPECT_FALSE(view.highlightsButton->object().IsActive());
}

// The first Return plays Reaction because the button with sort order 0 is selected on opening;
// Down then moves to the second game. The exchange empties the list, so each part of the test is
// judged alone.
TEST_F(LandingTest, EachGameHasAButtonThatIsTappedOrChosenByKeys) {
    const auto disabled = TestGame(GameId::HighKicks, [](ActivityBase& game) { game.isDisabled = true; });
    GameTileDetailsView& view = Open(TestTile({TestGame(), TestGame(GameId::ConeKnockout), disabled}));
    input.Tap(Key::Return);
    input.Tap(Key::Down);
    input.Tap(Key::Return);
    EXPECT_THAT(std::exchange(played, {}), ElementsAre(GameId::Reaction, GameId::ConeKnockout));

    input.Tap(*view.buttonByGame.at("reaction"));
    // This game is disabled, so its button exists but the tap must not be recorded.
    input.Tap(*view.buttonByGame.at("highKicks"));
    EXPECT_THAT(std::exchange(played, {}), ElementsAre(GameId::Reaction));

    // A player who holds it down for two seconds does not mean it.
    input.MovePointer(view.buttonByGame.at("reaction")->Find<UIRectangle>()->screenCenter());
    input.Press();
    // The press needs a step of its own to be noticed before the two seconds pass.
    world.Step(0);
    world.Step(2);
    input.Release();
    world.Step(0);
    EXPECT_THAT(played, IsEmpty());

    // The view does not handle going back, and as the only one on the stack it must stay there.
    input.Tap(Key::Escape);
    EXPECT_EQ(manager.viewStack.size(), 1u);
}

TEST_F(LandingTest, WhatIsStillToComeCannotBePlayed) {
    GameTileDetailsView& view = Open(TestTile({TestGame()}, [](GameTile& coming) {
        coming.state = GameTile::State::ComingSoon;
        coming.localizedTeaserTitle = Localized("notify_me_collect_email_title");
    }));
    EXPECT_EQ(view.teaserContainer->title->text(), "Coming soon");
    EXPECT_FALSE(view.buttonContainer->object().IsActive());
    EXPECT_FALSE(view.helpButton->object().IsActive());

    // Views are enough here, as they all refer to string literals.
    std::vector<std::string_view> wishes;
    view.model()->onNotifyMePressed.Subscribe(
        view, [&](GameTileDetailsViewModel::NotifyMePressedAction action) {
            wishes.push_back(NotifyMePressedActionExtensions::AnalyticsString(action));
        });
    input.Tap(*view.object().FindNamed("Tell me when it's here"));
    EXPECT_THAT(wishes, ElementsAre("collect_email"));

    // If Return still reached the hidden play button, "play" would turn up in the list. Instead it
    // presses the teaser's button a second time.
    view.model()->onTapPlay.Subscribe(view, [&](const auto&) { wishes.push_back("play"); });
    input.Tap(Key::Return);
    EXPECT_THAT(wishes, ElementsAre("collect_email", "collect_email"));
}

// The stored 0 counts as no choice, so the selector starts at the maximum of 3 and not at the
// tile's preference of 1. The right arrow does nothing there; the left arrow and then the left key
// lead to 2 and 1. Return and a tap on the play button each start the game once.
TEST_F(LandingTest, PlayersChooseTheirNumber) {
    const auto forUpToThree = TestTile({TestGame()}, [](GameTile& flexible) {
        flexible.flexibleNumberOfPlayers = true;
        flexible.maxNumberOfPlayers = 3;
        flexible.preferredNumberOfPlayers = 1;
    });
    PlayerPrefsStore::SetFlexiblePlayerSettings({{GameId::Reaction, 0}});
    const GameTileDetailsView& view = Open(forUpToThree);
    const GameFlexiblePlayerNumberSelector& selector = *view.flexiblePlayerNumberSelector;
    EXPECT_EQ(selector.selectorText->text(), "3P");
    EXPECT_FALSE(selector.rightArrowButton->isInteractable);
    input.Tap(selector.rightArrowButton->object());
    input.Tap(selector.leftArrowButton->object());
    input.Tap(Key::Left);
    EXPECT_EQ(selector.selectorText->text(), "1P");
    EXPECT_FALSE(selector.leftArrowButton->isInteractable);
    input.Tap(Key::Return);
    input.Tap(selector.playButton->object());
    EXPECT_THAT(played, ElementsAre(GameId::Reaction, GameId::Reaction));

    Select(*view.object().FindNamed("Close"));
    input.Tap(Key::Right); // only moves the focus
    EXPECT_EQ(selector.selectorText->text(), "1P");
    // With the play button selected, the key changes the number again, from 1 to 2, and the new
    // number is stored. The next view opened for the same tile therefore starts at 2P.
    Select(selector.playButton->object());
    input.Tap(Key::Right);
    EXPECT_EQ(PlayerPrefsStore::flexiblePlayerSettings().at(GameId::Reaction), 2);
    GameFlexiblePlayerNumberSelector& another = *Open(forUpToThree).flexiblePlayerNumberSelector;
    EXPECT_EQ(another.selectorText->text(), "2P");
    another.SetupBinding(); // once more
    another.leftArrowButton->Click();
    EXPECT_EQ(another.selectorText->text(), "1P");
    // Without a view model the arrows have nothing to change, so the last text stays.
    another.SetViewModel(nullptr);
    another.rightArrowButton->Click();
    EXPECT_EQ(another.selectorText->text(), "1P");
}

// Only the first game has a score. The second must get an empty label, not the best score of the
// tile.
TEST_F(LandingTest, EachDribbleGameSaysItsOwnBestScore) {
    backend.Add({.localId = "a", .gameId = "dribble", .score = 1234});
    const GameTileDetailsView& view =
        Open(TestTile({TestGame(GameId::Dribble), TestGame(GameId::DribbleBallControl)}),
            DribbleGameTileDetailsView::StandardTemplate());
    AwaitFetch(view.model());
    const auto textOn = [&](const char* game) {
        return view.buttonByGame.at(game)->Find<PlayButtonWithMetadata>()->highScoreLabel->text();
    };
    EXPECT_EQ(textOn("dribble"), "Best 1234");
    EXPECT_EQ(textOn("dribbleBallControl"), "");
}
