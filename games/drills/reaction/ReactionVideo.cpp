/*
 * Plays a scripted film of the drill as one coroutine: it puts targets beside the video object,
 * makes the figure on the stage reach for them, and answers each hit with a burst, a sound and a
 * score. Play sets the order and awaits one Strike after the other, so hits never overlap, and
 * Strike alone moves score_ and streak_ on. The two builders differ only in isIntroduction, which
 * adds finding the place before and a celebration after.
 */
#include "games/drills/reaction/ReactionVideo.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/render/components/SpriteRenderer.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/PopScore.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/videos/HowToStandVideo.h"
#include "games/drills/targets/HitBurst.h"
#include "games/drills/targets/HittableTarget.h"
#include "games/drills/targets/TargetTemplate.h"

namespace Reaction {

using Side = VideoStage::Side;
using State = HittableTarget::State;

// Scales the target and, halved, is also the distance at which a hand counts as touching it:
// 0.215.
static constexpr float targetSize = 0.43f;
static constexpr float secondsToReact = 0.3f;

Task<void> ReactionVideo::Play() {
    if (isIntroduction)
        co_await HowToStandVideo::FindPlace(stage, true);
    // Has to exist before the first Strike, which updates it without a check.
    score_ = Hud::Score().Instantiate(*object().parent());
    co_await Delay(0.4f);
    for (const Hit& hit : {Hit {Side::Left, {-0.85f, 1.35f}}, Hit {Side::Right, {0.8f, 1.6f}},
             Hit {Side::Left, {-0.75f, 0.85f}}, Hit {Side::Right, {0.95f, 1.1f}}})
        co_await Strike(hit);

    // Of these two, only one is good.
    HittableTarget& spikes = AddTarget({-0.8f, 1.45f});
    // AddTarget makes a Normal target, so the spikes are set afterwards. No hand reaches for this
    // one; the film dismisses it itself.
    spikes.SetState(State::Avoid);
    co_await Strike({Side::Right, {0.85f, 1.45f}});
    co_await Delay(0.7f);
    spikes.RemoveTarget(TargetDisappearReason::Dismiss);
    co_await Strike({Side::Left, {-0.9f, 1.1f}});
    co_await Strike({Side::Right, {0.75f, 1.65f}});
    if (isIntroduction)
        co_await Celebrate();
    co_await stage->music->FadeOut(0.8f);
}

HittableTarget& ReactionVideo::AddTarget(glm::vec2 position) const {
    HittableTarget& target = TargetTemplate().InstantiateAt({position, 0}, *object().parent());
    target.transform().SetLocalScale(glm::vec3(targetSize));
    target.SetState(State::Normal);
    // This only fills the timer display. The target does not remove itself when the time is up, so
    // Play or Strike has to.
    target.SetTimeAvaliable(3);
    return target;
}

// The hit comes by value, so the coroutine has its own copy across the waits.
Task<void> ReactionVideo::Strike(Hit hit) {
    HittableTarget& target = AddTarget(hit.position);
    stage->sounds->PlayOnce(Sound("target-appears-1"));
    co_await Delay(secondsToReact);
    stage->Reach(hit.side, hit.position);
    // Waits for the moving hand instead of a fixed time, so that the burst comes just as the hand
    // arrives. A place out of reach would hold the film here.
    co_await Until(
        [this, hit] { return glm::distance(stage->Hand(hit.side), hit.position) < targetSize / 2; });

    // Made from the hit and not from the target, which the next line destroys.
    const glm::vec3 position(hit.position, 0);
    target.RemoveTarget(TargetDisappearReason::Hit);
    // Each hit sounds a semitone higher: the first has the factor 1, the seventh and last
    // 2^(6/12), about 1.41.
    HitBurstTemplate()
        .InstantiateAt(position, *object().parent())
        .PlaySound(Sound("hit-firm-1"), std::pow(2.0f, float(streak_++) / 12));
    Hud::FloatingScore().InstantiateAt(position, *object().parent()).score = 1;
    score_->UpdateScore(1);
    co_await Delay(0.15f);
    stage->player.Lower(hit.side);
    co_await Delay(0.1f);
}

Task<void> ReactionVideo::Celebrate() {
    co_await Delay(0.4f);
    stage->sounds->PlayOnce(Sound("new-best"));
    stage->player.Jump();
    SceneObject& trophy = object().parent()->Add("Trophy", [](SceneObject& added) {
        added.transform().SetLocalPosition({1.05f, 1.1f, 0});
        added.Add<SpriteRenderer>([](SpriteRenderer& sprite) {
            sprite.order = 20;
            sprite.picture = Picture("icons/trophy");
            sprite.size = glm::vec2(0.9f);
        });
    });
    // With TweenTo::From, zero is where the scale starts, and the trophy grows to the scale it has
    // now, going a little beyond it before it settles.
    Animate(LocalScaleOf(trophy), glm::vec3(0),
        {.seconds = 0.5f, .easing = Easing::OutBack, .to = TweenTo::From});
    for (const Side side : {Side::Left, Side::Right})
        stage->Reach(side, {side == Side::Left ? -0.5f : 0.5f, 1.9f});
    co_await Delay(1.8f);
}

static void AddVideo(SceneObject& scene, bool isIntroduction) {
    // Play uses the stage without a check, so it is set here together with the component.
    scene.Add("Video").Add<ReactionVideo>([&](ReactionVideo& video) {
        video.stage = VideoStage::AddTo(scene);
        video.isIntroduction = isIntroduction;
    });
}

void BuildReactionVideo(SceneObject& scene) { AddVideo(scene, false); }
void BuildIntroductionVideo(SceneObject& scene) { AddVideo(scene, true); }

} // namespace Reaction
