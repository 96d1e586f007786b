/*
 * Works the file dialog by keys and taps in a small folder tree and checks what its task gives.
 */
#include "engine/ui/FileDialog.h"

#include "engine/testing/InterfaceTest.h"
#include "engine/ui/interaction/InputDispatcher.h"

#include <fstream>

namespace {

class FileDialogTest : public InterfaceTest {
protected:
    FileDialogTest() {
        std::filesystem::create_directory(folder.path() / "songs");
        // In "songs" only Beat.OSU may be listed: a.txt has another extension, .hidden.osu is
        // hidden, and a.osu is a link to a device.
        for (const char* name : {"a.txt", "songs/a.txt", "songs/.hidden.osu", "songs/Beat.OSU"})
            std::ofstream(folder.path() / name) << "text";
        std::filesystem::create_symlink("/dev/null", folder.path() / "songs/a.osu");
    }

    Task<std::optional<std::filesystem::path>> Open(const std::filesystem::path& start) {
        auto answer = ChooseFile(ActiveScene(), {.title = "Open", .folder = start, .extensions = {"osu"}});
        world.Step(0.1f);
        return answer;
    }

    void Tap(std::initializer_list<Key> keys) {
        for (const Key key : keys)
            input.Tap(key);
    }

    TestFolder folder;
};

} // namespace

TEST_F(FileDialogTest, AFileIsChosenByKeysWhileTheScenesInputIsOff) {
    ActiveScene().Add<InputDispatcher>().SetEnabled(false);
    const auto answer = Open(folder.path() / "missing" / "deeper");
    // The list opens in the nearest folder that exists, with "../" selected. Down and Return enter
    // "songs/", the next two choose Beat.OSU, and the last Return presses Confirm, which has the
    // focus by then.
    Tap({Key::Down, Key::Return, Key::Down, Key::Return, Key::Return});
    ASSERT_EQ(answer.status(), TaskStatus::Succeeded);
    EXPECT_EQ(answer.result(), std::filesystem::canonical(folder.path()) / "songs/Beat.OSU");
    EXPECT_FALSE(ActiveScene().FindNamed("FileDialog", Search::InactiveToo));
}

TEST_F(FileDialogTest, NothingIsConfirmedBeforeAChoiceAndEscapeCancels) {
    const auto answer = Open(folder.path() / "songs");
    input.Tap(*ActiveScene().FindNamed("Beat.OSU"));
    // Leaving the folder drops the choice, so Confirm does nothing and the task goes on running.
    input.Tap(*ActiveScene().FindNamed("../"));
    input.Tap(*ActiveScene().FindNamed("Confirm"));
    EXPECT_EQ(answer.status(), TaskStatus::Running);
    input.Tap(Key::Escape);
    EXPECT_EQ(answer.result(), std::nullopt);
}
