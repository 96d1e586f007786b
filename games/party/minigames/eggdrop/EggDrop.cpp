/*
 * Assembles the minigame: the farm, a belt for each player, the templates for eggs and baskets,
 * and the rule that runs them. Build fills in the rule's fields, and the rule later instantiates
 * the templates and starts the belts. Baskets ride inwards on the belts, drop through the gap
 * between them and are scored at the boundary below. Both belts share one drawing, made for the
 * left player and mirrored for the right.
 */
#include "games/party/minigames/eggdrop/EggDrop.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Control.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Look.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/BoundaryDestructive.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/minigames/eggdrop/ConveyorBelt.h"
#include "games/party/minigames/eggdrop/EggDropBasketBehaviour.h"
#include "games/party/minigames/eggdrop/EggDropDemoPlayer.h"
#include "games/party/minigames/eggdrop/EggDropGameRule.h"

#include <string>

namespace Bomblin::EggDrop {

constexpr float beltTop = 0.3f;
// Leaves a gap of 0.56 between the belts. The widest basket stands on 0.14 at a scale of 2.15,
// about 0.30, and so falls through.
constexpr float beltEnd = 0.28f; // from the middle
constexpr float groundTop = 0.08f;
// Serves both as the distance between arrows and as the length of their run, so a loop ends where
// the next arrow began and the jump back does not show.
constexpr float arrowSpacing = 0.163f;

static Sketch Coop() {
    return Sketch()
        .Box({-130, -300}, {260, 390}, 20, Look::clay, inkEdge)
        .Box({-66, -60}, {132, 150}, 56, Look::ink, {12, white})
        .Figure("front-facing-baby-chick", {0, 24}, 96, {.isEdged = false})
        .Figure("rooster", {206, -2}, 150, {.isFlipped = true})
        .Box({-130, 68}, {410, 28}, 12, PartyColors::wood, inkEdge);
}

static void AddFarm(SceneObject& scene) {
    Sketch ground = Sketch().Box({-10, 1030}, {1940, 60}, 0, Look::grass, inkEdge);
    for (const float x : {130.f, 700.f, 1220.f, 1790.f})
        ground.Box({x - 16, 980}, {32, 56}, 0, Look::ink);
    AddScenery(scene, ground);

    // They hide where the baskets appear.
    AddScenery(scene, Sketch().Add(Coop(), {96, 270}).Add(Coop(), {1824, 270}, {.isFlipped = true}),
        DrawOrder::foreground);
}

// Moves them inwards by one of them, again and again.
static Animator& AddBeltAnimator(SceneObject& arrows, int playerIndex) {
    // One spacing at the slowest speed takes 0.163 / 0.35, about 0.47 seconds. ConveyorBelt sets
    // the animator to speed / minSpeed, so the arrows keep pace with the surface.
    constexpr float seconds = arrowSpacing / ConveyorBelt::minSpeed;
    return arrows.Add<Animator>([&](Animator& animator) {
        const float end = -SideOf(playerIndex) * arrowSpacing;
        const auto position = [](SceneObject& object) { return PartOf(LocalPositionOf(object), 0); };
        animator.states = {{{.name = "Run",
            .seconds = seconds,
            .isLooping = true,
            .tracks = {KeyTrack<float>(position, {{0, 0}, {seconds, end, Easing::Linear}})}}}};
        // Stands still until ConveyorBelt sets a speed in its physics step, which it does only
        // after SetStart.
        animator.speed = 0;
    });
}

// Drawn for the left player, from its inner end at the origin.
static ConveyorBelt& AddBelt(SceneObject& scene, int playerIndex) {
    constexpr float length = 1000, height = 76, spacing = arrowSpacing * pixelsPerUnit;
    const float side = SideOf(playerIndex);
    SceneObject& object = AddObjectAt(scene, "Belt", {side * beltEnd, beltTop});
    BoxCollider& surface = AddBox(object, glm::vec2(length, height) / pixelsPerUnit);
    // Shifts the box by half its size, outwards and down, so that the object's origin is the inner
    // top corner: for the left player by -500 and -38 pixels.
    surface.SetOffset(glm::vec2(side * length, -height) / 2.f / pixelsPerUnit);
    surface.friction = 1;

    Sketch arrows;
    // Starts one spacing short of -50, because the animation carries the arrows that far inwards.
    // The innermost then ends its run at -50 and not past the belt's end.
    for (float x = -50 - spacing; x > -length; x -= spacing)
        arrows.Line({{x - 10, 20}, {x + 10, 38}, {x - 10, 56}}, 11, PlayerColor(playerIndex));
    const auto addPart = [&](const Sketch& part) -> SceneObject& {
        const Sketch facing = Sketch().Add(part, {0, 0}, {.isFlipped = playerIndex == 1});
        return AddSketch(object, facing, DrawOrder::scenery + 1).object();
    };

    ConveyorBelt& belt = object.Add<ConveyorBelt>();
    addPart(Sketch().Box({-length, 0}, {length, height}, height / 2, Look::ink, {6, white}));
    belt.beltAnimators = {AddBeltAnimator(addPart(arrows), playerIndex)};
    addPart(Sketch().Box({-90, 8}, {60, height - 16}, 0, Look::ink).Disc({-38, 38}, 22, white));
    belt.audioPlayer = object.Add<AudioSource>([](AudioSource& source) { source.SetVolume(0.4f); });
    belt.loopingBgSound = Sound("belt");
    return belt;
}

static CustomLabel& BuildEgg(SceneObject& object) {
    object.tag = EggDropBasketBehaviour::eggTag;
    AddBody(object, 1);
    AddCircle(object, 0.07f);
    AddSketch(object, Sketch().Figure("egg", {0, 0}, 100), DrawOrder::things - 1);
    // The rule writes the owner's key on this label, and the boundary hands it back to tell whose
    // egg broke.
    return object.Add<CustomLabel>();
}

static Template<EggDropBasketBehaviour> BasketTemplate(const std::string& figure) {
    return {"Basket", [figure](SceneObject& object) -> EggDropBasketBehaviour& {
                // Keeps the basket upright, so its opening stays on top as it rides and falls.
                AddBody(object, 1).canTurn = false;
                EggDropBasketBehaviour& basket = object.Add<EggDropBasketBehaviour>();
                basket.collider = AddBox(object, {0.14f, 0.04f});
                basket.collider->SetOffset({0, -0.05f});
                basket.collider->friction = 1;
                // The opening reaches from -0.04 to 0.04 in height and the floor from -0.07 to
                // -0.03, so an egg from above meets the trigger first.
                basket.opening = AddBox(object.Add("Opening"), {0.16f, 0.08f});
                basket.opening->isTrigger = true;

                const Sketch picture =
                    Sketch().Figure(figure, {0, 0}, 108, {.isEdged = false}).Disc({0, 8}, 24, white, {3.5f});
                basket.sprite = AddSketch(object, picture).object();
                // A child of the sprite, so the number squashes and tilts with the picture.
                basket.label = AddObjectAt(*basket.sprite, "Label", {0, -0.015f}).Add<TextRenderer>();
                basket.label->order = DrawOrder::things + 1;
                basket.label->style.size = 0.072f;
                basket.noContentsAudioClip = Sound("pop-1");
                basket.hasContentsAudioClip = Sound("coin");
                return basket;
            }};
}

static void Build(MinigameStage& stage) {
    AddFarm(stage.scene);
    NameControls(stage.scene, {Control::Squat, Control::Walk, Control::Alone});

    EggDropGameRule& rule = stage.AddRule<EggDropGameRule>("EggDropGame");
    rule.config.squatHeightMultiplier = 0.78f; // half a squat, for a dozen deep ones are too many
    rule.eggTemplate = {"Egg", BuildEgg};
    rule.basketTemplate = BasketTemplate("egg-basket");
    rule.goldBasketTemplate = BasketTemplate("egg-basket-gold");
    rule.audioToneEggLaid = Sound("egg-laid");
    rule.backgroundAudio = Sound("play-garden");
    rule.bottomDestructiveBoundary = AddBoundary(stage.scene, {{-worldWidth, -1}, {worldWidth, groundTop}});
    rule.conveyorBelts = {AddBelt(stage.scene, 0), AddBelt(stage.scene, 1)};
    for (const int playerIndex : bothPlayers)
        rule.noses[playerIndex] = stage.AddStandingNose(playerIndex);
    // Seconds between baskets over the course of the round: 4 at the start, 2.75 halfway, 1.5 at
    // the end, before the rule's random shift.
    rule.spawnRateCurve = Curve::Straight({{0, 4}, {1, 1.5f}});
}

Minigame Describe() {
    return {.id = GameId::TwoPlayerEggDrop,
        .textKey = "party_egg_drop",
        .figure = "egg",
        .color = Look::grass,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<EggDropDemoPlayer>};
}

} // namespace Bomblin::EggDrop
