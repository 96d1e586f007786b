#include "engine/motion/Animator.h"
#include "engine/testing/TestWorld.h"

using Texts = std::vector<std::string>;

// A cat that breathes, jumps when it is triggered, and sleeps when it is tired.
class AnimatorTest : public testing::Test {
protected:
    AnimatorTest() {
        const auto height = [](SceneObject& object) { return PartOf(LocalPositionOf(object), 1); };
        const auto note = [this](std::string text) {
            return [this, text](SceneObject&) { log.push_back(text); };
        };
        cat.Add<Animator>([&](Animator& animator) {
            animator.states = {
                {
                    .clip = {.name = "Breathe",
                        .seconds = 1,
                        .isLooping = true,
                        .events = {{0.5f, note("breath")}}},
                    .transitions = {{.to = "Sleep",
                        .conditions = {{"energy", AnimatorCondition::Test::IsBelow, 1}}}},
                },
                {
                    .clip = {.name = "Jump",
                        .seconds = 1,
                        .tracks = {KeyTrack<float>(
                            height, {{0, 0}, {0.5f, 2, Easing::Linear}, {1, 0, Easing::Linear}})},
                        .events = {{0, note("up")}, {1, note("down")}}},
                    .transitions = {{.to = "Breathe", .waitsForEnd = true}},
                },
                {
                    .clip = {.name = "Sleep", .tracks = {KeyTrack<float>(height, {{0, -1}})}},
                    .onEnter = note("asleep"),
                },
            };
            animator.fromAnyState = {{.to = "Jump", .conditions = {{"jump"}}}};
            animator.SetFloat("energy", 5);
        });
        animator = cat.Find<Animator>();
    }

    Texts Step(int count) {
        log.clear();
        for (int i = 0; i < count; ++i)
            world.Step(0.25f);
        return log;
    }
    float height() { return cat.transform().localPosition().y; }

    Texts log;
    TestWorld world;
    SceneObject& cat = ActiveScene().Add("Cat");
    Ref<Animator> animator;
};

TEST_F(AnimatorTest, CallsAuthoredEventsOnceInEveryRound) {
    EXPECT_EQ(Step(8), (Texts {"breath", "breath"}));
    animator->speed = 8;
    EXPECT_EQ(Step(2), (Texts {"breath", "breath", "breath", "breath"}));
    animator->speed = 0;
    EXPECT_EQ(Step(8), Texts());
}

TEST_F(AnimatorTest, EventsMayPlayAnotherState) {
    animator->states[0].clip.events = {{1, [this](SceneObject&) { animator->Play("Jump", 0.5f); }}};
    animator->speed = 1.3f;
    Step(4);
    EXPECT_FLOAT_EQ(height(), 2);
}

TEST_F(AnimatorTest, GoesOnByItsParameters) {
    Step(1);
    animator->SetTrigger("jump");
    EXPECT_EQ(Step(1), Texts {"up"});
    EXPECT_FLOAT_EQ(height(), 1);
    EXPECT_EQ(animator->currentState(), "Jump");
    EXPECT_EQ(Step(4), Texts {"down"});
    EXPECT_EQ(animator->currentState(), "Breathe");
    EXPECT_FLOAT_EQ(height(), 0);

    animator->SetFloat("energy", 0.5f);
    EXPECT_EQ(Step(1), Texts {"asleep"});
    animator->SetTrigger("jump");
    animator->fromAnyState[0].blendSeconds = 0.5f;
    Step(1);
    EXPECT_FLOAT_EQ(height(), 0); // half of the way from -1 to 1
}

TEST_F(AnimatorTest, PlaysAStateByNameAndBeginsAnewWhenSwitchedOn) {
    animator->Play("Jump", 0.5f);
    EXPECT_FLOAT_EQ(height(), 2);
    EXPECT_EQ(Step(2), Texts {"down"});
    cat.SetActive(false);
    cat.SetActive(true);
    Step(1);
    EXPECT_EQ(animator->currentState(), "Breathe");
    EXPECT_FLOAT_EQ(animator->fraction(), 0.25f);
    EXPECT_EQ(animator->clip("Jump").seconds, 1);
    EXPECT_THROW(animator->Play("Fly"), std::runtime_error);
}
