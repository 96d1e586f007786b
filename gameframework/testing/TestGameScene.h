#pragma once

#include "foundation/catalogue/SetupInstructionVideoStore.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/testing/MissingVideos.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestPerson.h"

#include <gmock/gmock.h>

// The scenes of one game, with a backend, a drawn player and the real network. Nothing is recorded.
//
//     struct WhackAMoleDemo : TestGameScene {
//         WhackAMoleDemo() : TestGameScene(AddWhackAMole) {}
//     };
//     TEST_F(WhackAMoleDemo, Scores) {
//         Load("WhackAMoleDemo");
//         EXPECT_TRUE(person.WaitAtMost(10, [] { return Find<ScoreController>()->score > 0; }));
//     }
class TestGameScene : public testing::Test {
protected:
    explicit TestGameScene(const std::function<void(GameCatalogue&)>& addGame) {
        GameDataStore::instance().enableSceneRecorder = false;
        // Else the video on how to stand has to be watched.
        for (const auto type : {SetupInstructionType::HalfBody, SetupInstructionType::FullBody})
            SetupInstructionVideoStore {type, true}.SaveToLocal();
        addGame(games);
        games.RegisterScenes(world.scenes);
        world.scenes.Register("HomeUIScene", [](SceneObject&) {});
    }

    ~TestGameScene() override { ExpectNoErrorButMissingVideos(world); }

    template <class T> static Ref<T> Find() { return TestPerson::Find<T>(); }

    void Load(const std::string& sceneName) {
        Forget(world.scenes.Load(sceneName, LoadMode::Single));
        person.Wait(0.5f);
    }

    // For quick tests of the way through the screens: nobody is looked for in the camera's picture, and the
    // test says when the players stand where they should.
    void LeaveOutDetection() {
        Utils::build().isProduction = false;
        GameDataStore::instance().enableCvDetection = false;
        world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>(glm::ivec2(64, 36))});
    }

    void StandRight() {
        ASSERT_TRUE(person.WaitUntil([] { return TestPerson::IsIn(ARGameCore::GameState::Setup); }));
        person.Wait(0.2f);
        person.input.Tap(Key::S); // which is how developers say it
        ASSERT_TRUE(person.WaitAtMost(0.3f, TestPerson::IsPlaying));
    }

    void PlayToTheEnd() {
        Find<ARGameCore>()->state.Set(ARGameCore::GameState::Ending);
        ASSERT_TRUE(person.WaitUntil([] { return TestPerson::IsIn(ARGameCore::GameState::Ended); }));
        person.Wait(0.5f);
    }

    TestWorld world;
    TestBackend backend;
    TestPerson person {world};
    GameCatalogue games;
};
