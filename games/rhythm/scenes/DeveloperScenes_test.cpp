/*
 * Uses the developers' scenes and the menu as a person would, with taps, keys, a long press and
 * dropped files, and checks what is shown and reported. Where a gesture would not do, a test
 * raises a controller's event or sets its fields itself. The previewer test leans on a helper in
 * the shared fixture, which writes a beatmap, drops it and waits until it is loaded. A scene has
 * to be loaded before its controllers are looked up, since they are found in the running scene.
 */
#include "games/rhythm/scenes/DeveloperScenes.h"

#include "engine/input/DroppedFiles.h"
#include "engine/input/Keys.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestFolder.h"
#include "engine/testing/TestSounds.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Look.h"
#include "foundation/configuration/Utils.h"
#include "foundation/testing/TestReports.h"
#include "gameframework/testing/TestPerson.h"
#include "games/rhythm/app/SceneNames.h"
#include "games/rhythm/audio/MusicController.h"
#include "games/rhythm/beat/AudioBeatBasedSetColorChanger.h"
#include "games/rhythm/beat/AudioBeatDetector.h"
#include "games/rhythm/dev/PageHarnesses.h"
#include "games/rhythm/dev/PreviewerDriver.h"
#include "games/rhythm/dev/SoundCalibrationController.h"
#include "games/rhythm/testing/TestMelodrix.h"

#include <filesystem>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <string>
#include <vector>

namespace Rhythm {

namespace {

class MelodrixTools : public TestMelodrix {
protected:
    // The rest goes straight after the metadata, so it has to begin with a section header of its
    // own. The fixture does not create the maps folder; the test does so before the first drop.
    void Drop(const std::string& music, const std::string& rest = "") {
        // Counting up gives each drop a new file, maps/1.osu and then maps/2.osu, so no earlier
        // map is overwritten.
        const std::filesystem::path file = folder.Write(fmt::format("maps/{}.osu", ++fileCount_),
            "[General]\nAudioFilename: " + music + "\n[Metadata]\nTitle:Mine\n" + rest);
        DroppedFiles::Current().dropped.Raise({file}, {});
        // Without this pause the check below could pass before the loading animation has even come
        // up.
        person.Wait(0.6f);
        ASSERT_TRUE(person.WaitUntil([] { return !Find<PreviewerDriver>()->loadingAnimation->IsActive(); }));
    }

