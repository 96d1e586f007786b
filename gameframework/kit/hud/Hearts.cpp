/*
 * Builds two displays of lives and the words at the end of a game. AddHearts puts a fixed number
 * of hearts on a screen canvas, run by a HealthController; HeartsBar is a template for a bar in
 * the world, run by a DynamicHeartsHealthBarController. Both share the animation of a heart, the
 * bool "Show" that steers it, and the sounds of a loss. AddHearts also ties its objects to the
 * game's state: the hearts appear with Playing, the words leave with Ended.
 */
#include "gameframework/kit/hud/Hearts.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/kit/hud/DynamicHeartsHealthBarController.h"
#include "gameframework/kit/hud/HealthController.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/HudCanvas.h"

namespace {

constexpr int heartsOrder = 10;
constexpr int gameOverOrder = 9; // the score and the empty hearts stay bright
constexpr float shadowScale = 0.8f;
constexpr Color shadowColor = white.WithAlpha(0.25f);
constexpr float toTheSafeEdge = -0.079f; // from where Whack a Mole puts its bar

// The last key gives the clip its length, so keys must not be empty and must be in order of time.
AnimationClip ScaleClip(const char* name, std::vector<TrackKey<glm::vec3>> keys) {
    return {
        .name = name, .seconds = keys.back().seconds, .tracks = {KeyTrack<glm::vec3>(LocalScaleOf, keys)}};
}

// A heart pops in; when it is lost, it swells once more and goes.
void AnimateHeart(SceneObject& heart) {
    using Test = AnimatorCondition::Test;
    heart.Add<Animator>([](Animator& animator) {
        animator.states = {
            {ScaleClip("Shown", {{0, glm::vec3(0)}, {0.25f, glm::vec3(1), Easing::OutBack}}),
                {{"Lost", {{"Show", Test::IsFalse}}}}},
            {ScaleClip("Lost",
                 {{0, glm::vec3(1)}, {0.12f, glm::vec3(1.5f), Easing::OutCubic},
                     {0.4f, glm::vec3(0), Easing::InCubic}}),
                {{"Shown", {{"Show", Test::IsTrue}}}}},
        };
        // Has to be true from the start: the state Shown goes over to Lost as soon as it is false.
        animator.SetBool("Show", true);
    });
}

void SoundLoss(int heartsLeft) {
    // Two hearts or more left, exactly one, and none have their own sounds.
    PlaySound(Sound(heartsLeft > 1 ? "heart-lost" : heartsLeft == 1 ? "heart-last" : "hearts-gone"));
}

SceneObject& AddHeart(ShapeImage& panel, float x) {
    const auto placeOf = [x](float size) { return Center({x, 0}, glm::vec2(size)); };
    // The shadow is added before the heart and stays active, so it is still there when the heart
    // has shrunk to nothing.
    AddPicture(panel,
        {.picture = Picture("signs/heart"),
            .color = shadowColor,
            .place = placeOf(Hud::heartSize * shadowScale)});
    SceneObject& heart = AddPicture(
        panel, {.picture = Picture("icons/red-heart"), .place = placeOf(Hud::heartSize), .name = "Heart"})
                             .object();
    // EnableHearts switches it on later, which makes the hearts appear one by one.
    heart.SetActive(false);
    AnimateHeart(heart);
    return heart;
}

SceneObject& BuildSprite(
    SceneObject& object, const char* picture, float scale, const Color& color, int order) {
    SpriteRenderer& sprite = object.Add<SpriteRenderer>();
    sprite.order = order;
    sprite.picture = Picture(picture);
    sprite.color = color;
    // From pixels to units of the world, so that the bar matches the hearts on the canvas.
    sprite.size = glm::vec2(scale * Hud::heartSize / Look::pixelsPerUnit);
    return object;
}

SceneObject& BuildWorldHeart(SceneObject& object) {
    object.transform().SetLocalPosition({toTheSafeEdge, 0, 0});
    AnimateHeart(object);
    return BuildSprite(object, "icons/red-heart", 1, white, heartsOrder + 2);
}

SceneObject& BuildWorldShadow(SceneObject& object) {
    object.transform().SetLocalPosition({toTheSafeEdge, 0, 0});
    return BuildSprite(object, "signs/heart", shadowScale, shadowColor, heartsOrder + 1);
}

DynamicHeartsHealthBarController& BuildHeartsBar(SceneObject& object) {
    constexpr float height = Hud::height / Look::pixelsPerUnit;
    constexpr float backgroundSize = 5.12f; // that the bar gives it for each heart
    // The upper edge of the panel ends up Look::safeY pixels, in world units, below 2.
    object.transform().SetLocalPosition({0, 2 - Look::safeY / Look::pixelsPerUnit - height / 2, 0});
    ShapeRenderer& background = object.Add("Background").Add<ShapeRenderer>();
    background.order = heartsOrder;
    background.look = {.color = Look::panel, .cornerRadius = Look::fullRound};
    // Undoes the 5.12 per heart in the size that Reset sets: three hearts give 15.36 * 0.3 / 5.12
    // = 0.9 in width.
    background.transform().SetLocalScale(glm::vec3(0.3f, height, 1) / backgroundSize);
    background.transform().SetLocalPosition({toTheSafeEdge, 0, 0});

    DynamicHeartsHealthBarController& bar = object.Add<DynamicHeartsHealthBarController>();
    bar.backgroundSprite = background;
    bar.heartTemplate = {"Heart", BuildWorldHeart};
    bar.maskTemplate = {"Shadow", BuildWorldShadow};
    // Starts at 0, so that the filling at the start is silent. SetHealth goes down in single
    // steps, so a fall from 3 to 1 sounds for 2 and then for 1.
    bar.currentHealth.Subscribe(bar, [before = 0](int health) mutable {
        if (health < before)
            SoundLoss(health);
        before = health;
    });
    return bar;
}

void BuildHearts(HealthController& health, int count) {
    // With three hearts: spacing 100, panel width 348, hearts at -100, 0 and 100.
    constexpr float spacing = Hud::heartSize + 8;
    const glm::vec2 size(float(count) * spacing + Hud::inside, Hud::height);
    Canvas& canvas = AddHudCanvas(health.object(), heartsOrder);
    ShapeImage& panel = AddPanel(canvas, {.place = TopRight({Look::safeX, Look::safeY}, size)});
    for (int i = 0; i < count; ++i)
        health.hearts.push_back(AddHeart(panel, (float(i) - float(count - 1) / 2) * spacing));
    // The health is already the new one here, as UpdateHealth publishes after SetHealth.
    health.onHealthUpdated.Subscribe(health, [&health](int delta) {
        if (delta < 0)
            SoundLoss(health.health);
    });
}

void BuildGameOver(SceneObject& object) {
    Canvas& canvas = AddHudCanvas(object, gameOverOrder);
    // Input goes through the veil to what lies beneath.
    AddPanel(canvas, {.color = Look::ink.WithAlpha(Look::countdownDim), .cornerRadius = 0}).takesInput =
        false;
    const Pill words = AddPill(canvas,
        {.text = Localized("hud_game_over"),
            .size = Look::titleText,
            .height = 280,
            .inside = 110,
            .place = Center()});
    SceneObject& panel = words.surface->object();
    panel.Add<TweenAnimation>().make = [&panel] {
        return Animate(LocalScaleOf(panel), glm::vec3(0),
            {.seconds = 0.35f, .easing = Easing::OutBack, .to = TweenTo::From});
    };
}

} // namespace

