/*
 * Drives the game's scenes as a player would, with key presses, raised pose detections and waits
 * in simulated time. OpenSong loads a mode's gameplay scene, PassSetup then takes the player
 * through the setup until the music runs, and Press, AwaitScene and IsShown act on and check the
 * scene that is active. A failed assertion in a helper ends that helper only, not the test that
 * called it.
 */
#pragma once

#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/rhythm/Melodrix.h"
#include "games/rhythm/app/SceneNames.h"
#include "games/rhythm/app/SceneTransitionDataPasser.h"
#include "games/rhythm/audio/MusicController.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/scenes/Content.h"
#include "games/rhythm/setup/GameSetupController.h"
#include "games/rhythm/setup/GameSetupStatus.h"
#include "games/rhythm/setup/SlashActionSetupController.h"
#include "games/rhythm/spawning/TargetGenerationCore.h"
#include "games/rhythm/spawning/TargetSpawnerController.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/PoseDetection.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/testing/TestPoses.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Rhythm {

// The game's scenes without the network: the test says what the camera sees.
class TestMelodrix : public TestGameScene {
protected:
    TestMelodrix() : TestGameScene(AddMelodrix) {
        person.frameSeconds = 0.1f;
        // Repeated at each change of scene, as a new scene may bring its own provider. With it
        // disabled, the poses are left to ShowPlayerAt.
        world.scenes.activeSceneChanged.Subscribe(world.lifetime(), [](const Ref<SceneObject>& scene) {
            if (const Ref<CameraFrameProvider> provider = scene->FindInChildren<CameraFrameProvider>())
                provider->SetEnabled(false);
        });
    }

    void Press(Key key, float secondsAfter = 1.3f) {
        person.input.Tap(key);
        person.Wait(secondsAfter);
    }

    static bool IsShown(std::string_view text) {
        const std::vector<Ref<Label>> labels = ActiveScene().FindAllInChildren<Label>();
        return std::any_of(
            labels.begin(), labels.end(), [&](const Ref<Label>& label) { return label->text() == text; });
    }

    void AwaitScene(const std::string& name) {
        ASSERT_TRUE(person.WaitAtMost(3, [&] { return ActiveScene().name == name; })) << ActiveScene().name;
        person.Wait(1.6f);
    }

    // The frame is 256 wide, so an x of 128 is its middle. The pose is stamped with the present
    // time, so each call makes a fresh one.
    void ShowPlayerAt(int x) {
        PoseDetection detection {.frameSize = {256, 144}};
        detection.playerPoseByPlayerIndex = {PlayerPose {StandingPose({x, 50}, 1.5), Now().realSeconds()}};
        Find<CvDetectionManager>()->capturePoseDetection.Raise(detection);
    }

    // Stands in the box, swings both arms if that is asked for, and waits for the music.
    void PassSetup() {
        ASSERT_TRUE(person.WaitUntil([] {
            return Find<GameSetupController>()->GetGameSetupStatus().poseSetupStatus
                == GameSetupStatusValue::Started;
        }));
        // One detection per pass, exactly as many as the threshold asks for, and only after the
        // pose step has started.
        for (int i = 0; i < GameSetupController::goodPoseCountThreshold; ++i)
            ShowPlayerAt(128);
        person.Wait(1);
        // A scene without this controller has no swings to practise and goes straight on to the
        // wait for the music.
        if (const auto practice = Find<SlashActionSetupController>()) {
            practice->leftSlashDownState->TurnOn();
            practice->rightSlashDownState->TurnOn();
            // This is one frame at the frameSeconds set above, so the switches stay on for a frame
            // before they go off.
            person.Wait(0.1f);
            practice->leftSlashDownState->TurnOff();
            practice->rightSlashDownState->TurnOff();
        }
        ASSERT_TRUE(person.WaitAtMost(5, [] { return Find<MusicController>()->IsPlaying(); }));
    }

    // CreateAnyNote copies autoMode into a note when it is made, so this reaches only notes
    // spawned afterwards and has to be called before the first of them.
    static void LetNotesPlayThemselves() {
        for (const Ref<TargetGenerationCore>& spawner : Find<TargetSpawnerController>()->spawners)
            spawner->autoMode = true;
    }

    // As if it had been chosen in the menu.
    void OpenSong(MusicInfoPtr song, GameModeType mode, std::optional<std::string> beatmapId) {
        Load(SceneNames::menu);
        const GameModeInfoPtr modeInfo = Content::Current().Mode(mode);
        // Filled before the gameplay scene loads, so the choice is in place when that scene
        // starts. modeInfo is copied while the others are moved, because its scene name is still
        // needed below.
        SceneTransitionDataPasser::Instance()->musicMenuData.lastGameplayConfig = {
            std::move(song), std::move(beatmapId), modeInfo};
        Load(modeInfo->gameSceneName);
    }
};

} // namespace Rhythm
