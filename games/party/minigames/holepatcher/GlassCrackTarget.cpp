/*
 * Builds a crack and runs its patching. The trigger counts the owner's hands on it, and while
 * there is one, OnFrame takes the frame's time off what is left. The bandages, the ring and both
 * water streams follow from that remaining time. At zero the crack raises its event once and
 * leaves its own removal to whoever listens.
 */
#include "games/party/minigames/holepatcher/GlassCrackTarget.h"

#include "engine/core/Time.h"
#include "engine/motion/Easing.h"
#include "foundation/Logger.h"
#include "games/party/art/Effects.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"

#include <algorithm>

namespace Bomblin::DerivoduVevuv {

constexpr float crackWidth = 3;
constexpr float waterfallRate = 20; // particles a second, of an open crack
constexpr float waterDropsRate = 55;

static ParticleSystem& AddStream(SceneObject& object, const SprayOptions& options) {
    ParticleSystem& stream = AddSpray(object, options);
    stream.order = DrawOrder::things + 1;
    stream.burst = 0;
    stream.playsAtStart = true;
    return stream;
}

static GlassCrackTarget& BuildCrack(SceneObject& object) {
    // The trigger sits on the object itself and the picture on a child, so that scaling the
    // picture leaves the reach of the hands alone.
    AddCircle(object, 1).isTrigger = true;
    GlassCrackTarget& crack = object.Add<GlassCrackTarget>();

    constexpr float shownWidth = 210; // pixels at the usual scale
    SceneObject& picture = object.Add("Look");
    // Makes the 210 pixels of the figure three units wide.
    picture.transform().SetLocalScale(glm::vec3(crackWidth * pixelsPerUnit / shownWidth));
    crack.look = picture.Add<GlassCrackController>();
    crack.look->glass =
        AddSketch(picture, Sketch().Figure("glass-crack", {0, 0}, shownWidth, {.isEdged = false}));
    crack.look->ring = AddSketch(picture, {}, DrawOrder::foreground);
    // The bandages lie at 0 and 90 degrees, and stay at scale 0 until SetProgress lets them grow.
    for (float turn = 0; Ref<SketchRenderer> & bandage : crack.look->bandages) {
        bandage = AddSketch(
            picture, Sketch().Figure("adhesive-bandage", {0, 0}, 130, {.turn = turn}), DrawOrder::foreground);
        bandage->transform().SetLocalScale(glm::vec3(0));
        turn += 90;
    }

    // Angles count from the right, counter-clockwise: the fall stays near 270, straight down, the
    // drops scatter wider, and the bubbles rise around 90 without gravity.
    crack.waterfallParticleSystem = AddStream(picture,
        {.figure = "party-drop",
            .size = 0.11f,
            .direction = {255, 285},
            .speed = {0.3f, 0.5f},
            .seconds = 0.7f});
    crack.waterDropsParticleSystem = AddStream(
        picture, {.figure = "party-drop", .size = 0.04f, .direction = {200, 340}, .speed = {0.2f, 0.6f}});
    crack.bubblesParticleSystem = AddStream(picture,
        {.figure = "party-puff", .size = 0.05f, .direction = {50, 130}, .speed = {0.2f, 0.4f}, .gravity = 0});
    // Only the bubbles have a fixed rate; ShowFlow sets those of the water.
    crack.bubblesParticleSystem->rate = 5;

    crack.glassCrackSfx = Sound("ice-crack");
    crack.glassPatchAudioSource = object.Add<AudioSource>([](AudioSource& source) {
        source.SetClip(Sound("drip-1"));
        source.SetLooping(true);
        source.SetVolume(0.5f);
    });
    return crack;
}

Template<GlassCrackTarget> GlassCrackTarget::StandardTemplate() { return {"Crack", BuildCrack}; }

void GlassCrackTarget::SetConfig(const GlassCrackTargetConfig& config) {
    // Goes through the setters, so that the time left starts anew and the player index is checked.
    // An invalid index is logged and the former one stays.
    config_.quadrantIndex = config.quadrantIndex;
    SetTimeRequirement(config.timeRequirement);
    SetPlayer(config.playerIndex);
}

// Must be above 0, because the flow and the progress are divided by it.
void GlassCrackTarget::SetTimeRequirement(float seconds) { timeLeft_ = config_.timeRequirement = seconds; }

void GlassCrackTarget::SetPlayer(int playerIndex) {
    if (playerIndex >= 0 && playerIndex < playerCount)
        config_.playerIndex = playerIndex;
    else
        Logger::LogError("Invalid player index");
}

float GlassCrackTarget::currentFlowRatePercentageOfMaximum() const {
    // With 1.5 of 3 seconds left, the easing is already at 0.875, and only 0.125 of the water
    // still flows.
    return 1 - Ease(Easing::OutCubic, std::clamp(1 - timeLeft_ / config_.timeRequirement, 0.f, 1.f));
}

void GlassCrackTarget::OnStart() {
    PlaySoundAt(transform().position(), glassCrackSfx);
    if (look)
        look->Show();
    // Sets the full flow before any hand has come, since OnFrame does nothing until then.
    ShowFlow();
    Collider& trigger = *object().Find<Collider>();
    trigger.triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) { HandleHand(other, 1); });
    trigger.triggerExited.Subscribe(*this, [this](const Ref<Collider>& other) { HandleHand(other, -1); });
}

// Takes 1 for a hand that enters and -1 for one that leaves. Colliders without the label of the
// crack's player are ignored.
void GlassCrackTarget::HandleHand(const Ref<Collider>& other, int change) {
    if (!other || !HasLabel(other->object(), PlayerKey(config_.playerIndex)))
        return;
    inContactColliders_ += change;
    if (inContactColliders_ == 0) {
        bubblesParticleSystem->Play();
        // Equal to the change means that the count rose from 0 to 1. A second hand makes 2, and
        // its leaving gives 1 with a change of -1, so neither restarts the sound.
        glassPatchAudioSource->Pause();
    } else if (inContactColliders_ == change) {
        bubblesParticleSystem->Stop();
        glassPatchAudioSource->Play();
    }
}

void GlassCrackTarget::OnFrame() {
    // Time already patched is kept while no hand is there, and two hands are no faster than one.
    // The check for 0 keeps the event from being raised again.
    if (inContactColliders_ == 0 || timeLeft_ <= 0)
        return;
    timeLeft_ = std::max(0.f, timeLeft_ - Now().frameSeconds());
    if (look)
        look->SetProgress(1 - timeLeft_ / config_.timeRequirement);
    ShowFlow();
    if (timeLeft_ > 0)
        return;

    Burst(transform().position());
    PlaySoundAt(transform().position(), Sound("hole-patched"));
    // Comes last, as a listener may remove the crack.
    targetTimerDidCompleteObserver.Raise(*this, config_);
}

void GlassCrackTarget::ShowFlow() const {
    // At half the time these are 2.5 and about 6.9 particles a second.
    waterfallParticleSystem->rate = currentFlowRatePercentageOfMaximum() * waterfallRate;
    waterDropsParticleSystem->rate = currentFlowRatePercentageOfMaximum() * waterDropsRate;
}

} // namespace Bomblin::DerivoduVevuv
