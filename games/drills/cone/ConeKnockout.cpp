/*
 * Assembles the cone game from code: the cone, its appearance effect, the explosions, the config,
 * the hands and a demo player. ConeKnockoutDrill bundles these with the tile art and texts, and
 * AddConeKnockout passes the bundle to the catalogue. AddRule is where the parts meet: it creates
 * the rule object and hands it the config, the core, the cone template and two hands. The play
 * itself is in ConeKnockoutGameRule.
 */
#include "games/drills/cone/ConeKnockout.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/HandTrail.h"
#include "gameframework/kit/PictureEdge.h"
#include "games/drills/cone/ConeKnockoutGameRule.h"
#include "games/drills/targets/HitBurst.h"

namespace ConeKnockout {

namespace {

// Runs to the cone, bends down to it, and is on the way back before the next one is there.
class ConeDemoPlayer : public DemoPlayerBase {
    void Play() override {
        body().Relax();
        // Scaled by the player's skill, so a quickness of 0.5 gives 0.8.
        body().SetQuickness(1.6f * skill().quickness);
        for (const Ref<ConeTarget>& cone : ActiveScene().FindAllInChildren<ConeTarget>())
            if (cone->isActive() && HasNoticed(*cone))
                Reach(glm::vec2(cone->transform().position()) + glm::vec2(0, 0.15f));
    }
};

// An ellipse much wider than high looks like a circle lying on the floor. The kind is set after
// the look is copied, so callers needn't give it.
ShapeRenderer& AddFloorOval(SceneObject& parent, float y, glm::vec2 size, const ShapeLook& look) {
    ShapeRenderer& oval = parent.Add("Oval").Add<ShapeRenderer>();
    oval.transform().SetLocalPosition({0, y, 0});
    oval.order = -1;
    oval.size = size;
    oval.look = look;
    oval.look.kind = ShapeKind::Ellipse;
    return oval;
}

// One unit wide.
ConeTarget& BuildCone(SceneObject& object) {
    // GenerateTarget reads this collider's radius from the template to work out the cone's place,
    // so the cone can't do without one.
    object.Add<CircleCollider>().isTrigger = true;
    ConeTarget& cone = object.Add<ConeTarget>();
    cone.shadow = AddFloorOval(object, -0.36f, {1, 0.16f}, {.color = Look::ink.WithAlpha(0.25f)}).object();
    cone.coneImage = object.Add("Image").Add<SpriteRenderer>();
    cone.coneImage->size = glm::vec2(1);
    cone.coneImage->transform().SetLocalPosition({0, 0.08f, 0});
    return cone;
}

// A ring spreads on the floor.
SceneObject& BuildAppearance(SceneObject& object) {
    constexpr float seconds = 0.6f;
    ShapeRenderer& ring = AddFloorOval(
        object, -0.18f, {0.4f, 0.08f}, {.color = transparent, .outline = 0.016f, .outlineColor = white});
    // Grows the ring from 0.4 to 0.96 wide while its outline fades, both over the same 0.6
    // seconds.
    Animate(LocalScaleOf(ring.object()), glm::vec3(2.4f), {.seconds = seconds, .easing = Easing::OutCubic});
    const auto getAlpha = [&ring] { return ring.look.outlineColor.alpha; };
    const auto setAlpha = [&ring](float alpha) { ring.look.outlineColor.alpha = alpha; };
    Animate(PropertyOf(ring, getAlpha, setAlpha), 0, {.seconds = seconds, .easing = Easing::InCubic});
    AudioSource& sound = object.Add<AudioSource>();
    sound.SetClip(Sound("target-appears-2"));
    sound.playsWhenEnabled = true;
    // The fade holds a reference to the ring, so the object has to outlast it: 1.2 seconds against
    // 0.6.
    object.DestroyAfter(2 * seconds);
    return object;
}

Template<HitBurst> ExplosionOf(int level) {
    Template<HitBurst> explosion = HitBurstTemplate();
    // The level is captured by value because the template is used long after this call. Level 0
    // keeps the plain size, level 3 is 1.6 times as large.
    explosion.Change([level](HitBurst& burst) {
        burst.color = Look::levels[level];
        burst.transform().SetLocalScale(glm::vec3(1 + 0.2f * float(level)));
    });
    return explosion;
}

std::shared_ptr<const ConeKnockoutGameConfig> MakeConfig() {
    const auto config = std::make_shared<ConeKnockoutGameConfig>();
    config->radiusMultiplier = 1.3f;
    config->targetRadius = 0.26f;
    config->targetRadiusDecay = 0.08f;

    // numLevels is the highest level and not a count, hence <=: the default 3 makes four
    // explosions, and Look::levels needs as many colours.
    for (int level = 0; level <= config->numLevels; ++level)
        config->explosions.push_back(ExplosionOf(level));
    config->appearance = {"Appearance", BuildAppearance};
    config->coneNormal = Picture("icons/cone-normal");
    config->coneBonus = Picture("icons/cone-bonus");
    config->coneDegraded = Picture("icons/cone-degraded");

    config->coneHitSFX = {Sound("mole-hit-1"), Sound("mole-hit-2"), Sound("mole-hit-3")};
    config->positiveSFX = Sound("hit-light-1");
    config->bonusSFX = Sound("hit-bonus");
    config->coneDisappearSFX = Sound("target-expired");
    config->levelUpSFX = Sound("level-up");
    config->levelDownSFX = Sound("level-down");
    config->backgroundAudio = Sound("play-chase");
    config->endGame = Sound("time-up");
    return config;
}

// Its orb and trail have the colour of the level bar.
ConeKnockoutGameRule::Hand AddHand(SceneObject& game) {
    SceneObject& object = game.Add("Hand");
    // Stays off until MoveHands has a place for it, so a hand that was never seen hits nothing.
    object.SetActive(false);
    object.layer = LayerNamed("Pose");
    CircleCollider& collider = object.Add<CircleCollider>();
    collider.isTrigger = true;
    collider.SetRadius(0.07f);

    ConeKnockoutGameRule::Hand hand {.collider = object};
    for (const Color& color : Look::levels) {
        SceneObject& orb = object.Add("Orb");
        // The list is still empty for the first orb, so that one starts visible, as fits level 0.
        // An orb's index is its level, which ShowTrailsOfLevel counts on.
        orb.SetActive(hand.orbsColorTrail.empty());
        orb.Add<HandTrail>().color = color;
        hand.orbsColorTrail.push_back(orb);
    }
    return hand;
}

void AddRule(SceneObject& game, ARGameCore& core) {
    ConeKnockoutGameRule& rule = game.Add("Rule").Add<ConeKnockoutGameRule>();
    rule.config = MakeConfig();
    rule.gameCore = core;
    rule.coneTemplate = {"Cone", BuildCone};
    // One for each entry of a pose's handBoxes, in the same order.
    rule.hands = {AddHand(game), AddHand(game)};
    rule.isBarFullAtTop = true;
    HideBeyondPicture(game); // where cones tumble out
}

void DrawTile(ElementParent art) {
    TileArt::AddShape(art, {270, 160}, glm::vec2(168), white,
        {.kind = ShapeKind::Star,
            .points = 9,
            .inner = 0.58f,
            .outline = Look::casing,
            .outlineColor = Look::ink});
    TileArt::AddFigure(art, "cone-bonus", {410, 140}, 250, 22);
}

} // namespace

// The key, figure, art and callbacks are data for AddDrill; AddRule and the demo player are passed
// on as functions, not run here.
Drill ConeKnockoutDrill() {
    return {.name = "ConeKnockout",
        .id = GameId::ConeKnockout,
        .key = "cone_knockout",
        .figure = "cone-bonus",
        .floor = Look::clay,
        .art = DrawTile,
        .level = GameTile::Level::Intermediate,
        .addRule = AddRule,
        .addDemoPlayer = AddDemoPlayer<ConeDemoPlayer>};
}

void AddConeKnockout(GameCatalogue& games) { AddDrill(games, ConeKnockoutDrill()); }

} // namespace ConeKnockout
