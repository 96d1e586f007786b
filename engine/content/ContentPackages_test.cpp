#include "engine/content/ContentPackages.h"

#include "engine/core/Assets.h"
#include "engine/storage/Checksum.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

class ContentPackagesTest : public testing::Test {
protected:
    Package PackageAt(const std::string& address) const {
        return {.key = "Farm",
            .address = address,
            .files = {FileWith("farm/pig.png", pig), FileWith("farm/the song.ogg", song)}};
    }

    static PackageFile FileWith(const std::string& name, const std::string& bytes) {
        return {.name = name, .size = std::int64_t(bytes.size()), .checksum = ChecksumOf(bytes)};
    }

    DownloadStatus Download(ContentPackages& packages) {
        download = packages.Download("Farm");
        EXPECT_TRUE(world.StepUntil([this] { return download->status != DownloadStatus::Running; }));
        return download->status;
    }

    TestWorld world;
    TestFolder folder;
    std::string pig = "a pig";
    std::string song = std::string(100'000, 's');
    std::shared_ptr<const PackageDownload> download;
};

TEST_F(ContentPackagesTest, ComeFromAServer) {
    TestServer server([this](const TestServer::Request& request) {
        return TestServer::Answer(200, request.path == "/v1/farm/pig.png" ? pig : song);
    });
    ContentPackages packages({PackageAt("BASE/v1")});
    packages.resolveAddress = [&](const std::string& address) {
        return server.address() + address.substr(4);
    };
    EXPECT_EQ(packages.MissingBytes("Farm"), pig.size() + song.size());

    EXPECT_EQ(Download(packages), DownloadStatus::Succeeded);

    EXPECT_EQ(server.TakeRequests().at(1).path, "/v1/farm/the%20song.ogg");
    EXPECT_EQ(download->receivedBytes, pig.size() + song.size());
    EXPECT_EQ(download->fraction(), 1);
    EXPECT_EQ(packages.MissingBytes("Farm"), 0);
    EXPECT_EQ(folder.Read(AssetFile("farm/the song.ogg")), song);
    EXPECT_EQ(Download(packages), DownloadStatus::Succeeded);
    EXPECT_THAT(server.TakeRequests(), SizeIs(0));
}

TEST_F(ContentPackagesTest, ComeFromAFolderAndCanBeCleared) {
    folder.Write("farm/pig.png", pig);
    folder.Write("farm/the song.ogg", song);
    ContentPackages packages({PackageAt(folder.path())});
    EXPECT_EQ(Download(packages), DownloadStatus::Succeeded);
    EXPECT_EQ(ContentPackages({PackageAt("elsewhere")}).MissingBytes("Farm"), 0);

    const Task<bool> clearing = packages.ClearCache("Farm");
    EXPECT_TRUE(world.StepUntil([&] { return !clearing.IsRunning(); }));
    EXPECT_TRUE(clearing.result());
    EXPECT_EQ(packages.MissingBytes("Farm"), pig.size() + song.size());
    EXPECT_FALSE(std::filesystem::exists(AssetFile("farm/pig.png")));
}

TEST_F(ContentPackagesTest, GoOnWhereAnAttemptFailed) {
    std::string served = "another song";
    TestServer server([&](const TestServer::Request& request) {
        return TestServer::Answer(200, request.path == "/farm/pig.png" ? pig : served);
    });
    ContentPackages packages({PackageAt(server.address())});
    EXPECT_EQ(Download(packages), DownloadStatus::Failed);
    EXPECT_THROW(std::rethrow_exception(download->error), std::runtime_error);
    EXPECT_EQ(packages.MissingBytes("Farm"), song.size());

    served = song;
    server.TakeRequests();
    EXPECT_EQ(Download(packages), DownloadStatus::Succeeded);
    EXPECT_THAT(server.TakeRequests(), SizeIs(1));
}

TEST_F(ContentPackagesTest, CanBeCancelledAndAreDownloadedOnceAtATime) {
    TestServer server([](const auto&) { return TestServer::Reply {.bytes = "", .staysOpen = true}; });
    ContentPackages packages({PackageAt(server.address())});
    Lifetime lifetime;
    download = packages.Download("Farm", lifetime);
    EXPECT_EQ(packages.Download("Farm"), download);
    lifetime.End();
    EXPECT_EQ(download->status, DownloadStatus::Failed);
    EXPECT_THROW(std::rethrow_exception(download->error), Cancelled);
}

TEST_F(ContentPackagesTest, AreThereWhenTheirSceneIsLoaded) {
    folder.Write("farm/pig.png", pig);
    folder.Write("farm/the song.ogg", song);
    ContentPackages packages({PackageAt(folder.path())});
    bool isThere = false;
    world.scenes.Register(
        "Farm", [&](SceneObject&) { isThere = std::filesystem::exists(AssetFile("farm/pig.png")); });
    world.scenes.Register("Home", [](SceneObject&) {});

    const Task<Ref<SceneObject>> farm = packages.LoadScene("Farm", LoadMode::Single);
    EXPECT_TRUE(world.StepUntil([&] { return !farm.IsRunning(); }));
    EXPECT_EQ(farm.result()->name, "Farm");
    EXPECT_TRUE(isThere);

    const Task<Ref<SceneObject>> home = packages.LoadScene("Home", LoadMode::Single); // needs no package
    EXPECT_TRUE(world.StepUntil([&] { return !home.IsRunning(); }));
    EXPECT_EQ(home.result()->name, "Home");
}

TEST_F(ContentPackagesTest, StayInTheirFolder) {
    for (const char* name : {"../pig.png", "/tmp/pig.png", "farm/../../pig.png", "farm/", "", "."}) {
        const std::string list = R"({"packages":[{"key":"Farm","files":[{"name":")" + std::string(name)
            + R"(","size":1}]},{"key":"Home"}]})";
        EXPECT_THAT(ReadPackages(list), SizeIs(1)) << name;
        EXPECT_THAT(world.TakeErrors(), ElementsAre(HasSubstr(name)));
    }
    EXPECT_THAT(ReadPackages(R"({"packages":[{"key":"Farm","files":[{"name":"..\u0000/pig","size":1}]}]})"),
        SizeIs(0));
    EXPECT_THAT(world.TakeErrors(), SizeIs(1));
    EXPECT_THAT(
        ReadPackages(R"({"packages":[3,{"key":"Farm","files":[{"name":"pig.png","size":-1}]}]})"), SizeIs(0));
    EXPECT_THAT(world.TakeErrors(), SizeIs(2));
    EXPECT_THAT(ReadPackages("no list"), SizeIs(0));
    EXPECT_THAT(world.TakeErrors(), SizeIs(1));
}
