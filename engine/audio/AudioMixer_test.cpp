#include "engine/audio/AudioMixer.h"

#include "engine/audio/AudioClock.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/BeatListener.h"
#include "engine/audio/Microphone.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestSounds.h"
#include "engine/testing/TestWorld.h"

TEST(AudioMixer, AddsSoundsAndTurnsDownWhatIsTooLoud) {
    TestWorld world;
    Heard heard;
    PlaySound(ToneClip(100, 1, 0.25f));
    PlaySound(ToneClip(100, 1, 0.25f));
    world.Step(0.1f);
    EXPECT_NEAR(LoudestOf(heard.Take()), 0.5, 0.001);

    for (int i = 0; i < 8; ++i)
        PlaySound(ToneClip(100, 0.5, 0.5f));
    world.Step(0.1f);
    heard.Take();
    world.Step(0.1f);
    const std::vector<float> loud = heard.Take();
    EXPECT_LE(LoudestOf(loud), 1);
    EXPECT_GT(LoudestOf(loud), 0.9);
    int cutOff = 0; // samples at full strength: a clipped wave has hundreds
    for (const float sample : loud)
        cutOff += std::abs(sample) > 0.999f;
    EXPECT_LT(cutOff, int(loud.size() / 20));

    world.Step(0.5f);
    Mixer().SetVolume(0.5f);
    world.Step(0.1f);
    heard.Take();
    world.Step(0.1f);
    EXPECT_NEAR(LoudestOf(heard.Take()), 0.25, 0.001);
}

TEST(AudioMixer, ShowsTheSpectrum) {
    TestWorld world;
    PlaySound(ToneClip(6'000, 1, 1));
    world.Step(0.5f);
    const std::vector<float> spectrum = Mixer().Spectrum(128);
    ASSERT_EQ(spectrum.size(), 128);
    EXPECT_EQ(std::max_element(spectrum.begin(), spectrum.end()) - spectrum.begin(), 32);
    EXPECT_NEAR(spectrum[32], 1, 0.02);
    EXPECT_LT(spectrum[80], 0.01);
}

TEST(BeatListener, HearsDrumsThroughMusic) {
    TestWorld world;
    BeatListener& listener = ActiveScene().Add("Ears").Add<BeatListener>();
    std::vector<double> beats;
    listener.beat.Subscribe(listener, [&] { beats.push_back(world.time.realSeconds()); });
    PlaySound(ToneClip(1'000, 5, 0.3f));
    for (int i = 0; i < 5 * 60; ++i) {
        if (i % 30 == 0)
            PlaySound(ToneClip(60, 0.1, 0.4f));
        world.Step(1 / 60.0f);
    }
    ASSERT_EQ(beats.size(), 10);
    for (std::size_t i = 0; i < beats.size(); ++i)
        EXPECT_NEAR(beats[i], double(i) * 0.5, 0.05);
}

TEST(Microphone, DeliversSamples) {
    TestWorld world;
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const std::shared_ptr<Microphone> microphone = Microphone::Find();
    ASSERT_TRUE(microphone);
    std::atomic<std::size_t> count = 0;
    ASSERT_TRUE(microphone->Start([&](std::span<const float> samples, double) { count += samples.size(); }));
    EXPECT_TRUE(world.StepUntil([&] { return count > 2'000; }));
}

TEST(AudioMixer, PlaysOnADevice) {
    TestWorld world;
    setenv("SDL_AUDIODRIVER", "dummy", 1); // takes sound in real time, like a card
    ASSERT_TRUE(Mixer().OpenDevice());
    AudioSource& source = ActiveScene().Add("Radio").Add<AudioSource>();
    source.SetClip(ToneClip(440, 60));
    source.Play();
    EXPECT_TRUE(world.StepUntil([&] { return source.time() > 0.01; }));
    source.SetTime(59.95);
    EXPECT_TRUE(world.StepUntil([&] { return !source.IsPlaying(); }));
}

// A card that takes blocks unevenly and whose second is 100 millionths too short.
TEST(AudioClock, RunsSmoothlyBesideAnUnevenSoundCard) {
    AudioClock clock;
    const double blockSeconds = 0.01;
    double last = 0;
    for (int block = 0; block < 60'000; ++block) {
        const double jitter = (block * 7 % 5) * 0.001;
        const double now = 5 + block * blockSeconds * 0.9999 + jitter;
        clock.BlockBegins(block * blockSeconds, now);
        const double time = clock.AtRealTime(now);
        if (block > 500) {
            EXPECT_NEAR(time, block * blockSeconds, 0.006);
            EXPECT_GT(time, last);
        }
        last = time;
    }
}
