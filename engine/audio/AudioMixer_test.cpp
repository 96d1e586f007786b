#include "engine/audio/AudioMixer.h"

#include "engine/audio/AudioClock.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/BeatListener.h"
#include "engine/audio/Microphone.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestSoundDriver.h"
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
    const Task<std::shared_ptr<Microphone>> microphone = Microphone::Find();
    ASSERT_TRUE(world.StepUntil([&] { return !microphone.IsRunning(); }));
    ASSERT_TRUE(microphone.result());
    std::atomic<std::size_t> count = 0;
    microphone.result()->Start([&](std::span<const float> samples, double) { count += samples.size(); });
    EXPECT_TRUE(world.StepUntil([&] { return count > 2'000; }));
}

TEST(AudioMixer, PlaysOnADevice) {
    TestWorld world;
    setenv("SDL_AUDIODRIVER", "dummy", 1); // takes sound in real time, like a card
    Mixer().OpenDevice();
    AudioSource& source = ActiveScene().Add("Radio").Add<AudioSource>();
    source.SetClip(ToneClip(440, 60));
    source.Play();
    EXPECT_TRUE(world.StepUntil([&] { return source.time() > 0.01; }));
    source.SetTime(59.95);
    EXPECT_TRUE(world.StepUntil([&] { return !source.IsPlaying(); }));
}

TEST(AudioMixer, GoesOnWithoutItsSoundServerAndComesBackWithIt) {
    TestWorld world;
    TestSoundDriver& driver = TestSoundDriver::Install();
    driver.StopServer();
    Mixer().OpenDevice();
    AudioSource& radio = ActiveScene().Add("Radio").Add<AudioSource>();
    radio.SetClip(ToneClip(440, 60));
    radio.Play();
    for (const bool isHanging : {false, true}) {
        const double time = radio.time();
        driver.isHanging = isHanging;
        world.Step(1);
        world.Step(1);
        EXPECT_NEAR(radio.time(), time + 2, 0.001);

        driver.isHanging = false;
        driver.StartServer();
        world.Step(1);
        const auto next = [&] {
            return driver.Exchange(SoundDirection::ToLoudspeakers, std::vector<float>(960), -1000);
        };
        EXPECT_TRUE(world.StepUntil([&] { return LoudestOf(next()) > 0.4; }));
        EXPECT_NEAR(radio.time(), time + 3, 0.05);
        driver.StopServer();
        EXPECT_TRUE(world.StepUntil([&] { // until the frames bring the sound again
            const double before = radio.time();
            world.Step(0.01f);
            return radio.time() > before;
        }));
    }
}

TEST(AudioMixer, TellsTheTimeOfWhatIsHeard) {
    TestWorld world;
    TestSoundDriver& driver = TestSoundDriver::Install();
    Mixer().OpenDevice();
    AudioSource& radio = ActiveScene().Add("Radio").Add<AudioSource>();
    radio.SetClip(ToneClip(440, 60));
    radio.Play();
    const auto play = [&](double secondsUntilHeard) {
        return LoudestOf(
            driver.Exchange(SoundDirection::ToLoudspeakers, std::vector<float>(96'000), secondsUntilHeard));
    };
    ASSERT_TRUE(world.StepUntil([&] { return play(1000) > 0.4; }));
    EXPECT_LT(radio.time(), -900);
    play(-1000);
    const double time = radio.time();
    play(-1000);
    EXPECT_NEAR(radio.time(), time + 1, 0.001);
}

TEST(Microphone, IsSilentWhileThereIsNoneAndComesBack) {
    TestWorld world;
    TestSoundDriver& driver = TestSoundDriver::Install();
    Microphone microphone;
    float heard = 0;
    microphone.Start([&](std::span<const float> samples, double) { heard = samples.back(); });
    const auto hearsVoice = [&] {
        heard = 0;
        driver.Exchange(SoundDirection::FromMicrophone, {0.5f});
        return heard == 0.5f;
    };
    EXPECT_TRUE(world.StepUntil(hearsVoice));
    driver.isMicrophonePlugged = false; // the device goes on with what the loudspeakers play
    EXPECT_FALSE(hearsVoice());
    driver.isMicrophonePlugged = true;
    EXPECT_TRUE(hearsVoice());

    driver.StopServer();
    world.Step(1);
    EXPECT_FALSE(hearsVoice());
    driver.StartServer();
    world.Step(1);
    EXPECT_TRUE(world.StepUntil(hearsVoice));
}

TEST(Microphone, IsNotFoundWhereOnlyLoudspeakersAre) {
    TestWorld world;
    TestSoundDriver::Install().isMicrophonePlugged = false;
    const auto loudspeakers = SoundDevices::Current().Open(SoundDirection::ToLoudspeakers, {});
    ASSERT_TRUE(world.StepUntil([&] { return loudspeakers->IsOpen(); }));
    const Task<std::shared_ptr<Microphone>> microphone = Microphone::Find();
    ASSERT_TRUE(world.StepUntil([&] { return !microphone.IsRunning(); }));
    EXPECT_FALSE(microphone.result());
}

TEST(SoundDevices, AreFoundLaterWithoutASoundServer) {
    TestWorld world;
    setenv("SDL_AUDIODRIVER", "nothing", true);
    const auto loudspeakers = SoundDevices::Current().Open(SoundDirection::ToLoudspeakers, {});
    ASSERT_TRUE(world.StepUntil([&] { return loudspeakers->HasBeenTried(); }));
    EXPECT_FALSE(loudspeakers->IsOpen());
    setenv("SDL_AUDIODRIVER", "dummy", true);
    EXPECT_TRUE(world.StepUntil([&] {
        world.Step(1);
        return loudspeakers->IsOpen();
    }));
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
