/*
 * Puts a newly unlocked animal in front of a turning star, under a title with its name. Initialize
 * builds the scene and fills the references that the other two methods use, so it has to come
 * first. Play pops the animal in and makes it hop, and Disappear shrinks and fades everything
 * before it destroys the object. Animal and rays hang on one positioner, so scaling that moves
 * both together.
 */
#include "games/jump/skipnik/field/UnlockCharacterCelebration.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "gameframework/toys/Toy.h"
#include "games/jump/skipnik/animals/AnimalAnimator.h"
#include "games/jump/skipnik/art/Meadow.h"

namespace JumpRope {

constexpr float celebrationSeconds = 5;
constexpr float celebratedHeight = 1.1f;
constexpr int celebrationHops = 8;
constexpr int celebrationOrder = signOrder + 1;

void UnlockCharacterCelebration::Initialize(const JumpRopeGameConfig& config, int newCharacterIndex) {
    animalPositioner_ = object().Add("Positioner");
    SceneObject& rays = animalPositioner_->Add("Rays");
    rays.transform().SetLocalPosition({0, celebratedHeight / 2, 0});
    rays.Add<ShapeRenderer>([](ShapeRenderer& star) {
        star.order = celebrationOrder;
        star.size = glm::vec2(2.3f);
        star.look = {
            .kind = ShapeKind::Star, .color = Look::sun.WithAlpha(0.85f), .points = 14, .inner = 0.55f};
    });
    // 120 degrees in 10 s, twice the length of Play, so that the rays are still turning when
    // Disappear takes over.
    Animate(LocalAngleOf(rays), -120, {.seconds = 2 * celebrationSeconds, .easing = Easing::Linear});

    animal_ = config[newCharacterIndex].template_.Instantiate(*animalPositioner_);
    // Dividing by the animal's own height makes all of them equally tall: one of height 2.2 is
    // scaled by 0.5 and stands 1.1 high.
    animal_->transform().SetLocalScale(glm::vec3(celebratedHeight / animal_->height));
    animal_->animalAnimator->toy->order = celebrationOrder + 1;

    Canvas& screen = AddScreen(object(), {.name = "Title", .order = 5});
    topBar_ = screen.object().Add<GroupOpacity>();
    topBar_->blocksInput = false;
    AddPill(screen,
        {.text = Localized("skipnik_joins")
                     .With("characterName", config[newCharacterIndex].localizedName.Text()),
            .size = Look::clockText,
            .background = Look::ink,
            .height = 160,
            .inside = 72,
            .place = TopCenter({0, 42})});
}

Task<void> UnlockCharacterCelebration::Play() {
    PlaySound(Sound("reward-reveal"));
    // From makes zero the start of the tween and the present scale its end.
    Animate(LocalScaleOf(*animalPositioner_), glm::vec3(0), {.easing = Easing::OutBack, .to = TweenTo::From});
    CallAfter(1, [this] { animal_->voice->Play(); });
    for (int hop = 0; hop < celebrationHops; ++hop) {
        animal_->animalAnimator->Click();
        // 5 s / 8 hops is 0.625 s for each, so the loop itself gives Play its length.
        co_await Delay(celebrationSeconds / celebrationHops);
    }
}

Task<void> UnlockCharacterCelebration::Disappear(float seconds) {
    Animate(PropertyOf(*topBar_, &GroupOpacity::alpha), 0, {.seconds = seconds});
    // Destroying has to wait for the end of this tween, or the animal would vanish at once. The
    // title fades over the same seconds.
    co_await Animate(LocalScaleOf(*animalPositioner_), glm::vec3(0), {.seconds = seconds})->Finished();
    object().Destroy();
}

} // namespace JumpRope
