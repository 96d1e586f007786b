/*
 * Steps a test world in frames of 0.02 seconds, to count the beats of the timer and to watch an
 * object's scale follow a beat.
 */
#include "games/rhythm/beat/AudioBeatDetector.h"

#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "games/rhythm/beat/AudioBeatBasedScaleChanger.h"
#include "games/rhythm/beatmap/MusicInfo.h"

#include <gtest/gtest.h>

namespace Rhythm {

namespace {

class Beats : public testing::Test {
protected:
    Beats() {
        detector.OnBeat.Subscribe(detector, [this] { ++count; });
    }

    void SetTempo(int bpm) {
        const auto song = std::make_shared<MusicInfo>();
        song->musicBpm = bpm;
        detector.SetMusicInfo(song);
    }

    void Play(float seconds) {
        // Rounded, as a product just below a whole number would otherwise lose a frame.
        for (int i = 0; i < int(std::lround(seconds * 50)); ++i)
            world.Step(0.02f);
    }

    // Declared before the detector, which is added to the active scene.
    TestWorld world;
    AudioBeatDetector& detector = ActiveScene().Add("Beats").Add<AudioBeatDetector>();
    int count = 0;
};

TEST_F(Beats, ComeAtTheSongsTempoOnlyFromTheTimer) {
    SetTempo(120);
    Play(1);
    EXPECT_EQ(count, 0);
    detector.SetBeatProviderType(AudioBeatDetector::BeatProviderType::MusicInfo);
    // One beat at once, then one each half second: five, with slack before the sixth.
    Play(2.3f);
    EXPECT_EQ(count, 5);
    SetTempo(0);
    Play(2);
    EXPECT_EQ(count, 5);
    EXPECT_EQ(world.TakeLines().back(), "No bpm for this song");
}

TEST_F(Beats, SwellAnObjectWhichThenEasesBack) {
    SceneObject& object = ActiveScene().Add("Bar");
    object.Add<AudioBeatBasedScaleChanger>([&](AudioBeatBasedScaleChanger& changer) {
        changer.audioBeatDetector = detector;
        changer.beatScale = glm::vec3(2);
        changer.timeToBeat = 0.1f;
        changer.restSmoothTime = 5;
    });
    detector.OnBeat.Raise();
    Play(0.12f);
    // Each frame of rest takes 5 * 0.02 = a tenth of the way back. One such step gives 1.9, two
    // would give 1.81.
    EXPECT_GT(object.transform().localScale().x, 1.85f);
    Play(1);
    EXPECT_NEAR(object.transform().localScale().x, 1, 0.02);
}

} // namespace

} // namespace Rhythm
