/*
 * Runs the promotion pane against a local HTTP server and checks what its two tiles show, play and
 * open. The fixture points both document addresses at that server, which answers from a map of
 * path to body. A test therefore serves its files first, then calls OpenWith, which opens the home
 * screen and steps the world until the pane's content is active. The last test does without the
 * fixture and builds a bare scene with a pane and two tiles.
 */
#include "home/promotion/PromotionPane.h"

#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestVideos.h"
#include "engine/text/Localization.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/video/VideoCache.h"
#include "engine/video/VideoPlayer.h"
#include "home/WebAddresses.h"
#include "home/promotion/PromotionTile.h"
#include "home/testing/HomeSceneTest.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class Promotions : public HomeSceneTest {
protected:
    // The members are built before this body runs, so the server already has its address here.
    Promotions() {
        WebAddresses::Current().promotionAddress = server.address() + "/document";
        WebAddresses::Current().stagingPromotionAddress = server.address() + "/staging";
        std::vector<Template<GameTile>> tiles;
        for (int id = 0; id < 9; ++id)
            tiles.push_back(PlainTile(GameId(id)));
        Register(tiles);
    }

    // Shares its lock with Answer, which reads the same map for the server. Serving a path again
    // replaces its body, which is how one test tries several documents in turn.
    void Serve(const std::string& path, const std::string& body) {
        std::lock_guard lock(mutex);
        files[path] = body;
    }

    // A path that was not served gets a 404. The check with contains also keeps the lookup from
    // adding an empty entry for it.
    TestServer::Reply Answer(const TestServer::Request& request) {
        std::lock_guard lock(mutex);
        return files.contains(request.path) ? TestServer::Answer(200, files[request.path])
                                            : TestServer::Answer(404, "");
    }

    // The left tile has a picture and texts in two languages, the right one a video and English
    // only. Nothing is served at "/missing", so the icon's download fails while the rest must
    // still show.
    Json Document(const std::string& video = "/first.mp4") const {
        const auto text = [](const char* locale, const char* title) {
            return Json {{"locale", locale}, {"title", title}};
        };
        return {{"left",
                    {{"imageUrl", server.address() + "/picture"}, {"iconUrl", server.address() + "/missing"},
                        {"appUrl", "https://example.org/left"},
                        {"localizedPromotionText", {text("zh-Hans", "左"), text("en", "Left")}}}},
            {"right",
                {{"videoUrl", server.address() + video}, {"isVideo", true}, {"appUrl", "file:///etc/passwd"},
                    {"localizedPromotionText", {text("en", "Right")}}}}};
    }

    void OpenWith(const Json& document) {
        Serve("/document", WriteJson(document));
        OpenAs("ada");
        ASSERT_TRUE(world.StepUntil([] { return pane().content->IsActive(); }));
    }

    static PromotionPane& pane() { return *home().promotionPane; }

    // The mutex and the map stand before the server because members are destroyed in reverse
    // order: the server goes first, and its handler cannot reach a map that is gone.
    std::mutex mutex;
    std::map<std::string, std::string> files;
    TestServer server {[this](const TestServer::Request& request) { return Answer(request); }};
};

TEST_F(Promotions, ShowTheirDocumentAndPlayItsVideoWhenTheyComeIntoView) {
    const std::vector<std::uint8_t> picture = Image({2560, 100}).EncodePng();
    Serve("/picture", {picture.begin(), picture.end()});
    TestVideo::Write(world, world.dataFolder.path() / "video.mp4", 1);
    Serve("/first.mp4", ReadFile(world.dataFolder.path() / "video.mp4"));
    OpenWith(Document());
    const PromotionTile& left = *pane().leftPromotionTile;
    const PromotionTile& right = *pane().rightPromotionTile;
    // A copy, since the second document gives the tile another address and the cache is asked for
    // this one at the end.
    const std::string firstVideo = right.config.videoUrl;
    ASSERT_TRUE(world.StepUntil([&] {
        return left.gameImage->picture && VideoCache::Current().StateOf(firstVideo) == CacheState::Cached;
    }));
    // The longest side is limited to 1280, so 2560 by 100 is halved to 1280 by 50.
    EXPECT_EQ(left.gameImage->picture.size(), glm::vec2(1280, 50));
    Texts().locale.Set("zh-Hans");
    EXPECT_EQ(left.gameTitleLabel->text(), "左");
    // The document has no text for zh-Hant, so the English one stands in.
    Texts().locale.Set("zh-Hant");
    EXPECT_EQ(left.gameTitleLabel->text(), "Left");

    Step(3);
    // A cached video is not yet an open one: the player waits until the pane has come into view.
    EXPECT_FALSE(right.mediaPlayer->IsOpen());
    for (const Key key : {Key::Down, Key::Down, Key::Down, Key::Return, Key::Right, Key::Return})
        Press(key);
    // Return was pressed on both tiles, but the right one leads to a file address, which is no web
    // address, so it opens nothing.
    EXPECT_THAT(openedAddresses, ElementsAre("https://example.org/left"));
    Step(2);
    EXPECT_TRUE(world.StepUntil([&] { return right.videoImage->object().IsActive(); }));

    OpenWith(Document("/second.mp4"));
    // The new document names another video, and the one before it leaves the cache.
    EXPECT_EQ(VideoCache::Current().StateOf(firstVideo), CacheState::NotCached);
}

