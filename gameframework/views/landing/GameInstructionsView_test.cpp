/*
 * Drives the instructions view through key presses in a test world and reads back what it shows.
 * Open puts a game with the given videos and notes into a new view. Page packs the note and the
 * usable arrows into one string, so that a walk through the pages can be compared as a list.
 */
#include "gameframework/views/landing/GameInstructionsView.h"

#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/testing/TestGames.h"
#include "gameframework/views/landing/GameInstructionsViewModel.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class InstructionsTest : public testing::Test {
protected:
    using Texts = std::vector<std::string>;

    GameInstructionsView& Open(const Texts& videos, const Texts& notes) {
        GameInstructionsView& view = GameInstructionsView::StandardTemplate().Instantiate(manager.object());
        view.SetModel(
            std::make_shared<GameInstructionsViewModel>(TestGame(GameId::Reaction, [&](ActivityBase& game) {
                game.videos = videos;
                game.videoNotes = notes;
            })));
        Forget(manager.OpenView(view, Animated::No));
        world.Step(0);
        return view;
    }

    // The note, and which arrows can be used.
    static std::string Page(const GameInstructionsView& view) {
        const auto arrow = [](const Ref<Button>& button, const char* sign) {
            return button->object().IsActive() && button->isInteractable ? sign : "";
        };
        // On a middle page with the note "2" this gives "<2>"; a hidden or disabled arrow leaves
        // its sign out.
        return arrow(view.leftArrowButton, "<") + view.descriptionLabel->text()
            + arrow(view.rightArrowButton, ">");
    }

    TestWorld world;
    TestInput input;
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
};

TEST_F(InstructionsTest, ArrowsLeadThroughVideosAndNotes) {
    const GameInstructionsView& view = Open({"http://127.0.0.1:1/a.mp4", "b.mp4"}, {"1", "2", "3"});
    Texts pages {Page(view)};
    Texts videos {view.mediaPlayer->source};
    // Left on the first page and the third Right, on the last, show that nothing moves past the
    // ends.
    for (const Key key : {Key::Left, Key::Right, Key::Right, Key::Right, Key::Left}) {
        input.Tap(key);
        pages.push_back(Page(view));
        videos.push_back(view.mediaPlayer->source);
    }
    EXPECT_THAT(pages, ElementsAre("1>", "1>", "<2>", "<3", "<3", "<2>"));
    EXPECT_EQ(videos[0], "http://127.0.0.1:1/a.mp4");
    EXPECT_EQ(videos[2], "assets/videos/b.mp4");
    // The third page has a note but no video, so the second video stays open.
    EXPECT_EQ(videos[3], videos[2]);
    world.TakeErrors(); // none of them exists
}

TEST_F(InstructionsTest, OneNoteNeedsNoArrows) {
    // One page in all, so the arrows keep the inactive state from the template.
    const GameInstructionsView& view = Open({}, {"1"});
    EXPECT_EQ(Page(view), "1");
    int plays = 0;
    view.model()->onTapPlay.Subscribe(view, [&] { ++plays; });
    input.Tap(Key::Return);
    input.Tap(Key::Escape);
    // Return reaches the play button once; Escape neither plays nor takes the view off the stack.
    EXPECT_EQ(plays, 1);
    EXPECT_EQ(manager.viewStack.size(), 1u);
}
