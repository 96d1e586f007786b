/*
 * Checks saving and sharing a session's video on a desktop, with a small text file in place of a
 * recording. The fixture puts that file where temporary session videos are kept, a test starts a
 * task, and Wait steps the world until the task ends. The checks then look at the answer, the
 * copied file, the sharing reports and the logged errors.
 */
#include "media/sharing/VideoShareUtils.h"

#include "engine/device/Desktop.h"
#include "engine/testing/TestWorld.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/testing/TestReports.h"
#include "media/files/SessionFileManager.h"

using Analytics::ShareResult;

class Sharing : public testing::Test {
protected:
    Sharing() {
        GlobalConfig::instance().parseEndpoint = "http://127.0.0.1:1"; // nobody there
        SessionFileManager::Initialize();
        // The temporary stream closes at the end of the statement, so the five bytes are written
        // before a test asks for them.
        std::ofstream(SessionFiles::GetLocalSessionVideoPath(
            "local_A", SceneRecorder::Quality::p720, SessionFiles::Location::Temp))
            << "video";
    }

    template <class T> T Wait(const Task<T>& task) {
        EXPECT_TRUE(world.StepUntil([&] { return !task.IsRunning(); }));
        return task.result();
    }

    // Declared before desktop and copy, which are initialised from it in this order.
    TestWorld world;
    Desktop& desktop = world.services.Get<Desktop>();
    const std::filesystem::path copy = desktop.videosFolder / "Zumalo" / "local_A_720p.mp4";
    const std::shared_ptr<ActivityBase> game = std::make_shared<ActivityBase>();
};

TEST_F(Sharing, SavesTheVideoAmongThePlayersOwn) {
    // The second round finds the copy already there and must give the same path again; a size of
    // 5, the length of "video", shows that nothing was appended.
    for (int i = 0; i < 2; ++i) {
        const auto answer = Wait(VideoShareUtils::SaveSessionVideoWithAnalytics("local_A", game, false));
        EXPECT_TRUE(answer.saved);
        EXPECT_EQ(answer.path, copy);
    }
    EXPECT_EQ(std::filesystem::file_size(copy), 5u);
    EXPECT_EQ(Reported("complete_video_sharing").at(0)["share_result"], "Shared");
}

TEST_F(Sharing, SaysIfTheVideoIsNotSaved) {
    Permissions& permissions = world.services.Get<Permissions>();
    permissions.answers[Permission::Storage] = PermissionAnswer::Denied;
    EXPECT_EQ(Wait(VideoShareUtils::SaveSessionVideo("local_A")).permission, PermissionAnswer::Denied);
    permissions.answers[Permission::Storage] = PermissionAnswer::Granted;

    // A plain file takes the folder's path, so no folder can be made there. This works only while
    // that folder doesn't exist yet.
    std::ofstream(desktop.videosFolder) << "in the way";
    EXPECT_FALSE(Wait(VideoShareUtils::SaveSessionVideoWithAnalytics("local_A", game, false)).saved);
    EXPECT_EQ(Reported("complete_video_sharing").at(0)["share_result"], "NotShared");
    EXPECT_EQ(world.TakeErrors().size(), 1u);

    EXPECT_FALSE(Wait(VideoShareUtils::SaveSessionVideo("unknown")).saved);
    EXPECT_FALSE(Wait(VideoShareUtils::ShareSessionVideoWithAnalytics("unknown", game, false)).done);
    EXPECT_EQ(world.TakeErrors().size(), 4u);
    EXPECT_EQ(Reported("complete_video_sharing").size(), 1u);
}

TEST_F(Sharing, ShowsWhereTheVideoIs) {
    EXPECT_EQ(Wait(VideoShareUtils::ShareSessionVideo("local_A")).result, ShareResult::NotShared);
    EXPECT_EQ(world.TakeLines().back(), "Finished sharing!");
    // Says yes to the folder of the copy and no to any other, so the answer below also proves
    // which folder was shown.
    desktop.fileManager = [&](const std::filesystem::path& folder) { return folder == copy.parent_path(); };
    const auto answer = Wait(VideoShareUtils::ShareSessionVideoWithAnalytics("local_A", game, true));
    EXPECT_TRUE(answer.done);
    EXPECT_EQ(answer.result, ShareResult::Unknown);
    EXPECT_TRUE(std::filesystem::exists(copy));
    EXPECT_EQ(Reported("start_video_sharing").size(), 1u);
}
