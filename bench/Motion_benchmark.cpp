/*
 * Times a world step under two loads: 1000 tweens that run without end, and 240 trigger circles of
 * which 40 are moved before each step. Building the scene stays outside the measured loop; moving
 * the circles is inside it.
 */
#include "engine/core/World.h"
#include "engine/motion/Tween.h"
#include "engine/physics/CircleCollider.h"

#include <benchmark/benchmark.h>

static void FrameOf1000Tweens(benchmark::State& state) {
    World world(ClockSource::Frames);
    for (int i = 0; i < 1'000; ++i)
        Animate(LocalPositionOf(ActiveScene().Add("Moving")), {1, 1, 0},
            {.loops = TweenOptions::endless, .loop = Loop::BackAndForth});
    for (auto _ : state)
        world.Step(0.016f);
}
BENCHMARK(FrameOf1000Tweens)->Unit(benchmark::kMicrosecond);

// Two players' bodies among many targets: 40 circles that are placed anew before each step.
static void PhysicsStepOf40HandsAnd200Targets(benchmark::State& state) {
    World world(ClockSource::Frames);
    const auto add = [](glm::vec3 position) -> CircleCollider& {
        SceneObject& object = ActiveScene().Add("Circle");
        object.transform().SetPosition(position);
        return object.Add<CircleCollider>([](CircleCollider& circle) {
            circle.isTrigger = true;
            circle.SetRadius(0.05f);
        });
    };
    // A grid of 20 by 10 circles, 0.1 apart; with a radius of 0.05, neighbours just touch.
    for (int i = 0; i < 200; ++i)
        add({i % 20 * 0.1f, i / 20 * 0.1f, 0});
    std::vector<CircleCollider*> hands;
    for (int i = 0; i < 40; ++i)
        hands.push_back(&add({i * 0.05f, 0.5f, 0}));
    float time = 0;
    for (auto _ : state) {
        time += 0.02f;
        // The circle's number shifts the phase, so the hands swing out of step between heights 0
        // and 1 and pass over the targets.
        for (std::size_t i = 0; i < hands.size(); ++i)
            hands[i]->transform().SetPosition({float(i) * 0.05f, 0.5f + 0.5f * std::sin(time + float(i)), 0});
        world.Step(0.02f);
    }
}
BENCHMARK(PhysicsStepOf40HandsAnd200Targets)->Unit(benchmark::kMicrosecond);
