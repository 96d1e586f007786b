/*
 * Drives AdaptiveQualitySettings with frames of a chosen length and checks the level it picks, the
 * numbers it stores and the light count in RenderQuality. Stored preferences have to be set before
 * StartScene if the settings are to load them. After that Frames moves time on, one sample a
 * frame.
 */
#include "foundation/performance/AdaptiveQualitySettings.h"

#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "foundation/performance/FPSCounter.h"
#include "foundation/settings/PlayerPrefsStore.h"

namespace {

class QualityTest : public testing::Test {
protected:
    // Level i has 3 - i lights, so the light count tells which level is drawn. The closing step of
    // zero seconds adds no sample, since FPSCounter drops frames of no length.
    AdaptiveQualitySettings& StartScene(int levels = 3) {
        SceneObject& scene = ActiveScene().Add("Game");
        scene.Add<FPSCounter>([](FPSCounter& counter) {
            counter.timeToSkip = 0;
            counter.updateInterval = 0; // every frame is a sample
        });
        AdaptiveQualitySettings& settings =
            scene.Add<AdaptiveQualitySettings>([&](AdaptiveQualitySettings& s) {
                for (int i = 0; i < levels; ++i)
                    s.configs.push_back({.pixelLightCount = 3 - i});
            });
        world.Step(0);
        return settings;
    }

    void SetSpeed(double fps) {
        PlayerPrefsStore::SetPoseDetectionTestResultToSelect(PoseDetectionTestResult {"model", fps, {}});
    }

    void Frames(int count, float fps) {
        for (int i = 0; i < count; ++i)
            world.Step(1 / fps);
    }

    TestWorld world;
};

} // namespace

TEST_F(QualityTest, FollowsTheFrameRateAndRemembers) {
    PlayerPrefsStore::SetAdaptiveQualitySettings({{GameId::CrossTraining, {0, 6, 6}}});
    AdaptiveQualitySettings& settings = StartScene();
    EXPECT_EQ(settings.state(), (AdaptiveQualityState {0, 4, 4}));
    Frames(3, 20);
    Frames(5, 35); // neither slow nor fast
    EXPECT_EQ(settings.state().index, 0);
    // The fourth slow sample; the five middling ones did not undo the three before them.
    Frames(1, 20);
    EXPECT_EQ(settings.state(), (AdaptiveQualityState {1, 2, 8}));
    EXPECT_EQ(RenderQuality::Current().pixelLightCount, 2);
    // One is enough although the number is 2, because the slow samples from before the change
    // still count.
    Frames(1, 20);
    EXPECT_EQ(settings.state(), (AdaptiveQualityState {2, 1, 16}));
    Frames(15, 60);
    EXPECT_EQ(settings.state().index, 2);
    Frames(1, 60);
    EXPECT_EQ(settings.state(), (AdaptiveQualityState {1, 2, 8}));
    EXPECT_EQ(PlayerPrefsStore::adaptiveQualitySettings().at(GameId::CrossTraining), settings.state());

    settings.object().Destroy();
    world.Step(0);
    EXPECT_EQ(RenderQuality::Current().pixelLightCount, RenderQuality().pixelLightCount);
}

TEST_F(QualityTest, ASlowDeviceNeverGetsTheFinest) {
    // 10 fps lies between minFPS 5 and preferredFPS 30, which is Warn and keeps index 0 out of
    // reach.
    SetSpeed(10);
    AdaptiveQualitySettings& slow = StartScene();
    Frames(20, 60);
    EXPECT_EQ(slow.state().index, 1);
    SetSpeed(2); // the check has ended meanwhile
    // 2 fps is Block, so even a fast sample moves it to the last level.
    Frames(1, 60);
    EXPECT_EQ(slow.state().index, 2);
    Frames(20, 60);
    EXPECT_EQ(slow.state().index, 2);
}

TEST_F(QualityTest, StoredNumbersMayBeAnything) {
    // Index 7 is past the end of two levels, and the last number would overflow a 32-bit int when
    // doubled.
    PlayerPrefsStore::SetAdaptiveQualitySettings({{GameId::CrossTraining, {7, -5, 2'000'000'000}}});
    AdaptiveQualitySettings& settings = StartScene(2);
    EXPECT_EQ(settings.state(), (AdaptiveQualityState {1, 1, 1'000'000}));
}
