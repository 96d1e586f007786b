/*
 * Runs the session files against a temporary data folder and a local server that answers each
 * request with the same text and a status the test can change. The manager comes into being at the
 * first call of manager(), which makes the folders, so tests either call it before they write
 * files or make the folder themselves. Requests that reached the server and errors in the log are
 * taken and counted, to tell a local find from a download and an expected miss from a failure.
 */
#include "media/files/SessionFileManager.h"

#include "engine/device/Device.h"
#include "engine/storage/Files.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"
#include "foundation/configuration/GlobalConfig.h"
#include "media/files/PartyFileManager.h"
#include "media/files/UploadManager.h"

#include <gmock/gmock.h>

using Location = SessionFileManager::Location;
using Quality = SceneRecorder::Quality;

class SessionFilesTest : public testing::Test {
protected:
    // Has to happen before the first call of manager(), which takes the endpoint over when it is
    // made.
    SessionFilesTest() { GlobalConfig::instance().parseEndpoint = server.address() + "/parse"; }

    static std::filesystem::path VideoIn(Location location) {
        return SessionFiles::GetLocalSessionVideoPath("local_A", Quality::p720, location);
    }

    std::optional<std::filesystem::path> GetVideo(const std::string& id) {
        const auto video = manager().GetSessionVideo(id, Quality::p720);
        // The request changes threads and waits for the server, so the world has to step until it
        // is over.
        EXPECT_TRUE(world.StepUntil([&] { return !video.IsRunning(); }));
        return video.result();
    }

    static SessionFileManager& manager() { return SessionFileManager::instance(); }

    TestWorld world;
    // Declared before the server, whose handler reads it, so it is destroyed after it. Atomic, as
    // answers may be given on another thread.
    std::atomic<int> status = 200;
    TestServer server {[this](const TestServer::Request&) { return TestServer::Answer(status, "remote"); }};
};

TEST_F(SessionFilesTest, NamesFilesAndAddresses) {
    const std::filesystem::path folder = world.dataFolder.path();
    EXPECT_EQ(VideoIn(Location::Upload), folder / "Sessions/local_A_720p.mp4");
    EXPECT_EQ(VideoIn(Location::Cache), folder / "cache/Sessions/Cache/local_A_720p.mp4");
    EXPECT_EQ(SessionFiles::GetLocalSessionVideoThumbnailPath("local_A", Quality::p360, Location::Temp),
        folder / "cache/Sessions/Temp/local_A_360p.jpg");
    EXPECT_EQ(manager().GetRemoteSessionVideoPath("local_A", Quality::p720),
        server.address() + "/parse/files/rurodi/Sessions_local_A_720p.mp4");
    // The question mark has to be encoded, or the rest of the name would be taken for a query.
    EXPECT_EQ(manager().GetRemoteSessionVideoThumbnailPath("a?b", Quality::p720),
        server.address() + "/parse/files/rurodi/Sessions_a%3Fb_720p.jpg");

    EXPECT_TRUE(SessionFiles::IsPathLocalPath(VideoIn(Location::Temp)));
    // Begins with the name of the Upload folder but lies beside it.
    EXPECT_FALSE(SessionFiles::IsPathLocalPath(folder / "SessionsOld/x"));
    EXPECT_FALSE(
        SessionFiles::IsPathLocalPath(manager().GetRemoteSessionVideoPath("local_A", Quality::p720)));

    // A manager exists by now, so this changes nothing. Only Reinitalize goes over to the other
    // root.
    SessionFileManager::Initialize("http://other");
    EXPECT_TRUE(manager().GetRemoteSessionVideoPath("local_A", Quality::p720).starts_with(server.address()));
    SessionFileManager::Reinitalize("http://other");
    EXPECT_TRUE(
        manager().GetRemoteSessionVideoPath("local_A", Quality::p720).starts_with("http://other/files"));
}

