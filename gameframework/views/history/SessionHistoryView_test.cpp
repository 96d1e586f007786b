/*
 * Tests the highlights from the backend's answer to the tiles on the screen, with a test backend
 * and simulated frames. Each test first adds sessions to the backend and then calls Open, which
 * builds the real template and steps the world until the loading has ended. The checks read the
 * tiles in the order in which they lie in the content, so the best session comes first and appears
 * again in the list.
 */
#include "gameframework/views/history/SessionHistoryView.h"

#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/ui/ViewManager.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestGames.h"
#include "media/files/SessionFileManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

class HistoryTest : public testing::Test {
protected:
    using Texts = std::vector<std::string>;

    SessionHistoryView& Open(const Template<GameTile>& newTile) {
        // Kept in the fixture, because the model gets a reference to the template's prototype.
        tile = newTile;
        SessionHistoryView& view = SessionHistoryView::StandardTemplate().Instantiate(manager.object());
        view.SetModel(std::make_shared<SessionHistoryViewModel>(tile.prototype()));
        Forget(manager.OpenView(view, Animated::No));
        // The model's constructor has started to load, and no frame has passed in which an answer
        // could arrive.
        EXPECT_TRUE(view.loadingIndicator->IsActive());
        EXPECT_TRUE(world.StepUntil([&] { return !view.model()->isLoadingList.value(); }));
        world.Step(0); // tiles that were replaced are gone
        return view;
    }

    static std::vector<Ref<SessionTile>> TilesOf(const SessionHistoryView& view) {
        return view.content->FindAllInChildren<SessionTile>();
    }

    static Texts IdsOf(const SessionHistoryView& view) {
        Texts ids;
        for (const Ref<SessionTile>& tile : TilesOf(view))
            ids.push_back(tile->session->localId);
        return ids;
    }

    TestWorld world;
    TestInput input;
    TestBackend backend;
    Template<GameTile> tile;
    // Members are built in the order of their declaration, so the world exists before the manager
    // is added to the scene.
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
};

TEST_F(HistoryTest, ShowsTheBestSessionAndThenAllFromTheNewestOn) {
    backend.Add({.localId = "old", .score = 20, .startAt = 100});
    // Has no word on its video, which counts as having one.
    backend.Add({.localId = "new", .score = 20, .startAt = 300, .hasVideo = {}});
    backend.Add({.localId = "other", .gameId = "orderedReaction", .score = 20, .startAt = 200});
    // Has a higher score than the others but must not become the best, as its game shows no best
    // record.
    backend.Add({.localId = "silent", .gameId = "crossTraining", .score = 99, .startAt = 50});
    // Would win with 99, too, but has no video.
    backend.Add({.localId = "without video", .gameId = "highKicks", .score = 99, .hasVideo = false});
    const auto silent =
        TestGame(GameId::CrossTraining, [](ActivityBase& game) { game.showBestRecord = false; });
    // The empty entry stands for a game that is absent; loading has to pass over it.
    const SessionHistoryView& view = Open(TestTile(
        {TestGame(), nullptr, TestGame(GameId::OrderedReaction), silent, TestGame(GameId::HighKicks)}));
    EXPECT_FALSE(view.loadingIndicator->IsActive());
    // "old" and "other" both have 20, and the game that comes first in the tile keeps the record.
    // The rest follows by start: 300, 200, 100, 50.
    EXPECT_THAT(IdsOf(view), ElementsAre("old", "new", "other", "old", "silent"));

    Texts titles;
    for (const Ref<SessionTile>& shown : TilesOf(view))
        titles.push_back(shown->titleText->text());
    // The best tile and the first of the list both have index 0, so both get a title.
    EXPECT_THAT(titles, ElementsAre("Best score", "All rounds", "", "", ""));
}

