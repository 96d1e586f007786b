/*
 * Checks tiles made by the template in a test world: their texts in two languages, their buttons
 * and progress in each state of a download, and a download that began before the tile. AddGameTile
 * makes a step after building, so the tile has started before anything is expected of it. Further
 * steps let the loader and the tile's waiting task go on.
 */
#include "engine/testing/InterfaceTest.h"
#include "engine/testing/TestServer.h"
#include "engine/text/Localization.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/testing/TestPackages.h"
#include "foundation/tiles/GameTileAddressableUIContainer.h"
#include "foundation/tiles/GameTileTemplate.h"

using Tag = GameTile::MetadataTag;

// In 64 bits, since 2048 of these would already be too many for an int of 32.
constexpr std::int64_t megabyte = 1 << 20;

class GameTileTest : public InterfaceTest {
protected:
    GameTile& AddGameTile(const std::function<void(GameTile&)>& fill) {
        GameTile& tile = GameTileTemplate([](ElementParent) {},
            [fill](GameTile& added) {
                // Game and scene name are set before the test's own function runs, so a test can
                // replace them.
                added.games = {std::make_shared<ActivityBase>()};
                added.gameSceneName = "Farm";
                fill(added);
            }).Instantiate(screen.object());
        // The template hides the strip, and IsShown asks for the state in the whole scene: without
        // this, its buttons would count as hidden.
        tile.ShowMetadata(true);
        world.Step(0.02f);
        return tile;
    }

    static bool IsShown(const Component& element) { return element.object().IsActiveInScene(); }
};

TEST_F(GameTileTest, TellsLevelAndTagsInThePlayersLanguage) {
    const GameTile& tile = AddGameTile([](GameTile& added) {
        added.level = GameTile::Level::Advanced;
        // Tag(9) is unknown and must vanish without a second dot, while a tag given twice is told
        // twice.
        added.metadataTags = {Tag::WideSpace, Tag(9), Tag::MiniGame, Tag::WideSpace};
    });
    EXPECT_EQ(tile.levelText->text(), "ADVANCED");
    EXPECT_EQ(tile.metadataText->text(), "Wide space • Minigame • Wide space");
    ::Texts().locale.Set("zh-Hans");
    // The change arrives through the subscription made in OnStart, without another step of the
    // world.
    EXPECT_EQ(tile.levelText->text(), "高手");
}

TEST_F(GameTileTest, OffersWhatCanBeDoneWithADownloadedGame) {
    const auto beRemote = [](GameTile& added) { added.addressableType = GameTile::AddressableType::Remote; };
    const TestPackages missing({{"Farm", "", 1536 * megabyte}});
    GameTile& tile = AddGameTile(beRemote);
    EXPECT_TRUE(IsShown(*tile.downloadButton));
    EXPECT_FALSE(IsShown(*tile.deleteButton));
    EXPECT_EQ(tile.downloadButton->label->text(), "1,536 MB");

    // No status is given, which counts as running. Both buttons must go, although 1,536 MB are
    // still missing.
    tile.UpdateWithDownloadHandle({.totalBytes = 150 * megabyte, .receivedBytes = megabyte});
    EXPECT_FALSE(IsShown(*tile.downloadButton) || IsShown(*tile.deleteButton));
    const GameTileAddressableUIContainer& progress = *tile.addressableUIContainer;
    EXPECT_TRUE(progress.isDownloading() && IsShown(progress));
    EXPECT_EQ(progress.messageLabelGO->text(), "Downloading (150MB)");
    EXPECT_EQ(progress.currentProgressGO->size().x, progress.progressBarGO->size().y); // no less than a dot

    tile.UpdateWithDownloadHandle({.status = DownloadStatus::Failed});
    EXPECT_EQ(progress.messageLabelGO->text(), "Connection failed. Try again!");
    // After the failure the bytes are still missing, so the download is offered again.
    EXPECT_TRUE(IsShown(*tile.downloadButton));

    // With an empty list of packages nothing is missing any more, so the tile offers to delete
    // instead.
    World::Current().services.Get<ContentPackages>() = ContentPackages(std::vector<Package>());
    tile.UpdateWithDownloadHandle({.status = DownloadStatus::Succeeded});
    EXPECT_FALSE(IsShown(progress));
    EXPECT_TRUE(IsShown(*tile.deleteButton));
    EXPECT_FALSE(IsShown(*AddGameTile([](GameTile&) {}).deleteButton)); // it came with the application
}

// As when the player comes back from another game.
TEST_F(GameTileTest, ShowsADownloadThatBeganBeforeIt) {
    std::atomic<bool> mayAnswer = false;
    // The answer is held back until the flag is set, so the download is still running when the
    // tile is made.
    TestServer server([&](const auto&) {
        mayAnswer.wait(false);
        return TestServer::Answer(200, "a pig");
    });
    const TestPackages packages({{"Farm", "a pig"}}, server.address());
    const Task<void> download = AddressableSceneLoader::shared().DownloadSceneIfNeeded("Farm", [](auto&) {});
    const GameTile& tile =
        AddGameTile([](GameTile& added) { added.addressableType = GameTile::AddressableType::Remote; });
    // The tile's task waits for a frame before its first report, hence one more step after the one
    // in AddGameTile.
    world.Step(0.02f);
    EXPECT_TRUE(tile.addressableUIContainer->isDownloading());
    EXPECT_FALSE(IsShown(*tile.downloadButton));

    // The flag is set before the notice, so a server that begins to wait only later goes straight
    // on.
    mayAnswer = true;
    mayAnswer.notify_all();
    while (download.IsRunning())
        world.Step(0.02f);
    // Gives the tile's task a frame to report the end of the download.
    world.Step(0.02f);
    EXPECT_FALSE(IsShown(*tile.addressableUIContainer));
    EXPECT_TRUE(IsShown(*tile.deleteButton));
}