TEST_F(SessionFilesTest, KeepsTheNewestTemporaryVideos) {
    const std::filesystem::path folder = SessionFiles::GetLocalRootPath(Location::Temp);
    // Made by hand, because the files have to be there before manager() is first called and clears
    // up.
    std::filesystem::create_directories(folder);
    for (int day : {1, 2, 3}) {
        const std::filesystem::path video = folder / std::to_string(day);
        std::ofstream(video) << "video";
        // Gives the file its size without writing 1.5 GB of content.
        std::filesystem::resize_file(video, 1'500'000'000);
        // Comes after writing and resizing, which would set the time anew.
        std::filesystem::last_write_time(
            video, std::filesystem::file_time_type() + std::chrono::hours(24 * day));
    }
    // Counted from the newest, the sums are 1.5, 3 and 4.5 GB. The third is above the limit of 4
    // GB, so the file of day 1 goes.
    manager();
    EXPECT_FALSE(std::filesystem::exists(folder / "1"));
    EXPECT_TRUE(std::filesystem::exists(folder / "2"));
    EXPECT_TRUE(std::filesystem::exists(folder / "3"));
}

TEST_F(SessionFilesTest, RefusesIdsThatLeadOutOfTheFolders) {
    // Lies just where "../x" would lead from the Temp or Cache folder, so a purge that followed
    // that id would delete it.
    const std::filesystem::path outside =
        world.dataFolder.Write("cache/Sessions/x_720p.mp4", "not a session's");
    for (const std::string id : {"../x", "..", ".", "a/b", "/etc/passwd"}) {
        EXPECT_THROW(
            SessionFiles::GetLocalSessionVideoPath(id, Quality::p720, Location::Temp), std::invalid_argument);
        EXPECT_THROW(manager().GetRemoteSessionVideoPath(id, Quality::p720), std::invalid_argument);
        EXPECT_THROW(PartyFileManager::GetLocalJambooPartyCollageExportPath(id), std::invalid_argument);
        EXPECT_EQ(GetVideo(id), std::nullopt);
        EXPECT_EQ(SessionFileManager::PurgeSingleFile(id), 0);
        // One error is from GetVideo and one from PurgeSingleFile. The calls that throw log
        // nothing.
        EXPECT_EQ(world.TakeErrors().size(), 2u);
    }
    EXPECT_TRUE(std::filesystem::exists(outside));
    EXPECT_EQ(server.TakeRequests().size(), 0u);
}

TEST_F(SessionFilesTest, LooksOnThisMachineFirst) {
    // Makes the folders, without which the streams below would write nothing and report no error.
    manager();
    std::ofstream(VideoIn(Location::Upload)) << "upload";
    // The video is only in the Upload folder, but the answer is the copy that the search has made
    // in Cache.
    EXPECT_EQ(manager().GetSessionVideoPath("local_A", Quality::p720), VideoIn(Location::Cache));
    EXPECT_EQ(ReadFile(VideoIn(Location::Cache)), "upload");
    EXPECT_TRUE(std::filesystem::exists(VideoIn(Location::Upload)));
    std::ofstream(VideoIn(Location::Temp)) << "temp";
    // Now all three folders have the video, and Temp comes first.
    EXPECT_EQ(GetVideo("local_A"), VideoIn(Location::Temp));
    EXPECT_EQ(server.TakeRequests().size(), 0u);

    // There are no thumbnails, but missing files count too: two for each of three folders.
    EXPECT_EQ(SessionFileManager::PurgeSingleFile("local_A"), 6);
    EXPECT_EQ(manager().GetSessionVideoPath("local_A", Quality::p720),
        manager().GetRemoteSessionVideoPath("local_A", Quality::p720));
}

TEST_F(SessionFilesTest, DownloadsWhatIsMissingOnceAndWhole) {
    status = 404;
    EXPECT_EQ(GetVideo("local_A"), std::nullopt);
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre(testing::StartsWith("Failed to download file: ")));
    // The body of a refused request must not be left behind as if it were the video.
    EXPECT_TRUE(SessionFileManager::ListFiles(Location::Cache).empty());
    const auto missingThumbnail = manager().GetSessionVideoThumbnail("local_A", Quality::p720);
    EXPECT_TRUE(world.StepUntil([&] { return !missingThumbnail.IsRunning(); }));
    EXPECT_EQ(missingThumbnail.result(), std::nullopt);
    // The same 404 is an error for a video but not for a thumbnail.
    EXPECT_TRUE(world.TakeErrors().empty());
    status = 200;
    EXPECT_EQ(GetVideo("local_A"), VideoIn(Location::Cache));
    EXPECT_EQ(GetVideo("local_A"), VideoIn(Location::Cache));
    EXPECT_EQ(ReadFile(VideoIn(Location::Cache)), "remote");
    // Two refusals and one download. The second successful call found the file in Cache.
    EXPECT_EQ(server.TakeRequests().size(), 3u);
    EXPECT_EQ(SessionFileManager::PurgeFiles(Location::Cache), 1);

    // A folder with the name of the video passes for an existing file, so the search tries to copy
    // it. That failure is thrown and doesn't end in an empty result.
    std::filesystem::create_directory(VideoIn(Location::Upload)); // which can't be copied
    EXPECT_THROW(GetVideo("local_A"), std::filesystem::filesystem_error);
}

