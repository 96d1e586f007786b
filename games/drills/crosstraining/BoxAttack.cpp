/*
 * Puts the box drill together: its rule and settings, the template for its boxes, the picture on
 * its tile and a demo player. BoxAttackDrill hands these over as functions in a Drill, and
 * AddBoxAttack enters that in a catalogue. The demo player looks at the BoxFigure of a box alone,
 * for its place, its posture and whether it was hit already.
 */
#include "games/drills/crosstraining/BoxAttack.h"

#include "engine/audio/AudioSource.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "gameframework/ingame/ARGameCore.h"
#include "games/drills/crosstraining/BoxFigure.h"
#include "games/drills/crosstraining/CrossfitGameRule.h"

namespace Game::ActivityRules {

namespace {

// Walks under the box, and then does what its shape asks for.
class BoxDemoPlayer : public DemoPlayerBase {
    void Play() override {
        body().Relax();
        body().SetQuickness(1.3f * skill().quickness);
        // Boxes that were hit remain in the scene while they fade; their dismissal is above 0, and
        // they are passed over.
        for (const Ref<BoxFigure>& box : ActiveScene().FindAllInChildren<BoxFigure>())
            if (box->dismissal == 0 && HasNoticed(*box))
                GetInto(*box);
    }

    void GetInto(BoxFigure& box) {
        const float x = box.transform().position().x;
        WalkTo(x);
        if (std::abs(Hips().x - x) < 0.15f)
            arrivedAt_ = box;
        // Once reached, a box stays reached, even if the hips move more than 0.15 away during the
        // exercise. Another box is a different Ref, so it must be walked to first; if it stands in
        // the same column, that is true at once.
        if (arrivedAt_ != Ref(box))
            return;
        if (box.posture == TargetBodyPosture::Squat)
            body().Squat(1);
        else if (box.posture == TargetBodyPosture::Pushup)
            body().PushUp(0.6f);
        else if (!body().isJumping())
            body().Jump();
    }

    Ref<BoxFigure> arrivedAt_; // going down takes the hips out of its middle again
};

BodyAreaTarget& BuildTarget(SceneObject& object) {
    BodyAreaTarget& target = object.Add<BodyAreaTarget>();
    // On the same object as the target, since the figure takes its place and size from the
    // transform that the rule sets on the target.
    target.figure = object.Add<BoxFigure>();
    target.audioSource = object.Add<AudioSource>();
    target.alignmentReminderPatience = 1.5f;
    target.hitReminderPatience = 1.5f;
    target.audioHintMoveReference = Sound("whoosh-short");
    target.audioHintJumpReference = Sound("boing");
    target.audioHintSquatReference = Sound("land-1");
    target.audioHintPushupReference = Sound("land-1");
    return target;
}

void AddRule(SceneObject& game, ARGameCore& core) {
    const auto config = std::make_shared<CrossfitGameRuleConfig>();
    config->transJumpToSquat = 0.85f; // push-ups are rare
    config->transSquatToJump = 0.85f;
    // Squat boxes get this share of the player's usable height: at 1.8 the top lies 1.296 above
    // the bottom.
    config->squatHeightMultiplier = 0.72f; // thighs need not be quite level, but a boxer's duck is no squat
    config->backgroundAudio = Sound("play-chase");
    config->endGameAudioRef = Sound("time-up");

    CrossfitGameRule& rule = game.Add("Rule").Add<CrossfitGameRule>();
    rule.config = config;
    rule.gameCore = core;
    rule.targetTemplate = {"Box", BuildTarget};
    rule.audioTonePerfectReference = Sound("hit-bonus");
    rule.audioToneGoodReference = Sound("hit-firm-1");
}

void DrawTile(ElementParent art) {
    // The ink shape is smaller by one casing on each side and its outline two casings wider, so
    // that ink shows along both sides of the sun-coloured line.
    for (const auto& [color, edge] : {std::pair(Look::ink, Look::casing), std::pair(Look::sun, 0.f)})
        TileArt::AddShape(art, {425, 144}, glm::vec2(178, 224) - 2 * edge, transparent,
            {.cornerRadius = 20 - edge, .outline = 12 + 2 * edge, .outlineColor = color});
    // All the ink comes before any white, or the ink of one stroke would cut across the white of
    // its partner where they meet. At widths of 28 and 18, a rim of 5 is left on each side.
    for (const auto& [color, width] : {std::pair(Look::ink, 28.f), std::pair(white, 18.f)})
        for (const float y : {100.f, 144.f})
            for (const float side : {-44.f, 44.f})
                TileArt::AddStroke(art, {246, y}, {246 + side, y + 29}, width, color);
    TileArt::AddFigure(art, "coach-jump", {425, 144}, 230);
}

} // namespace

Drill BoxAttackDrill() {
    return {.name = "CrossTraining",
        .id = GameId::CrossTraining,
        .key = "box_attack",
        .figure = "coach-jump",
        .floor = Look::mat,
        .art = DrawTile,
        .level = GameTile::Level::Advanced,
        .controls = {Control::Walk, Control::Jump, Control::Squat, Control::PushUp},
        .addRule = AddRule,
        .addDemoPlayer = AddDemoPlayer<BoxDemoPlayer>};
}

void AddBoxAttack(GameCatalogue& games) { AddDrill(games, BoxAttackDrill()); }

} // namespace Game::ActivityRules
