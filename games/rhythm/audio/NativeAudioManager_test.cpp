/*
 * Checks music and key sounds with native audio switched on, in a test world whose time moves only
 * by explicit steps. One test follows a song to its detected end along with the play clock; the
 * other follows clicks across the two effect sources. Both also make sure that the scene's own
 * source stays silent.
 */
#include "games/rhythm/audio/NativeAudioManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "games/rhythm/audio/GameTimeController.h"
#include "games/rhythm/audio/KeySoundController.h"
#include "games/rhythm/audio/MusicController.h"
#include "games/rhythm/beatmap/MusicInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Rhythm {

namespace {

class NativeAudio : public testing::Test {
protected:
    static std::shared_ptr<AudioClip> Silence(int seconds) {
        // One zero sample per channel and sample time, so the clip has a true length but no sound.
        return std::make_shared<AudioClip>("silence",
            std::vector<float>(std::size_t(seconds * AudioMixer::channelCount * AudioMixer::sampleRate)));
    }

    // Must come before the members below, which look up the manager and the active scene in the
    // current world.
    TestWorld world;
    NativeAudioManager& native = NativeAudioManager::Current();
    SceneObject& object = ActiveScene().Add("Music");
    AudioSource& ownSource = object.Add<AudioSource>();
};

TEST_F(NativeAudio, PlaysTheMusicUntilShortlyBeforeItsEnd) {
    native.enabled = true;
    auto& music = object.Add<MusicController>();
    auto& clock = object.Add<GameTimeController>();
    music.audioSource = ownSource;
    music.timeController = clock;
    clock.musicController = music;
    // Starting at 2 of 4 seconds leaves 2 to play, or 40 steps of 0.05; the 60 steps below go well
    // past the end.
    clock.musicStartPlayOffsetInSeconds = 2;
    std::vector<double> ends;
    music.AudioEnded.Subscribe(music, [&] { ends.push_back(music.CurrentPlayTime()); });

    const auto song = std::make_shared<LocalMusicInfo>();
    song->localAudioClip = Silence(4);
    music.SetMusicInfo(song);
    music.StartPlayingWhenReady();
    for (int frame = 0; frame < 60; ++frame)
        world.Step(0.05f);
    // The end is noticed in the first frame past 3.8, hence a little later than that. A single
    // element also proves that the event came just once.
    EXPECT_THAT(ends, testing::ElementsAre(testing::DoubleNear(3.83, 0.04)));
    EXPECT_NEAR(clock.currentPlayTime, 3.83, 0.1);
    EXPECT_FALSE(ownSource.IsPlaying());
}

TEST_F(NativeAudio, ClicksOnTwoSourcesInTurn) {
    native.enabled = true;
    auto& clicks = object.Add<KeySoundController>();
    clicks.audioSource = ownSource;
    // Long enough that no click ends before the checks.
    clicks.keySound = Silence(9);
    // Lets OnStart run without moving time.
    world.Step(0);
    const auto playing = [this] {
        std::vector<bool> states;
        for (const Ref<AudioSource>& source : native.GetAllSoundEffectAudioSource())
            states.push_back(source->IsPlaying());
        return states;
    };
    clicks.PlayKeySound();
    // The index starts at 1 and advances before use, so the second source of the list plays first.
    EXPECT_THAT(playing(), testing::ElementsAre(false, true));
    clicks.PlayKeySound();
    EXPECT_THAT(playing(), testing::ElementsAre(true, true));
    EXPECT_FALSE(ownSource.IsPlaying());

    // The third click is the second source's turn again. It is due after 0.5 seconds, so a step of
    // 0.75 leaves it 0.25 into the clip.
    clicks.PlayKeySound(0.5);
    world.Step(0.75f);
    EXPECT_NEAR(native.GetAllSoundEffectAudioSource()[1]->time(), 0.25, 0.001);
}

} // namespace

} // namespace Rhythm
