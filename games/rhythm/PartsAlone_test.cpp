/*
 * Tries single components of the rhythm game in a small world of their own, without its scenes.
 * Each test adds a component to one object, moves the world on in short fixed steps and reads
 * volumes, positions or memory between them. The expected values follow from the time run so far,
 * so the lengths of the runs in a test belong together.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "games/rhythm/analytics/MetricsTracker.h"
#include "games/rhythm/audio/BackgroundMusicController.h"
#include "games/rhythm/ui/AnimationUtils.h"

#include <gtest/gtest.h>

namespace Rhythm {

namespace {

// Counts the samples of all channels, so the clip really lasts the given number of seconds.
std::shared_ptr<AudioClip> Silence(int seconds) {
    return std::make_shared<AudioClip>("silence",
        std::vector<float>(std::size_t(seconds * AudioMixer::channelCount * AudioMixer::sampleRate)));
}

// Parts of the rhythm game with the values that they have by themselves.
class RhythmPartsAlone : public testing::Test {
protected:
    // Steps of 0.05 s, so 0.1 s makes two. Stopping at 0.01 instead of 0 keeps a rounding
    // remainder from adding a step.
    void Run(float seconds) {
        for (float left = seconds; left > 0.01f; left -= 0.05f)
            world.Step(0.05f);
    }

    // Declared before object, since members are built in this order and object is added to the
    // active scene.
    TestWorld world;
    SceneObject& object = ActiveScene().Add("Part");
};

TEST_F(RhythmPartsAlone, MusicFadesOutBeforeItsEndAndBeginsAnew) {
    AudioSource& source = ActiveScene().Add("Source").Add<AudioSource>();
    auto& music = object.Add<BackgroundMusicController>();
    music.audioSource = source;
    // The music begins at second 3 of 10, but stays silent until StartRunning.
    music.SwitchToMusic(Silence(10), 3);
    Run(0.1f);
    EXPECT_FALSE(source.IsPlaying());
    music.StartRunning();
    Run(4.9f);
    EXPECT_FLOAT_EQ(source.volume(), 0.5f);
    Run(1);
    EXPECT_LT(source.volume(), 0.4f);
    Run(1.5f);
    // By now 4.9 + 1 + 1.5 = 7.4 s have run. The clip ended after 7 s and began again at second 3,
    // so it stands near 3.4.
    EXPECT_NEAR(source.time(), 3.4, 0.2);
    EXPECT_GT(source.volume(), 0);

    const Task<void> stop = music.StopRunning(false, 0.3f); // during the fade-in
    Run(0.4f);
    EXPECT_FALSE(stop.IsRunning() || source.IsPlaying());
    EXPECT_EQ(source.volume(), 0);

    music.StartRunning();
    Run(1);
    music.Destroy();
    // The step lets the destruction take effect before the volume is noted. The source sits on
    // another object, so it plays on, but no fade may move its volume any more.
    Run(0.05f);
    const float volume = source.volume();
    Run(1);
    EXPECT_EQ(source.volume(), volume);
    EXPECT_TRUE(source.IsPlaying());
}

// The running tween has already moved the object away from 4 when the swipe begins. The swipe must
// bring it back to 4, where it was before that tween, even when a second swipe cuts off the first.
TEST_F(RhythmPartsAlone, ASwipePutsItsObjectBackWhereOtherTweensFoundIt) {
    object.transform().SetLocalPosition({4, 0, 0});
    Animate(LocalPositionOf(object), {8, 0, 0}, {.seconds = 2});
    Run(1);
    Forget(AnimationUtils::SwipeAnimation(object));
    Run(0.25f);
    EXPECT_EQ(object.transform().localPosition().x, 4);
    Forget(AnimationUtils::SwipeAnimation(object));
    EXPECT_EQ(object.transform().localScale().x, 0);
    Run(0.6f);
    EXPECT_EQ(object.transform().localScale().x, 1);
    EXPECT_EQ(object.transform().localPosition().x, 4);
}

TEST_F(RhythmPartsAlone, MemoryIsKnownFromTheFirstFrameOfAPlay) {
    auto& metrics = object.Add<MetricsTracker>();
    metrics.renderingFPS = object.Add<PerfStats>();
    Run(0.1f);
    EXPECT_EQ(metrics.memory.resident, 0);
    metrics.StartTracking();
    Run(0.05f);
    EXPECT_GT(metrics.memory.resident, 1);
    // Clearing the value shows that the next frame measures it again.
    metrics.memory = {};
    Run(0.05f);
    EXPECT_GT(metrics.memory.resident, 1);
}

} // namespace

} // namespace Rhythm
