/*
 * Drives the shared scene loader in a test world, with local folders or a test server standing in
 * for the buckets. A test starts a task, ErrorOf steps the world until that task ends, and the
 * error text is compared, with "none" for success. Besides this, tests look at the statuses that
 * Download collects, at the reported analytics events, at the logged errors and at the active
 * scene.
 */
#include "foundation/content/AddressableSceneLoader.h"

#include "engine/device/Device.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"
#include "foundation/content/AddressableURLEvaluation.h"
#include "foundation/content/AddressablesUtils.h"
#include "foundation/scenetools/LoadSceneButton.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/testing/TestPackages.h"
#include "foundation/testing/TestReports.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::SizeIs;

constexpr std::int64_t megabyte = 1 << 20;

class SceneLoading : public testing::Test {
protected:
    // The free space of 500 MB is the figure that the space test counts with. The bucket names are
    // only placeholders, which the retry test replaces with real paths.
    SceneLoading() {
        AddressableURLEvaluation::buckets() = {"first", "second"};
        ThisDevice().freeMegabytes = [] { return 500; };
        for (const char* name : {"Farm", "Home"})
            world.scenes.Register(name, [](SceneObject&) {});
    }

    template <class T> std::string ErrorOf(const Task<T>& task) {
        while (task.IsRunning())
            world.Step(0.02f);
        // A task that has failed throws its error from result(), so the text comes from there.
        try {
            task.result();
            return "none";
        } catch (const std::exception& error) {
            return error.what();
        }
    }

    // The handler keeps a pointer to the fixture and appends, so statuses gathers what all
    // downloads of one test have told.
    Task<void> Download(const std::string& key) {
        return loader().DownloadSceneIfNeeded(
            key, [this](const PackageDownload& download) { statuses.push_back(download.status); });
    }

    static AddressableSceneLoader& loader() { return AddressableSceneLoader::shared(); }

    TestWorld world;
    std::vector<DownloadStatus> statuses;
};

TEST_F(SceneLoading, DownloadsAndTellsHowFarThatIs) {
    const TestPackages packages({{"Farm", "a pig"}});
    EXPECT_EQ(ErrorOf(Download("Farm")), "none");
    EXPECT_EQ(statuses.front(), DownloadStatus::Running);
    EXPECT_EQ(statuses.back(), DownloadStatus::Succeeded);
    EXPECT_EQ(AddressablesUtils::GetDownloadSize("Farm"), std::nullopt);
    EXPECT_THAT(Reported("addressable_scene_download_completed"), SizeIs(1));

    EXPECT_EQ(ErrorOf(loader().ClearCacheAsync(std::vector<std::string> {"Farm"})), "none");
    // The five bytes of "a pig" are missing again, which rounds to 0MB but still differs from
    // none.
    EXPECT_EQ(AddressablesUtils::GetDownloadSize("Farm"), "0MB");
}

TEST_F(SceneLoading, CountsTheSpaceOfAllDownloads) {
    // The replies stay open, so that Farm keeps running and its space stays claimed while the
    // others are tried.
    TestServer server([](const auto&) { return TestServer::Reply {.bytes = "", .staysOpen = true}; });
    const TestPackages packages({{"Farm", "", 300 * megabyte}, {"Circus", "", 250 * megabyte},
                                    {"Zoo", "", 200 * megabyte}, {"Pond", "", 199 * megabyte}},
        server.address());
    EXPECT_EQ(AddressablesUtils::GetDownloadSize("Farm"), "300MB");
    const Task<void> farm = Download("Farm");
    EXPECT_EQ(ErrorOf(Download("Farm")), "This scene is downloading already");
    // Farm has claimed 300 of the 500 MB, which leaves 200: too few for 250, and 200 would use up
    // the rest, but 199 still fits.
    EXPECT_EQ(ErrorOf(Download("Circus")), "Not enough space to download");
    EXPECT_EQ(ErrorOf(Download("Zoo")), "Not enough space to download"); // nothing would be left
    EXPECT_TRUE(Download("Pond").IsRunning());
    EXPECT_TRUE(farm.IsRunning());
    // The three are the second Farm, Circus and Zoo.
    EXPECT_THAT(Reported("addressable_scene_download_failed"), SizeIs(3));
}

