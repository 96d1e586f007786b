#include "engine/motion/EffectKinds.h"
#include "engine/motion/EffectSequence.h"
#include "engine/testing/TestWorld.h"

using Texts = std::vector<std::string>;

class EffectSequenceTest : public testing::Test {
protected:
    EffectSequenceTest() {
        effects.completed.Subscribe(effects, [this] { log.push_back("completed"); });
        effects.Add<CallStep>([this](CallStep& step) {
            step.call = [this](const EffectOccasion& occasion) {
                log.push_back("crack at " + std::to_string(int(occasion.position.x * occasion.intensity)));
            };
        });
        effects.Add<PropertyStep<float>>([this](PropertyStep<float>& step) {
            step.label = "Slider";
            step.delay = 0.5f;
            step.seconds = 1;
            step.property = LocalAngleOf(effects.object());
            step.to = 90;
            step.easing = Easing::Linear;
        });
    }

    Texts Step(float seconds) {
        log.clear();
        for (; seconds > 0; seconds -= 0.25f)
            world.Step(0.25f);
        return log;
    }
    float angle() { return effects.transform().localAngle(); }

    Texts log;
    TestWorld world;
    EffectSequence& effects = ActiveScene().Add("Effects").Add<EffectSequence>();
};

TEST_F(EffectSequenceTest, StartsEachStepAtItsTime) {
    EXPECT_FLOAT_EQ(effects.totalSeconds(), 1.5f);
    effects.PlayAt({2, 0, 0}, 3);
    EXPECT_EQ(log, Texts {"crack at 6"});
    EXPECT_EQ(Step(1), Texts());
    EXPECT_NEAR(angle(), 45, 1e-3f);
    EXPECT_TRUE(effects.IsPlaying());
    EXPECT_EQ(Step(0.75f), Texts {"completed"});
    EXPECT_NEAR(angle(), 90, 1e-3f);
    EXPECT_FALSE(effects.IsPlaying());
}

TEST_F(EffectSequenceTest, PlaysBackwardsAndStops) {
    effects.direction = PlayDirection::Backwards;
    effects.Play();
    EXPECT_EQ(Step(0.25f), Texts());
    EXPECT_NEAR(angle(), 67.5f, 1e-3f);
    EXPECT_EQ(Step(1.25f), (Texts {"crack at 0", "completed"}));
    effects.Play();
    Step(0.5f);
    effects.Stop();
    EXPECT_EQ(Step(2), Texts());
    EXPECT_NEAR(angle(), 45, 1e-3f);
}

TEST_F(EffectSequenceTest, ParticlesFlyWhereItHappened) {
    auto& sparks = ActiveScene().Add("Sparks").Add<ParticleSystem>();
    sparks.playsAtStart = false;
    effects.Add<ParticleStep>([&](ParticleStep& step) { step.particles = sparks; });
    effects.PlayAt({1, 2, 0});
    EXPECT_TRUE(sparks.IsPlaying());
    EXPECT_EQ(sparks.transform().position(), glm::vec3(1, 2, 0));
    EXPECT_EQ(Step(1.75f), Texts {"completed"});
    EXPECT_TRUE(sparks.IsPlaying());
    effects.Stop();
    EXPECT_FALSE(sparks.IsPlaying());
}

TEST_F(EffectSequenceTest, StepsAreFoundByLabelAndSwitchedByKind) {
    effects.Find<PropertyStep<float>>("Slider").to = 20;
    effects.SetEnabled<CallStep>(false);
    effects.Play();
    EXPECT_EQ(Step(1.75f), Texts {"completed"});
    EXPECT_NEAR(angle(), 20, 1e-3f);
    EXPECT_THROW(effects.Find<CallStep>("Slider"), std::runtime_error);
}