TEST_F(HistoryTest, IsEmptyWhenTheBackendFails) {
    Open(TestTile({TestGame()})); // which logs in
    backend.isBroken = true;
    const SessionHistoryView& view = Open(TestTile({TestGame()}));
    // A failed request must end the loading as well.
    EXPECT_FALSE(view.loadingIndicator->IsActive());
    EXPECT_THAT(IdsOf(view), IsEmpty());
    EXPECT_THAT(world.TakeErrors(), testing::Contains(testing::HasSubstr("500")));
}

TEST_F(HistoryTest, ALongListGetsItsTilesAsItIsScrolled) {
    // Session 0 is the best and also the newest, so it is expected twice.
    Texts all {"0"}; // the best
    for (int i = 0; i < 20; ++i) {
        all.push_back(std::to_string(i));
        // Starts fall from 100 to 81, so the newest-first order is that of the numbers.
        backend.Add({.localId = all.back(), .startAt = 100 - i});
    }
    const SessionHistoryView& view = Open(TestTile({TestGame()}));
    // Without scrolling, the tiles stop growing once the last one is far enough to the right, well
    // before all 21 are made.
    for (int frame = 0; frame < 20; ++frame)
        world.Step(0);
    EXPECT_LT(TilesOf(view).size(), 12u);
    // Each round brings the last tile into view and gives OnFrame one chance to add another. Five
    // of the list exist from the start, so 20 rounds are enough for the other 15.
    for (int frame = 0; frame < 20; ++frame) {
        view.content->FindInParents<ScrollView>()->ScrollTo(TilesOf(view).back()->button->rectangle(), 0, 0);
        world.Step(0);
    }
    EXPECT_EQ(IdsOf(view), all);
}

TEST_F(HistoryTest, TheFocusStaysWhereAVideoWasDeleted) {
    // 'a' is 97 and gives 103, 'b' gives 102, and so on: the alphabet is the newest-first order.
    for (const char* id : {"a", "b", "c", "d"})
        backend.Add({.localId = id, .startAt = 200 - id[0]});
    const SessionHistoryView& view = Open(TestTile({TestGame()}));
    ASSERT_THAT(IdsOf(view), ElementsAre("a", "a", "b", "c", "d"));
    const auto focusAfterDeletionOf = [&](std::size_t index) {
        // The index counts the best tile, too, which is at 0.
        const Ref<SessionTile> deleted = TilesOf(view)[index];
        Select(deleted->button->object());
        View& video = ViewTemplate<View>({.name = "Video"}).Instantiate(manager.object());
        Forget(manager.OpenView(video, Animated::No));
        // Removed while the video is in front, so the view has to remember its own focus although
        // another view is open.
        view.model()->Remove(*deleted->session);
        Forget(manager.CloseView(video, Animated::No));
        // Lets the destroyed tiles disappear, so that the next index counts the remaining ones.
        world.Step(0);
        const Ref<SceneObject> selected = SelectedObject();
        return selected ? selected->FindInParents<SessionTile>()->session->localId : "nothing";
    };
    // From a, a, b, c, d the "b" goes, and "c" moves up into its place.
    EXPECT_EQ(focusAfterDeletionOf(2), "c");
    // From a, a, c, d the last one goes, so the focus falls back to the new last.
    EXPECT_EQ(focusAfterDeletionOf(3), "c"); // there is none behind it
    // From a, a, c both tiles of "a" go, which leaves "c" alone.
    EXPECT_EQ(focusAfterDeletionOf(0), "c"); // the best one, which is in the list, too
}

TEST_F(HistoryTest, WithoutTheLimitOfItsTemplateAllTilesComeAtOnce) {
    for (int i = 0; i < 20; ++i)
        backend.Add({.localId = std::to_string(i), .startAt = 100 - i});
    // Opened to lend its parts and its loaded model to the bare view below.
    const SessionHistoryView& model = Open(TestTile({TestGame()}));
    // Added without the template, so firstTileCount keeps its unlimited default.
    SessionHistoryView& view = model.object().Add("Bare").Add<SessionHistoryView>();
    view.backgroundImage = model.backgroundImage;
    view.titleImage = model.titleImage;
    view.loadingIndicator = model.loadingIndicator;
    // Enough for a game whose style leads to the default template; the others stay unset.
    view.tileDefaultPrefab = model.tileDefaultPrefab;
    view.content = view.object().Add("Content");
    // The model has loaded already, so the tiles are made within this call and no frame is needed.
    view.SetModel(model.model());
    EXPECT_EQ(TilesOf(view).size(), 1u + 20);
}