namespace Hud {

HealthController& AddHearts(SceneObject& game, ARGameCore& core, int count) {
    SceneObject& gameOver = AddGameOver(game);
    SceneObject& hearts = game.Add("HealthController", [&](SceneObject& object) {
        // Off before the controller is added: gameCore, gameOver, bgm and the hearts are filled in
        // before Playing switches the object on.
        object.SetActive(false);
        HealthController& health = object.Add<HealthController>();
        health.gameCore = core;
        health.gameOver = gameOver;
        health.bgm = core.audioSourceManager->backgroundAudio->object();
        BuildHearts(health, count);
    });
    // This has to sit outside HealthController, whose object it switches on.
    core.state.Subscribe(hearts, [&hearts, &gameOver](ARGameCore::GameState state) {
        if (state == ARGameCore::GameState::Playing)
            hearts.SetActive(true);
        else if (state == ARGameCore::GameState::Ended)
            gameOver.SetActive(false); // the summary takes over
    });
    return *hearts.Find<HealthController>();
}

Template<DynamicHeartsHealthBarController> HeartsBar() { return {"HeartsBar", BuildHeartsBar}; }

SceneObject& AddGameOver(SceneObject& game) {
    return game.Add("GameOver", [](SceneObject& object) {
        object.SetActive(false);
        BuildGameOver(object);
    });
}

} // namespace Hud
