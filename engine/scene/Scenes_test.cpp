#include "engine/testing/TestWorld.h"

using Texts = std::vector<std::string>;

static Texts* events;

class Page : public Component {
public:
    std::string title;

    Task<void> Leave() {
        co_await World::Current().scenes.Load("Game", LoadMode::Single);
        events->push_back("unreachable");
    }

protected:
    void OnCreated() override { events->push_back(title + " created"); }
    void OnStart() override { events->push_back(title + " start"); }
    void OnDestroyed() override { events->push_back(title + " destroyed"); }
};

static SceneObject::Fill PageScene(std::string title) {
    return [title](SceneObject& scene) {
        scene.Add(
            "Page", [&](SceneObject& object) { object.Add<Page>([&](Page& page) { page.title = title; }); });
    };
}

static Task<void> StartGame(std::string title) {
    const Ref<SceneObject> scene = co_await World::Current().scenes.Load("Game", LoadMode::Single);
    scene->FindInChildren<Page>()->title = title;
}

TEST(Scenes, SingleLoadReplacesEverythingButWhatIsKept) {
    Texts log;
    TestWorld world;
    events = &log;
    world.scenes.Register("Home", PageScene("home"));
    world.scenes.Register("Game", PageScene("game"));
    Forget(world.scenes.Load("Home", LoadMode::Single));
    world.Step(0);
    Page& music = ActiveScene().Add("Music").Add<Page>([](Page& page) { page.title = "music"; });
    world.scenes.KeepThroughLoads(music.object());
    world.Step(0);
    log.clear();

    const Ref<Page> home = ActiveScene().FindInChildren<Page>();
    Forget(home->Leave());
    Forget(StartGame("chess"));
    EXPECT_TRUE(home);
    world.Step(0);
    EXPECT_FALSE(home);
    EXPECT_EQ(ActiveScene().name, "Game");
    world.Step(0);
    EXPECT_EQ(
        log, (Texts {"home destroyed", "game created", "game destroyed", "game created", "chess start"}));

    // The last scene may go, and new objects still have a place.
    ActiveScene().Destroy();
    world.Step(0);
    EXPECT_EQ(world.scenes.root().FindAllInChildren<Page>().size(), 1u);
    ActiveScene().Add("Object");
}

TEST(Scenes, AdditiveLoadLeavesTheActiveScene) {
    Texts log;
    TestWorld world;
    events = &log;
    world.scenes.Register("Menu", PageScene("menu"));
    SceneObject& first = ActiveScene();
    const Task<Ref<SceneObject>> menu = world.scenes.Load("Menu", LoadMode::Additive);
    Forget(world.scenes.Load("Nowhere", LoadMode::Additive));
    world.Step(0);
    EXPECT_EQ(&ActiveScene(), &first);
    world.scenes.SetActiveScene(*menu.result());
    first.Destroy();
    world.Step(0);
    EXPECT_EQ(ActiveScene().name, "Menu");
    EXPECT_EQ(world.TakeErrors(), Texts {"There is no scene Nowhere"});
}
