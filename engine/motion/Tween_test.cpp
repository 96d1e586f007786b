#include "engine/motion/Curve.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/render/Color.h"
#include "engine/testing/TestWorld.h"

using Numbers = std::vector<float>;

class Lamp : public Component {
public:
    float light = 2;
    Color color = black;
    std::string text = "off";
};

class TweenTest : public testing::Test {
protected:
    // The light after each step of a quarter second.
    Numbers Play(int steps) {
        Numbers shown;
        for (int i = 0; i < steps; ++i) {
            world.Step(0.25f);
            shown.push_back(lamp->light);
        }
        return shown;
    }

    std::shared_ptr<Tween> Light(float value, TweenOptions options) {
        options.easing = Easing::Linear;
        return Animate(PropertyOf(*lamp, &Lamp::light), value, std::move(options));
    }

    TestWorld world;
    SceneObject& object = ActiveScene().Add("Lamp");
    Ref<Lamp> lamp = object.Add<Lamp>();
};

TEST_F(TweenTest, StartsFromTheValueThatItFindsAfterTheDelay) {
    const std::weak_ptr<Tween> tween = Light(6, {.seconds = 1, .delay = 0.5f});
    EXPECT_EQ(Play(1), (Numbers {2}));
    lamp->light = 4;
    EXPECT_EQ(Play(6), (Numbers {4, 4.5f, 5, 5.5f, 6, 6}));
    EXPECT_TRUE(tween.expired());
}

TEST_F(TweenTest, MovesToOrFromAValueOrByAChange) {
    Light(2, {.seconds = 0.5f, .to = TweenTo::Change});
    EXPECT_EQ(Play(2), (Numbers {3, 4}));
    Light(0, {.seconds = 0.5f, .delay = 0.25f, .to = TweenTo::From});
    EXPECT_EQ(lamp->light, 0);
    EXPECT_EQ(Play(3), (Numbers {0, 2, 4}));
    Light(-2, {.seconds = 0.5f, .to = TweenTo::FromChange});
    EXPECT_EQ(lamp->light, 2);
    EXPECT_EQ(Play(2), (Numbers {3, 4}));
    Light(9, {.seconds = 0});
    EXPECT_EQ(lamp->light, 9);
    const Color grey {0.5f, 0.5f, 0.5f, 0};
    Animate(PropertyOf(*lamp, &Lamp::color), grey,
        {.seconds = 0.5f, .easing = Easing::Linear, .to = TweenTo::Change});
    Animate(PropertyOf(*lamp, &Lamp::text), "on", {.seconds = 0.5f});
    world.Step(0.25f);
    EXPECT_EQ(lamp->color, (Color {0.25f, 0.25f, 0.25f, 1}));
    EXPECT_EQ(lamp->text, "off");
    world.Step(0.25f);
    EXPECT_EQ(lamp->text, "on");
}

TEST_F(TweenTest, RunsSeveralTimesOrForEver) {
    Light(4, {.seconds = 0.5f, .loops = 3, .loop = Loop::BackAndForth});
    EXPECT_EQ(Play(7), (Numbers {3, 4, 3, 2, 3, 4, 4}));
    const auto endless = Light(8, {.seconds = 0.5f, .loops = TweenOptions::endless});
    EXPECT_EQ(Play(5), (Numbers {6, 4, 6, 4, 6}));
    endless->Complete();
    EXPECT_TRUE(endless->IsPlaying());
    endless->Kill();
    endless->Play();
    EXPECT_EQ(Play(1), (Numbers {6}));
}

TEST_F(TweenTest, CanBePlayedInBothDirectionsAsOftenAsWanted) {
    int arrivals = 0;
    const auto tween =
        Light(4, {.seconds = 1, .delay = 0.25f, .isPlaying = false, .whenDone = [&] { ++arrivals; }});
    EXPECT_EQ(Play(2), (Numbers {2, 2}));
    tween->PlayForwards();
    EXPECT_EQ(Play(3), (Numbers {2, 2.5f, 3}));
    const Task<void> forwards = tween->Finished();
    tween->PlayBackwards();
    const Task<void> backwards = tween->Finished();
    EXPECT_EQ(Play(3), (Numbers {2.5f, 2, 2}));
    EXPECT_EQ(forwards.status(), TaskStatus::Cancelled);
    EXPECT_EQ(backwards.status(), TaskStatus::Succeeded);

    tween->PlayForwards();
    world.Step(0.125f);
    tween->PlayBackwards();
    Play(1); // more than enough
    tween->PlayForwards();
    EXPECT_EQ(Play(1), (Numbers {2.5f}));

    tween->Restart();
    EXPECT_EQ(Play(2), (Numbers {2, 2.5f}));
    tween->TogglePause();
    EXPECT_EQ(Play(1), (Numbers {2.5f}));
    tween->TogglePause();
    EXPECT_EQ(Play(1), (Numbers {3}));
    tween->Complete();
    EXPECT_EQ(lamp->light, 4);
    tween->Rewind();
    EXPECT_EQ(Play(1), (Numbers {2}));
    EXPECT_EQ(arrivals, 1);
}

