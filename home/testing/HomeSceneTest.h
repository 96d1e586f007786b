/*
 * Runs the home scene in a test world and offers the steps a user would take: opening it, logging
 * in, pressing keys and tapping elements of the front view. A test calls Register first, then
 * UseBackend or LogInAs if it needs them, and then Open. Most input helpers step the world
 * afterwards, so that the views have reacted before the test goes on.
 */
#pragma once

#include "engine/device/Desktop.h"
#include "engine/storage/ProtectedStore.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "home/HomeScenes.h"
#include "home/HomeUISceneManager.h"
#include "home/HomeView.h"

#include <gmock/gmock.h>

// The home scene, and somebody who uses it. No backend answers, unless the test names one.
class HomeSceneTest : public testing::Test {
public:
    // Its scene has the name of its game.
    static Template<GameTile> PlainTile(GameId id) {
        return GameTileTemplate([](ElementParent) {},
            [id](GameTile& tile) {
                tile.games = {std::make_shared<ActivityBase>()};
                tile.games[0]->id = id;
                // Register reads this name from the tile's prototype to register the scene of the
                // game.
                tile.gameSceneName = GameIdMethods::Name(id);
            });
    }

protected:
    HomeSceneTest() {
        GlobalConfig::instance().parseGraphQLEndpoint = "http://127.0.0.1:9/graphql";
        // Addresses are noted instead of opened, so that a test can check them.
        world.services.Get<Desktop>().browser = [this](const std::string& address) {
            openedAddresses.push_back(address);
        };
    }

    // Errors left at the end fail the test, except failed connections, which are normal without a
    // backend, and those that name the onboarding video.
    ~HomeSceneTest() override {
        for (const std::string& error : world.TakeErrors())
            EXPECT_THAT(error, testing::ContainsRegex("connect to server|onboarding.mp4"));
    }

    void Register(std::vector<Template<GameTile>> tiles = {PlainTile(GameId::Reaction)},
        GameList gamesWithoutTile = {}) {
        // Each game gets an empty scene under its tile's name, so that it can be opened without
        // the real game.
        for (Template<GameTile>& tile : tiles)
            world.scenes.Register(tile.prototype().gameSceneName, [](SceneObject&) {});
        RegisterHomeScenes(world.scenes, tiles, gamesWithoutTile);
    }

    void UseBackend(const std::string& address) {
        GlobalConfig::instance().parseGraphQLEndpoint = address + "/graphql";
        GlobalConfig::instance().parseEndpoint = address + "/parse";
    }

    // However long other processes take
    template <class T> T Wait(const Task<T>& task) {
        // StepUntil may return before the task is done, so the loop asks again; a task that never
        // ends keeps the test here.
        while (task.IsRunning())
            world.StepUntil([&] { return !task.IsRunning(); });
        return task.result();
    }

    void Step(float seconds) {
        constexpr float frameSeconds = 1.0f / 30;
        // The comparison includes the end, so even Step(0) runs one frame.
        for (float passed = 0; passed <= seconds; passed += frameSeconds)
            world.Step(frameSeconds);
    }

    void Open() {
        // Nobody awaits the loading; the steps that follow let it run.
        Forget(world.scenes.Load("HomeUIScene", LoadMode::Single));
        Step(0.1f);
    }

    static void LogInAs(const std::string& userId) {
        Protected().Set("ParseCurrentUser", R"({"sessionToken":"secret","userId":")" + userId + R"("})");
    }

    void OpenAs(const std::string& userId) {
        // The user is stored before the scene loads, so that it opens with somebody logged in.
        LogInAs(userId);
        Open();
    }

    void Press(Key key) {
        input.Tap(key);
        Step(0.3f);
    }

    void Press(const Button& button) {
        input.Tap(button.object());
        Step(0.3f);
    }

    // The element of that name in the front view
    static Ref<SceneObject> Find(std::string_view name) {
        return manager().topView()->object().FindNamed(name);
    }
    void Tap(std::string_view name) {
        // The element must exist in the front view, as the result of Find is used unchecked.
        input.Tap(*Find(name));
        Step(0.3f);
    }

    template <class T> static Ref<T> Front() {
        T* view = dynamic_cast<T*>(&*manager().topView());
        // If another kind of view is in front, the Ref is empty, so a test can ask which one is
        // open.
        return view ? Ref<T>(*view) : Ref<T>();
    }

    static HomeUISceneManager& manager() {
        // Looked up anew on each call, so it stays right after the scene has been loaded again.
        return *World::Current().scenes.root().FindInChildren<HomeUISceneManager>();
    }
    static HomeView& home() { return *manager().homeView; }

    // Declared before the world, and so destroyed after it, because the world's browser callback
    // writes to it.
    std::vector<std::string> openedAddresses;
    TestWorld world;
    TestInput input;
};
