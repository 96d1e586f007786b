/*
 * Builds a wheel with eight places and turns it once to a random free one. A collider that enters
 * the trigger calls StartSpinning, a coroutine that first draws the index, then turns the wheel to
 * it, waits for the turn to finish and raises selectedIndex. The places are filled through
 * PopulatePocketInfoAtIndex, and SetNumberOfLockedPocket has to be called before a touch has an
 * effect. Stand, hub and marker belong to the root and stay still, while pockets and bulbs hang on
 * the wheel's own object and turn with it.
 */
#include "games/party/match/RouletteWheelBehaviour.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Look.h"
#include "foundation/Logger.h"
#include "games/party/art/PartyFloor.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/kit/Bodies.h"

#include <fmt/format.h>

namespace Bomblin::Landing {

constexpr float pocketAngle = 360.f / RouletteWheelBehaviour::numberOfPocket;
constexpr float spinSeconds = 4;
constexpr float wholeTurns = 3;
// Keep it even: the colours alternate by index, and with an odd number two equal ones would meet
// where the ring closes.
constexpr int bulbCount = 24;
constexpr float blinkSeconds = 0.1f;
constexpr float radius = RoulettePocket::radius;
constexpr float triggerRadius = 0.38f; // less than the picture, so that a hanging arm does not start it

static Sketch Bulbs() {
    Sketch bulbs;
    for (int i = 0; i < bulbCount; ++i)
        bulbs.Disc(OnCircle(radius + 23, float(i) / bulbCount), 11, i % 2 ? white : Look::sun);
    return bulbs;
}

static void AddStand(SceneObject& object) {
    AddSketch(object,
        Sketch()
            .Add(Bunting(), {0, -560})
            .Polygon({{0, 0}, {-156, 519}, {156, 519}}, Look::magenta, inkEdge)
            .Disc({0, 0}, radius + 44, Look::ink)
            .Disc({0, 0}, radius, Look::line),
        DrawOrder::scenery);
    AddSketch(object,
        Sketch()
            .Disc({0, 0}, 92, Look::sun, {8})
            .Disc({0, 0}, 70, white)
            .Figure("hand-with-fingers-splayed", {0, 0}, 110)
            .Polygon({{-50, -430}, {50, -430}, {0, -328}}, Look::sun, {8}),
        DrawOrder::foreground);
}

static RouletteWheelBehaviour& BuildWheel(SceneObject& object) {
    object.transform().SetLocalPosition({0, 0.96f, 0});
    AddCircle(object, triggerRadius).isTrigger = true;
    AddStand(object);

    RouletteWheelBehaviour& behaviour = object.Add<RouletteWheelBehaviour>();
    behaviour.audioSource = object.Add<AudioSource>();
    behaviour.wheelSpinSfx = Sound("wheel-spin");
    behaviour.wheel = object.Add("Wheel");
    behaviour.bulbs = AddSketch(*behaviour.wheel, Bulbs()).object();
    for (int index = 0; index < RouletteWheelBehaviour::numberOfPocket; ++index) {
        SceneObject& container = behaviour.wheel->Add("PocketContainer");
        container.transform().SetLocalAngle(pocketAngle * float(index));
        behaviour.pockets.push_back(container.Add<RoulettePocketContainer>());
    }
    return behaviour;
}

Template<RouletteWheelBehaviour> RouletteWheelBehaviour::StandardTemplate() {
    return {"Roulette", BuildWheel};
}

void RouletteWheelBehaviour::OnCreated() {
    object().Find<Collider>()->triggerEntered.Subscribe(
        *this, [this](const Ref<Collider>&) { Forget(StartSpinning()); });
}

void RouletteWheelBehaviour::PopulatePocketInfoAtIndex(
    const Template<SceneObject>& pocketTemplate, int index, bool isNew) {
    if (index >= 0 && index < numberOfPocket)
        pockets[index]->SetupPocket(pocketTemplate, isNew);
    else
        Logger::LogError(fmt::format("There is no pocket {} on a wheel of {}", index, numberOfPocket));
}

Task<void> RouletteWheelBehaviour::StartSpinning() {
    // The count is -1 until it is set, and a call before that leaves canSpin_ true, so a later
    // touch still works. canSpin_ is cleared before the first wait, so touches during the turn end
    // here.
    if (lockedPocketCount_ < 0 || !canSpin_)
        co_return;
    canSpin_ = false;
    audioSource->PlayOnce(wheelSpinSfx);
    const int freeCount = numberOfPocket - lockedPocketCount_;
    if (freeCount < 1) {
        Log(LogLevel::Warning, "No pockets are available.");
        co_return;
    }

    // Each bulb takes its neighbour's place, and so its colour.
    if (bulbs)
        CallEvery(blinkSeconds, [this] {
            bulbs->transform().SetLocalAngle(bulbs->transform().localAngle() + 360.f / bulbCount);
        });
    // The locked places are the last ones, so a draw below freeCount leaves them out: with 6
    // locked it can only be 0 or 1.
    const int index = int(Rng().Below(freeCount));
    // Place 1 sits 45 degrees counter-clockwise from the marker. A change of -(1080 + 45) = -1125
    // degrees makes three whole turns and brings it upright under the marker.
    const std::shared_ptr<Tween> turn =
        Animate(LocalAngleOf(*wheel), -(360 * wholeTurns + pocketAngle * float(index)),
            {.seconds = spinSeconds, .easing = spinningEase, .to = TweenTo::Change});
    co_await turn->Finished();
    // Ends the blinking, which would otherwise go on after the wheel has stopped.
    CancelCalls();

    audioSource->PlayOnce(Sound("reward-reveal"));
    // The place may be empty, or its pocket without a figure; the index is raised all the same.
    if (const Ref<RoulettePocket>& pocket = pockets[index]->pocket; pocket && pocket->figure)
        Animate(
            LocalScaleOf(*pocket->figure), glm::vec3(1.3f), {.seconds = 0.25f, .easing = Easing::OutBack});
    selectedIndex.Raise(index);
}

} // namespace Bomblin::Landing