    TestFolder folder;

private:
    int fileCount_ = 0;
};

TEST_F(MelodrixTools, PreviewerPlaysAFileFromAChosenTimeAndComesBack) {
    std::filesystem::create_directory(folder / "maps");
    WriteWaveFile(folder / "maps/tone.wav", Tone(440, 9));
    WriteWaveFile(folder / "secret.wav", Tone(440, 1));
    Load(SceneNames::previewer);
    Press(Key::Escape, 0.3f); // the file dialog

    // Two of these name a sound that exists but lies outside the map's folder, one by a relative
    // and one by an absolute path; the third does not exist. None may lead to a playable map.
    for (const std::string& music :
        {std::string("../secret.wav"), (folder / "secret.wav").string(), std::string("none.wav")}) {
        Drop(music);
        EXPECT_FALSE(TestPerson::FindButton("Slash")) << music;
    }
    Drop("tone.wav", "[Colours]");
    EXPECT_EQ(world.TakeErrors().size(), 1u);

    // The note comes at 8000 ms, within the 9 s tone and after the 5 s from which the game will
    // start.
    Drop("tone.wav", "[Difficulty]\nCircleSize:18\n[HitObjects]\n42,0,8000,1,0");
    // The second text is badly formed and has to be refused. Play from 5 s, and the label at the
    // end, show that the first one stayed in force.
    for (const char* text : {"00:05", "0:7"}) {
        Find<PreviewerDriver>()->skipTimeLabel->editingEnded.Raise(text);
        person.Wait(0.8f);
    }
    person.Tap("Slash");
    ASSERT_NO_FATAL_FAILURE(AwaitScene(SceneNames::slashGame));
    ASSERT_NO_FATAL_FAILURE(PassSetup());
    EXPECT_NEAR(Find<MusicController>()->CurrentPlayTime(), 5, 0.3);
    person.Tap("Songs");
    ASSERT_NO_FATAL_FAILURE(AwaitScene(SceneNames::previewer));
    // The song was left at about 5 s, before the note at 8 s, and that unplayed note is expected
    // to count as a miss.
    EXPECT_EQ(Reported("melodrix_end_game_play").at(0)["miss"], 1);
    EXPECT_EQ(Find<PreviewerDriver>()->skipTimeLabel->text(), "00:05");
}

TEST_F(MelodrixTools, ALongPressOpensTheDeveloperMenu) {
    Utils::build().isProduction = false;
    Load(SceneNames::menu);
    person.Wait(0.5f);
    person.input.MovePointer(TestPerson::FindButton("Start")->rectangle().screenCenter());
    person.input.Press();
    person.Wait(3.2f);
    person.input.Release();
    ASSERT_NO_FATAL_FAILURE(AwaitScene(SceneNames::devMenu));

    for (const char* button : {"Data", "Save dump", "Print all"})
        person.Tap(button);
    EXPECT_TRUE(IsShown(
        "Saved dump.\nAll Player Data:\nmusic id:dump\nitem[0] d:Hard m:Slash score:12345\n== End ==\n"));
    for (const char* button : {"Music", "Songs only", "Close"})
        person.Tap(button);
    ASSERT_NO_FATAL_FAILURE(AwaitScene(SceneNames::menu));
    // Start and Catch both have position 0 in their pages' key lists, so two presses lead to the
    // songs of Catch.
    Press(Key::Return);
    Press(Key::Return);
    EXPECT_TRUE(IsShown("CATCH") && IsShown("Paper Boats"));
    // The menu has been opened twice by now, yet the launch may be reported just once.
    EXPECT_EQ(Reported("melodrix_launch_game").size(), 1u);
}

TEST_F(MelodrixTools, CalibrationMeasuresFromTheNearestClick) {
    Load("SoundCalibration");
    const Ref<SoundCalibrationController> calibration = Find<SoundCalibrationController>();
    calibration->StartCalibration(SoundCalibrationController::CalibrationMode::Scheduled);
    world.Step(0);
    for (const float seconds : {0.9f, 0.4f}) {
        world.Step(seconds);
        calibration->OnSoundHeard();
    }
    world.Step(0);
    float offset = 0, average = 0;
    // The literal text has to match too: with another count than 2, scanning stops before the
    // first number and returns 0.
    ASSERT_EQ(
        std::sscanf(calibration->displayText->text().c_str(), "cnt:2 offset:%f avg:%f", &offset, &average),
        2);
    EXPECT_NEAR(offset, 0, 0.03); // the second click was asked for in that very frame
    // With the second offset at 0, a mean of -0.05 puts the first at about -0.1, since (-0.1 + 0)
    // / 2 = -0.05.
    EXPECT_NEAR(average, -0.05, 0.03);
}

TEST_F(MelodrixTools, FourLightsTakeAColourOnEachBeatAndEaseBack) {
    Load("MelodrixOddsAndEnds");
    const std::vector<Ref<AudioBeatBasedSetColorChanger>> lights =
        ActiveScene().FindAllInChildren<AudioBeatBasedSetColorChanger>();
    ASSERT_EQ(lights.size(), 4u);
    // Reads the colours anew on each call, one from each kind of light, so it serves both for the
    // beat and for the time after it.
    const auto shown = [&] {
        return std::vector {Find<AudioBeatBasedImageSetColorChanger>()->images[0]->color,
            Find<AudioBeatBasedMpImageSetColorChanger>()->mpImages[0]->color,
            Find<AudioBeatBasedLineRendererSetColorChanger>()->lineRenderers[0]->startColor,
            Find<AudioBeatBasedColorChanger>()->object().Find<Graphic>()->color};
    };
    // With a single colour to choose from, the outcome of the beat is certain.
    for (const Ref<AudioBeatBasedSetColorChanger>& light : lights)
        light->beatColors = {Look::lime};
    Find<AudioBeatDetector>()->OnBeat.Raise();
    world.Step(0.06f);
    world.Step(0.06f);
    EXPECT_THAT(shown(), testing::Each(Look::lime));
    person.Wait(3);
    EXPECT_THAT(shown(), testing::Each(testing::Field(&Color::red, testing::Gt(0.99f))));
}

TEST_F(MelodrixTools, EverySceneOfTheIndexOpensAndLeadsBack) {
    Load(SceneNames::sceneIndex);
    std::vector<std::string> names;
    // The names are copied out first, because the loop below leaves the scene that holds the
    // buttons.
    for (const Ref<SceneLoadingButton>& button : ActiveScene().FindAllInChildren<SceneLoadingButton>())
        names.push_back(button->sceneName);
    EXPECT_EQ(names.size(), 9u);
    for (const std::string& name : names) {
        Load(name);
        person.Wait(1);
        EXPECT_EQ(ActiveScene().name, name);
        if (name == SceneNames::previewer)
            Press(Key::Escape); // the file dialog
        EXPECT_TRUE(name == SceneNames::menu || TestPerson::FindButton("Back")) << name;
    }
}

} // namespace

} // namespace Rhythm
