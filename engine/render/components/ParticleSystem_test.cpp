#include "engine/render/components/ParticleSystem.h"
#include "engine/testing/TestWorld.h"

TEST(ParticleSystem, EmitsWhileItPlaysAndLetsTheLastOnesFly) {
    TestWorld world;
    world.random.Seed(1);
    auto& sparks = ActiveScene().Add("Sparks").Add<ParticleSystem>([](ParticleSystem& system) {
        system.burst = 5;
        system.rate = 25;
        system.lifetime = {1, 1};
    });
    world.Step(0);
    EXPECT_EQ(sparks.count(), 5);
    for (int frame = 0; frame < 10; ++frame)
        world.Step(0.05f);
    EXPECT_NEAR(sparks.count(), 17, 1); // fractions of a particle aren't lost

    sparks.Stop();
    world.Step(0.4f);
    EXPECT_NEAR(sparks.count(), 17, 1);
    world.Step(0.7f);
    EXPECT_EQ(sparks.count(), 0);

    sparks.duration = 0.2f;
    sparks.Play();
    world.Step(0.3f);
    EXPECT_FALSE(sparks.IsPlaying());
    sparks.Emit(5000);
    EXPECT_EQ(sparks.count(), sparks.maximumCount);

    // A game's chances don't depend on how many sparks fly.
    EXPECT_EQ(world.random.Below(1000), Random(1).Below(1000));
}