TEST_F(Promotions, ShowNothingOfABadDocument) {
    Json local = Document();
    local["right"]["videoUrl"] = "/etc/passwd";
    Json huge = Document();
    huge["left"]["appUrl"] = std::string(1 << 20, 'x');
    // In turn: JSON cut off after 200 characters, a video address that is a local path, an address
    // of 1048576 characters, an empty body, and a number where a tile's object belongs.
    for (const std::string& bad : {WriteJson(Document()).substr(0, 200), WriteJson(local), WriteJson(huge),
             std::string(), std::string(R"({"left":7})")}) {
        Serve("/document", bad);
        OpenAs("ada");
        // The flag lives in the closure, so it starts as false for each document and outlasts the
        // single steps.
        EXPECT_TRUE(world.StepUntil([&, hasFailed = false]() mutable {
            for (const std::string& line : world.TakeLines())
                hasFailed |= line.starts_with("Failed to config promotion, fallback to default: ");
            return hasFailed;
        }));
        EXPECT_FALSE(pane().content->IsActive());
        EXPECT_FALSE(Settings().Has("promotionPaneLastConfig"));
    }
}

TEST_F(Promotions, GoOverToStagingForAnHourAfterTenQuickTaps) {
    const auto tap = [](int count) {
        while (count-- > 0)
            pane().OnTapDebugButton();
    };
    OpenWith(Document());
    tap(9);
    // The pause starts the count anew. Without that, the first of the next nine taps would be the
    // tenth and hide the pane too early.
    Step(2);
    tap(9);
    EXPECT_TRUE(pane().object().IsActive());
    tap(1);
    EXPECT_FALSE(pane().object().IsActive());

    Json staging = Document();
    // Only the staging document has this mark, so the label tells which of the two documents was
    // loaded.
    staging["left"]["isComingSoon"] = true;
    Serve("/staging", WriteJson(staging));
    OpenWith(Document());
    EXPECT_TRUE(pane().leftPromotionTile->comingSoonLabel->IsActive());

    Settings().SetText("promotionPaneUseStagingConfigUtil", DateTime::LocalNow().Text()); // the hour is over
    OpenWith(Document());
    EXPECT_FALSE(pane().leftPromotionTile->comingSoonLabel->IsActive());
}

TEST(PromotionPane, ShowsItsOwnContentWithoutADocument) {
    TestWorld world;
    std::vector<Ref<PromotionTile>> tiles;
    for (const char* side : {"Left", "Right"}) {
        SceneObject& object = ActiveScene().Add(side);
        // The tiles start inactive, so that it is the pane that must have activated them when the
        // test looks.
        object.SetActive(false);
        tiles.emplace_back(object.Add<PromotionTile>(
            [](PromotionTile& tile) { tile.comingSoonLabel = tile.object().Add("Coming soon"); }));
    }
    ActiveScene().Add("Pane").Add<PromotionPane>([&](PromotionPane& pane) {
        pane.leftPromotionTile = tiles[0];
        pane.rightPromotionTile = tiles[1];
    });
    world.Step(0);
    EXPECT_TRUE(tiles[0]->object().IsActive() && tiles[1]->object().IsActive());
}