static Task<void> FadeTwice(Ref<Lamp> lamp, int* count) {
    for (int i = 0; i < 2; ++i) {
        co_await Animate(PropertyOf(*lamp, &Lamp::light), float(i), {.seconds = 0.5f})->Finished();
        ++*count;
    }
}

TEST_F(TweenTest, CanBeAwaitedAndEndsWithItsOwner) {
    int count = 0;
    const Task<void> fades = FadeTwice(lamp, &count);
    Play(2);
    EXPECT_EQ(count, 1);
    lamp->Destroy();
    for (int i = 0; i < 3; ++i)
        world.Step(0.25f);
    EXPECT_EQ(count, 1);
    EXPECT_EQ(fades.status(), TaskStatus::Cancelled);
}

TEST_F(TweenTest, CountsWholeFramesInFull) {
    const std::shared_ptr<Tween> tween = Light(5, {.seconds = 0.3f});
    const auto play = [&] {
        for (int frame = 0; frame < 3; ++frame) {
            EXPECT_TRUE(tween->IsPlaying());
            world.Step(0.1f);
        }
        EXPECT_FALSE(tween->IsPlaying());
    };
    play();
    tween->PlayBackwards();
    play();
    EXPECT_EQ(lamp->light, 2);
}

TEST_F(TweenTest, MayGoOnInAPauseAndAnErrorStopsOnlyItself) {
    world.time.SetScale(0);
    Light(4, {.seconds = 0.5f, .clock = Clock::Unscaled});
    const auto broken = Animate(PropertyOf(
                                    *lamp, [] { return 0; }, [](int) { throw std::runtime_error("broken"); }),
        1, {.clock = Clock::Unscaled});
    EXPECT_EQ(Play(2), (Numbers {3, 4}));
    EXPECT_TRUE(broken->IsKilled());
    EXPECT_EQ(world.TakeErrors(), std::vector<std::string> {"broken"});
}

TEST_F(TweenTest, TweensOfTheSceneAreFoundBeforeTheyPlay) {
    SceneObject& panel = ActiveScene().Add("Panel", [](SceneObject& panel) {
        panel.SetActive(false);
        panel.Add<TweenAnimation>([&](TweenAnimation& animation) {
            animation.playsWhenCreated = false;
            animation.make = [&panel] {
                return Animate(PartOf(LocalPositionOf(panel), 1), 10, {.seconds = 0.5f, .id = "show"});
            };
        });
    });
    const auto show = FindTween(panel, "show");
    ASSERT_TRUE(show);
    EXPECT_FALSE(FindTween(object, "show"));
    panel.SetActive(true);
    Play(1);
    EXPECT_EQ(panel.transform().localPosition().y, 0);
    FindTweens("show").front()->Do(TweenCommand::PlayForwards);
    Play(2);
    EXPECT_EQ(panel.transform().localPosition(), glm::vec3(0, 10, 0));
}

TEST(Easing, EveryOneStartsAndEndsAndInIsOutBackwards) {
    for (int i = 0; i <= int(Easing::InOutBounce); ++i) {
        const auto easing = Easing(i);
        EXPECT_EQ(Ease(easing, 0), 0);
        EXPECT_EQ(Ease(easing, 1), 1);
        EXPECT_NEAR(Ease(easing, 0.001f), 0, 0.05f) << i;
        EXPECT_NEAR(Ease(easing, 0.999f), 1, 0.05f) << i;
        for (int step = 1; step < 200; ++step) // no jumps
            EXPECT_NEAR(Ease(easing, step / 200.f), Ease(easing, (step - 1) / 200.f), 0.1f)
                << i << ' ' << step;
    }
    EXPECT_FLOAT_EQ(Ease(Easing::OutQuadratic, 0.5f), 0.75f);
    EXPECT_FLOAT_EQ(Ease(Easing::InOutCubic, 0.25f), 0.0625f);
    EXPECT_NEAR(Ease(Easing::OutBounce, 6 / 11.f), 0.75f, 1e-5f);
    EXPECT_GT(Ease(Easing::OutBack, 0.7f), 1);
}

TEST(Easing, PunchesSwingLessAndLessAndEndWhereTheyBegan) {
    const auto punch = Punch(0.4f, 10, 0.5f);
    EXPECT_NEAR(punch(0.125f), 1, 1e-5f);
    EXPECT_NEAR(punch(0.375f), -0.5f * 5 / 7, 1e-5f);
    EXPECT_NEAR(punch(1), 0, 1e-5f);
}

TEST(Curve, GoesThroughItsKeysWithTheirSlopes) {
    const Curve steps = Curve::Straight({{0, 1}, {2, 3}, {3, 0}});
    EXPECT_FLOAT_EQ(steps(-1), 1);
    EXPECT_FLOAT_EQ(steps(0.5f), 1.5f);
    EXPECT_FLOAT_EQ(steps(2.5f), 1.5f);
    EXPECT_FLOAT_EQ(steps(9), 0);
    const Curve hill = Curve::Smooth({{0, 0}, {1, 2}, {2, 0}});
    EXPECT_FLOAT_EQ(hill(1), 2);
    EXPECT_FLOAT_EQ(hill(0.5f), hill(1.5f));
    EXPECT_LT(hill(0.1f), 0.1f);
    EXPECT_EQ(Curve()(1), 0);
}