TEST_F(HistoryTest, ScoresAreShownAsTheGameWantsIt) {
    // 90500 milliseconds are 1 minute and 30.5 seconds, shown as "01:30". The right score is
    // missing and shows as "0".
    backend.Add({.localId = "a", .score = 90500, .leftScore = 3});
    const auto textsOf = [&](const std::function<void(ActivityBase&)>& change) {
        const SessionTile& shown = *TilesOf(Open(TestTile({TestGame(GameId::Reaction, change)}))).front();
        Texts texts;
        // Labels that the style did not make are empty, so the result also tells which ones exist.
        for (const Ref<Label>& label : {shown.scoreText, shown.leftScoreText, shown.rightScoreText})
            if (label)
                texts.push_back(label->text());
        return texts;
    };
    EXPECT_THAT(textsOf([](ActivityBase& game) { game.isTimeBasedScore = true; }), ElementsAre("01:30"));
    EXPECT_THAT(textsOf([](ActivityBase& game) {
        game.sessionHistoryTileStyle = SessionTileStyle::TwoPlayerScoreBottom;
    }),
        ElementsAre("3", "0"));
    EXPECT_THAT(textsOf([](ActivityBase& game) { game.sessionHistoryTileStyle = SessionTileStyle::NoScore; }),
        IsEmpty());
}

TEST_F(HistoryTest, ATileShowsItsPictureAndOpensItsVideo) {
    using Quality = SceneRecorder::Quality;
    backend.Add({.localId = "a"});
    backend.Add({.localId = "broken"});
    const auto pathOf = [](const char* id) {
        return SessionFileManager::GetLocalSessionVideoThumbnailPath(
            id, Quality::p720, SessionFiles::Location::Temp);
    };
    std::filesystem::create_directories(pathOf("a").parent_path());
    // Saved where the tile looks for a thumbnail of this quality. The size is unusual enough to be
    // recognised below.
    Image(glm::ivec2(64, 36)).Save(pathOf("a"));
    // The temporary stream closes at the end of the statement, so the text is in the file before a
    // tile reads it.
    std::ofstream(pathOf("broken")) << "no picture";

    const SessionHistoryView& view = Open(TestTile({TestGame()}));
    const std::vector<Ref<SessionTile>> tiles = TilesOf(view);
    // The picture is loaded in the background and arrives some frames after the tile.
    EXPECT_TRUE(world.StepUntil([&] { return bool(tiles.front()->thumbnail->picture); }));
    EXPECT_EQ(tiles.front()->thumbnail->picture.size(), glm::vec2(64, 36));
    Texts errors;
    // Errors are gathered over several steps, as it is open in which frame the failure is logged.
    EXPECT_TRUE(world.StepUntil([&] {
        std::ranges::copy(world.TakeErrors(), std::back_inserter(errors));
        return !errors.empty();
    }));
    EXPECT_THAT(errors, ElementsAre("Failed to load thumbnail " + pathOf("broken").string()));

    Texts log;
    const auto note = [&](const char* what) {
        // Holds the log by reference, so the log has to live as long as the subscriptions are
        // used.
        return [&log, what](const std::shared_ptr<ActivityBase>& game, const auto& session) {
            log.push_back(what + session->localId + std::string(GameIdMethods::StringValue(game->id)));
        };
    };
    view.model()->onTapTile.Subscribe(view, note("tile "));
    view.model()->onTapDateText.Subscribe(view, note("date "));
    input.Tap(tiles.front()->button->object());
    input.Tap(tiles.front()->dateText->object());
    // Each entry is the prefix, the session's "a" and the game's "reaction", which shows that both
    // arguments arrive.
    EXPECT_THAT(log, ElementsAre("tile areaction", "date areaction"));
}