TEST_F(SceneLoading, TriesTheOtherBucketIfADownloadFailsEarly) {
    const TestPackages packages({{"Farm", "a pig"}}, "BucketPath/Environment");
    // The first bucket does not exist, so only the second try can find the package. The file moves
    // into "production" because that is what the Environment tag becomes here.
    AddressableURLEvaluation::buckets() = {"/nowhere", packages.folder.path()};
    std::filesystem::create_directory(packages.folder / "production");
    std::filesystem::rename(packages.folder / "Farm", packages.folder / "production/Farm");
    EXPECT_EQ(ErrorOf(Download("Farm")), "none");
    // The bucket that worked stays the default for later downloads.
    EXPECT_EQ(PlayerPrefsStore::addressableDefaultBucketPath(), packages.folder.path());
    EXPECT_THAT(world.TakeErrors(), SizeIs(1));

    // Neither has it
    ErrorOf(loader().ClearCacheAsync("Farm"));
    std::filesystem::remove(packages.folder / "production/Farm");
    // Both buckets fail now, which logs two errors, and the default path ends where it was before.
    EXPECT_NE(ErrorOf(Download("Farm")), "none");
    EXPECT_EQ(PlayerPrefsStore::addressableDefaultBucketPath(), packages.folder.path());
    EXPECT_THAT(world.TakeErrors(), SizeIs(2));

    // Without a network, no bucket is to blame
    ThisDevice().state.Set({.network = NetworkKind::None});
    EXPECT_NE(ErrorOf(Download("Farm")), "none");
    EXPECT_EQ(PlayerPrefsStore::addressableDefaultBucketPath(), packages.folder.path());
    EXPECT_THAT(world.TakeErrors(), SizeIs(1));
    std::vector<bool> retries;
    for (const Json& attempt : Reported("addressable_attempt_scene_download"))
        retries.push_back(attempt["is_auto_retry"]);
    // The first two downloads each made a first try and a retry; the one without a network made a
    // single try.
    EXPECT_THAT(retries, ElementsAre(false, true, false, true, false));
}

TEST_F(SceneLoading, RemembersWhatIsLoaded) {
    EXPECT_EQ(ErrorOf(loader().LoadSceneAsync("Nowhere", LoadMode::Single)), "There is no scene Nowhere");
    // A failed load does not block the next one: the same error comes again, and not "Scene is
    // loaded".
    EXPECT_EQ(ErrorOf(loader().LoadSceneAsync("Nowhere", LoadMode::Single)), "There is no scene Nowhere");
    // A key whose load failed can be unloaded without an error, unlike Farm below, which was not
    // asked for yet.
    EXPECT_EQ(ErrorOf(loader().UnloadSceneAsync("Nowhere")), "none");

    EXPECT_EQ(ErrorOf(loader().UnloadSceneAsync("Farm")), "Scene is not loaded");
    EXPECT_EQ(ErrorOf(loader().LoadSceneAsync("Farm", LoadMode::Single)), "none");
    EXPECT_EQ(ErrorOf(loader().LoadSceneAsync("Farm", LoadMode::Single)), "Scene is loaded");
    EXPECT_EQ(ErrorOf(loader().UnloadSceneAsync("Farm")), "none");
    EXPECT_EQ(ErrorOf(loader().LoadSceneAsync("Farm", LoadMode::Single)), "none");
}

TEST_F(SceneLoading, UnloadsASceneThatIsStillLoading) {
    const TestPackages packages({{"Farm", "a pig"}});
    const Task<Ref<SceneObject>> load = loader().LoadSceneAsync("Farm", LoadMode::Additive);
    EXPECT_EQ(ErrorOf(loader().UnloadSceneAsync("Farm")), "none");
    // The load itself ends without an error, but the scene it refers to is gone after another
    // step.
    EXPECT_EQ(ErrorOf(load), "none");
    world.Step(0);
    EXPECT_FALSE(load.result());
}

TEST_F(SceneLoading, AButtonReplacesAScene) {
    for (const bool isAddressable : {true, false}) { // the second time, no loader knows the present scene
        const auto& button = ActiveScene().Add("Button").Add<LoadSceneButton>([&](LoadSceneButton& added) {
            added.sceneName = isAddressable ? "Farm" : "Home";
            added.isAddressable = isAddressable;
        });
        // The button is part of the scene that gets replaced, so it must not be used once the
        // world has stepped on.
        button.LoadScene();
        for (int frame = 0; frame < 5; ++frame)
            world.Step(0.02f);
        EXPECT_EQ(ActiveScene().name, isAddressable ? "Farm" : "Home");
    }
}
