#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioListener.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestSounds.h"
#include "engine/testing/TestWorld.h"

namespace {

struct AudioSourceTest : testing::Test {
    TestWorld world;
    Heard heard;
    AudioSource& source = ActiveScene().Add("Radio").Add<AudioSource>();

    std::vector<float> HearFor(float seconds) {
        heard.Take();
        world.Step(seconds);
        return heard.Take();
    }
};

} // namespace

TEST_F(AudioSourceTest, PlaysAClipUnchangedToItsEnd) {
    const std::vector<float> tone = Tone(440, 0.5);
    source.SetClip(std::make_shared<AudioClip>("tone", tone));
    source.Play();
    EXPECT_EQ(HearFor(0.25f), std::vector<float>(tone.begin(), tone.begin() + 24'000));
    EXPECT_DOUBLE_EQ(source.time(), 0.25);
    EXPECT_TRUE(source.IsPlaying());
    HearFor(0.25f);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(LoudestOf(HearFor(0.1f)), 0);
    EXPECT_EQ(source.time(), 0);
}

TEST_F(AudioSourceTest, LoopsWithoutAGap) {
    const std::vector<float> tone = Tone(250, 0.1); // whole waves
    source.SetClip(std::make_shared<AudioClip>("tone", tone));
    source.SetLooping(true);
    source.Play();
    const std::vector<float> sound = HearFor(0.35f);
    for (std::size_t i = 0; i < sound.size(); ++i)
        ASSERT_EQ(sound[i], tone[i % tone.size()]) << i;
    EXPECT_NEAR(source.time(), 0.05, 1e-6);
    source.SetLooping(false);
    HearFor(0.05f);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, PausesAndGoesToAnyTime) {
    source.SetClip(ToneClip(440, 2));
    source.SetTime(0.5);
    source.Play();
    world.Step(0.5f);
    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    world.Step(1);
    EXPECT_NEAR(source.time(), 1, 0.01);
    EXPECT_EQ(LoudestOf(HearFor(0.1f)), 0);
    source.Play();
    world.Step(0.25f);
    EXPECT_NEAR(source.time(), 1.25, 0.01);
    source.SetTime(0.1);
    world.Step(0.1f);
    EXPECT_NEAR(source.time(), 0.2, 1e-3);
    source.Play(); // anew
    EXPECT_EQ(source.time(), 0);
    source.Stop();
    world.Step(0.1f);
    EXPECT_EQ(LoudestOf(HearFor(0.1f)), 0);
}

TEST_F(AudioSourceTest, PitchMovesSpeedAndFrequencyUnlessShiftedBack) {
    source.SetClip(ToneClip(440, 4));
    source.SetPitch(1.5f);
    source.Play();
    EXPECT_NEAR(FrequencyOf(HearFor(1)), 660, 3);
    EXPECT_NEAR(source.time(), 1.5, 1e-3);
    source.SetPitchShift(1 / 1.5f);
    EXPECT_NEAR(FrequencyOf(HearFor(1)), 440, 6);
    EXPECT_NEAR(source.time(), 3, 0.02);
}

TEST_F(AudioSourceTest, EffectsKeepTheirVolumeAndPitch) {
    source.SetVolume(0.5f);
    source.SetPitch(2);
    source.PlayOnce(ToneClip(300, 1), 0.5f);
    source.SetVolume(1);
    source.SetPitch(1);
    const std::vector<float> sound = HearFor(0.25f);
    EXPECT_NEAR(FrequencyOf(sound), 600, 5);
    EXPECT_NEAR(LoudestOf(sound), 0.125, 0.001);
    EXPECT_TRUE(source.IsPlaying());
    world.Step(0.25f);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, StartsExactlyOnTimeAndJoinsInWhenLate) {
    const std::vector<float> tone = Tone(440, 1);
    source.SetClip(std::make_shared<AudioClip>("tone", tone));
    const double now = Mixer().seconds();
    source.PlayAt(now + 0.1);
    const std::vector<float> sound = HearFor(0.2f);
    EXPECT_EQ(LoudestOf(std::span(sound).first(9'600)), 0);
    EXPECT_EQ(std::vector<float>(sound.begin() + 9'600, sound.end()),
        std::vector<float>(tone.begin(), tone.begin() + 9'600));
    source.PlayAt(now); // 0.2 s ago
    world.Step(0.1f);
    EXPECT_NEAR(source.time(), 0.3, 1e-6);
}

TEST_F(AudioSourceTest, FadesTakeOverFromEachOther) {
    source.SetClip(ToneClip(440, 5));
    source.Play();
    const Task<void> first = source.FadeTo(0, 1);
    world.Step(0.5f);
    EXPECT_NEAR(source.volume(), 0.5, 1e-5);
    const Task<void> second = source.FadeOut(0.5f);
    EXPECT_EQ(first.status(), TaskStatus::Cancelled);
    world.Step(0.25f);
    EXPECT_NEAR(source.volume(), 0.25, 1e-5);
    world.Step(0.25f);
    EXPECT_EQ(second.status(), TaskStatus::Succeeded);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_NEAR(source.volume(), 0.5, 1e-5);
}

TEST_F(AudioSourceTest, FallsSilentWithItsObject) {
    source.playsWhenEnabled = true;
    source.SetClip(ToneClip(440, 5));
    source.Play();
    world.Step(0.1f);
    source.object().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    world.Step(0.1f);
    EXPECT_EQ(LoudestOf(HearFor(0.1f)), 0);
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    source.object().SetActive(true);
    EXPECT_TRUE(source.IsPlaying());
}

TEST_F(AudioSourceTest, SoundsAtAPointComeFromItsSide) {
    ActiveScene().Add("Camera").Add<AudioListener>();
    PlaySoundAt({1.5f, 1, 0}, ToneClip(440, 1));
    const std::vector<float> sound = HearFor(0.1f);
    float left = 0;
    float right = 0;
    for (std::size_t i = 0; i < sound.size(); i += 2) {
        left = std::max(left, sound[i]);
        right = std::max(right, sound[i + 1]);
    }
    EXPECT_NEAR(right, 0.5, 0.01);
    EXPECT_GT(left, 0.1);
    EXPECT_LT(left, 0.3);
}
