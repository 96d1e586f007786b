#include "engine/audio/AudioClip.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundFile.h"
#include "engine/audio/StreamReader.h"
#include "engine/core/Threads.h"
#include "engine/core/UnusedAssets.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestFolder.h"
#include "engine/testing/TestSounds.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

extern "C" {
#include <libavutil/samplefmt.h>
}

TEST(AudioClip, FilesAreReadOnce) {
    TestWorld world;
    const std::vector<float> tone = Tone(440, 0.5);
    const TestFolder folder;
    const std::filesystem::path file = folder / "once.wav";
    WriteWaveFile(file, tone);
    const std::shared_ptr<AudioClip> clip = AudioClip::Load(file);
    EXPECT_EQ(AudioClip::Load(file), clip);
    EXPECT_EQ(clip->name(), "once");
    EXPECT_DOUBLE_EQ(clip->length(), 0.5);

    Heard heard;
    PlaySound(clip);
    world.Step(0.5f);
    EXPECT_EQ(heard.samples, tone);
}

TEST(AudioClip, BrokenFilesAreSilentAndNamed) {
    TestWorld world;
    const TestFolder folder;
    const std::filesystem::path broken = folder.Write("broken.ogg", "OggS, or so it says");
    AudioSource& source = ActiveScene().Add("Radio").Add<AudioSource>();
    for (const std::filesystem::path& file : {broken, std::filesystem::path("no-such-sound.ogg")}) {
        source.SetClip(AudioClip::Load(file));
        source.SetLooping(true);
        source.Play();
        world.Step(0.1f);
        EXPECT_FALSE(source.IsPlaying());
        EXPECT_EQ(source.clip()->length(), 0);
        const std::vector<std::string> errors = world.TakeErrors();
        ASSERT_EQ(errors.size(), 1);
        EXPECT_THAT(errors[0], testing::HasSubstr(file.filename().string()));
        const auto checked = AudioClip::LoadAndCheck(file);
        ASSERT_TRUE(world.StepUntil([&] { return !checked.IsRunning(); }));
        EXPECT_THROW(checked.result(), std::exception);
    }
}

TEST(AudioClip, TheApplicationHasItsOwnSounds) {
    TestWorld world;
    EXPECT_GT(Sound("coin")->length(), 0.5);
    EXPECT_GT(Sound("home")->length(), 60);
}

TEST(AudioClip, GoesWhenNobodyHoldsItAnyMore) {
    TestWorld world;
    std::shared_ptr<AudioClip> held = Sound("coin");
    const std::weak_ptr<AudioClip> clip = held;
    WaitForWorkers();
    world.services.Get<UnusedAssets>().Free();
    EXPECT_EQ(Sound("coin"), held);
    held.reset();
    world.services.Get<UnusedAssets>().Free();
    EXPECT_TRUE(clip.expired());
}

TEST(StreamReader, GoesRoundAndRoundFromAnyPlace) {
    const std::vector<float> tone = Tone(333, 0.7);
    const std::size_t length = tone.size() / 2;
    const std::size_t first = 12'345;
    const TestFolder folder;
    WriteWaveFile(folder / "stream.wav", tone);
    StreamReader reader(folder / "stream.wav", first);

    std::size_t position = first;
    std::vector<float> samples(2'000);
    for (int rounds = 0; rounds < 3;) {
        const SampleReader::Part part = reader.Read(samples.data(), 1'000, Blocking::Yes);
        for (std::size_t i = 0; i < part.count * 2; ++i)
            ASSERT_EQ(samples[i], tone[position * 2 + i]);
        position += part.count;
        if (part.endsLoop) {
            EXPECT_EQ(position, length);
            position = 0;
            ++rounds;
        }
    }
}

static Libav<AVFrame> SilentFrame(AVSampleFormat format, int channelCount) {
    Libav<AVFrame> frame(av_frame_alloc());
    frame->format = format;
    frame->sample_rate = AudioMixer::sampleRate;
    frame->nb_samples = 1000;
    av_channel_layout_default(&frame->ch_layout, channelCount);
    av_frame_get_buffer(frame.get(), 0);
    av_samples_set_silence(frame->extended_data, 0, frame->nb_samples, channelCount, format);
    return frame;
}

TEST(StereoConverter, FollowsAFileThatChangesInTheMiddle) {
    StereoConverter converter;
    std::vector<float> samples;
    converter.Convert(SilentFrame(AV_SAMPLE_FMT_FLTP, 2).get(), samples);
    converter.Convert(SilentFrame(AV_SAMPLE_FMT_FLTP, 1).get(), samples);
    converter.Convert(SilentFrame(AV_SAMPLE_FMT_S16, 2).get(), samples);
    converter.Convert(nullptr, samples);
    EXPECT_EQ(samples, std::vector<float>(3 * 1000 * 2));
}