TEST_F(SessionFilesTest, WaitForTheirUploadThoughOthersAreGoneMeanwhile) {
    // On a mobile network the uploads stay in the queue, where ContainsTask can find them.
    ThisDevice().state.Set({.network = NetworkKind::Mobile}); // none starts
    manager();
    for (const char* name : {"a.mp4", "b.mp4", "c.mp4"})
        std::ofstream(SessionFiles::GetLocalRootPath(Location::Upload) / name) << "video";
    // The order of a folder's entries isn't fixed, so the test takes the second one listed,
    // whatever its name.
    const std::vector<std::filesystem::path> files = SessionFiles::ListFiles(Location::Upload);
    const auto scan = manager().ScanUploadDirectoryAndUpload(); // copies the first one now
    // The scan has made its list and is busy with the first file, so it meets a path whose file is
    // gone.
    std::filesystem::remove(files[1]);
    ASSERT_TRUE(world.StepUntil([&] { return !scan.IsRunning(); }));
    std::vector<bool> areWaiting;
    for (const std::filesystem::path& file : files)
        areWaiting.push_back(UploadManager::instance().ContainsTask(file.filename()));
    // The missing file is passed over, and the one after it still gets its task.
    EXPECT_THAT(areWaiting, testing::ElementsAre(true, false, true));
}

TEST_F(SessionFilesTest, PartyFilesLieWithTheOthers) {
    // Creating the component also sets up the session manager and so makes the Temp folder that is
    // written to next.
    PartyFileManager& party = ActiveScene().Add("Files").Add<PartyFileManager>();
    std::ofstream(VideoIn(Location::Temp)) << "temp";
    EXPECT_EQ(party.GetSessionVideoPath("local_A", Quality::p720), VideoIn(Location::Temp));
    const std::filesystem::path folder = SessionFiles::GetLocalRootPath(Location::Temp);
    EXPECT_EQ(
        PartyFileManager::GetLocalSessionAdhocCapturePath("local_A", Quality::p720, Location::Temp, 4, true),
        folder / "local_A_720p_004_include_overlays.jpg");
    // Three digits are the least, not the most, so 1234 isn't cut.
    EXPECT_EQ(PartyFileManager::GetLocalSessionAdhocCapturePath(
                  "local_A", Quality::p360, Location::Temp, 1234, false),
        folder / "local_A_360p_1234_exclude_overlays.jpg");
    EXPECT_EQ(PartyFileManager::GetLocalJambooPartyCollageExportPath("id"), folder / "id_collage_export.jpg");
}
