/*
 * Describes the minigame and builds its scene: bushes, named controls, the rule and, for each
 * player, a template from which burrs are made. The order in Build matters: the rule gets its
 * config, then both noses are made, then the templates, which copy the pointer to the config and
 * the noses. A template puts together the body, picture, trail and sounds of a burr; when it
 * sticks and flies is left to StickyAttacker.
 */
#include "games/party/minigames/shakeitoff/ShakeItOff.h"

#include "engine/audio/AudioClip.h"
#include "engine/camera/Control.h"
#include "engine/motion/Property.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Look.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/art/Effects.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/shakeitoff/ShakeItOffDemoPlayer.h"
#include "games/party/minigames/shakeitoff/ShakeItOffGameConfig.h"
#include "games/party/minigames/shakeitoff/ShakeItOffGameRule.h"
#include "games/party/minigames/shakeitoff/StickyAttacker.h"

#include <array>
#include <memory>
#include <string>

namespace Bomblin::ShakeItOff {

// The heavier a burr, the gentler the shake that tears it off.
constexpr float burrMass = 1.3f;
constexpr float burrWidth = 150;
constexpr float secondsOfFright = 0.8f; // of a burr that is shaken, and mostly flies then

// One corner is drawn around its own origin and used twice, at x 0 and mirrored at x 1920, so a
// change to it shows on both sides.
static Sketch Bushes() {
    const Sketch corner = Sketch()
                              .Figure("herb", {70, -150}, 260, {.turn = -20})
                              .Disc({30, 10}, 130, Look::grass, inkEdge)
                              .Disc({200, 50}, 120, Look::grass, inkEdge)
                              .Figure("mushroom", {310, -50}, 110);
    return Sketch().Add(corner, {0, 1080}).Add(corner, {1920, 1080}, {.isFlipped = true});
}

// The art must have a figure with "-shaken" added to the name of each burr. The arcs are drawn for
// the right and mirrored for the left. The width is that of the calm burr, so the change of sketch
// does not change the size.
static Sketch ShakenBurr(const std::string& figure) {
    const Sketch arcs = Sketch()
                            .Line({{96, -44}, {106, -16}, {106, 16}, {96, 44}}, 9, white, {Look::casing})
                            .Line({{126, -28}, {133, 0}, {126, 28}}, 9, white, {Look::casing});
    return Sketch()
        .Add(arcs, {0, 0})
        .Add(arcs, {0, 0}, {.isFlipped = true})
        .Figure(figure + "-shaken", {0, 0}, burrWidth, {.isEdged = false});
}

// Looks for the renderer from the object that is animated, which is why the reaction is added to
// the burr's picture.
static Property<Sketch> SketchOf(SceneObject& object) {
    return PropertyOf(*object.Find<SketchRenderer>(), &SketchRenderer::sketch);
}

// It keeps the colour of the player on whom it appeared.
static Template<StickyAttacker> BurrTemplate(int playerIndex,
    const std::shared_ptr<const ShakeItOffGameConfig>& config,
    const std::array<Ref<StandingNose>, playerCount>& noses) {
    // Captures by value, because burrs are made after this function has returned and its
    // parameters are gone.
    return {"Burr", [=](SceneObject& object) -> StickyAttacker& {
                const std::string figure = playerIndex == 0 ? "burr-one" : "burr-two";
                AddBody(object, burrMass, 0).canTurn = false;
                // A trigger reports contacts without pushing bodies apart.
                AddCircle(object, 0.1f).isTrigger = true;

                StickyAttacker& burr = object.Add<StickyAttacker>();
                burr.gameConfig = config;
                burr.noses = noses;
                // Only a fierce shake throws it as far as the other player, and most fly past: each hit costs
                // more than two shakes earn.
                burr.gravityInFlight = 1.6f;
                burr.radiusInFlight = 0.5f;
                const Sketch calm = Sketch().Figure(figure, {0, 0}, burrWidth, {.isEdged = false});
                burr.picture = AddSketch(object, calm, DrawOrder::tools).object();
                // Needs the picture set just above. The reaction shows the shaken sketch at once
                // and the calm one again at 0.8 seconds.
                burr.eyesAnimator = AddReaction(*burr.picture, "isShaking",
                    {.seconds = secondsOfFright,
                        .tracks = {
                            KeyTrack<Sketch>(SketchOf, {{0, ShakenBurr(figure)}, {secondsOfFright, calm}})}});
                burr.trail = AddDottedTrail(object);
                burr.jointCreatedAudioClip = Sound("stick");
                burr.jointBrokenAudioClip = Sound("let-go");
                return burr;
            }};
}

static void Build(MinigameStage& stage) {
    AddScenery(stage.scene, Bushes());
    NameControls(stage.scene, {Control::Shake, Control::Run, Control::Alone});

    ShakeItOffGameRule& rule = stage.AddRule<ShakeItOffGameRule>();
    rule.config =
        std::make_shared<ShakeItOffGameConfig>(ShakeItOffGameConfig {.alwaysThrowsAtOpponent = true});
    rule.backgroundAudio = Sound("play-chase");
    rule.players = stage.players;
    // Filled for both players before the next loop, since each template copies the whole array.
    std::array<Ref<StandingNose>, playerCount> noses;
    for (const int playerIndex : bothPlayers)
        noses[playerIndex] = stage.AddStandingNose(playerIndex);
    for (const int playerIndex : bothPlayers) {
        rule.attackerTemplates[playerIndex] = {BurrTemplate(playerIndex, rule.config, noses)};
        // Only the keys that the config has at this moment get a circle here; one that is added
        // after the build gets none.
        for (const auto* keys : {&rule.config->normalNodeKeys, &rule.config->hardNodeKeys})
            for (const CustomLabel::Key key : *keys)
                AddCircle(stage.Node(playerIndex, key), 0.02f).isTrigger = true;
    }
}

// Hands over Build and the demo player as functions, so nothing is built yet.
Minigame Describe() {
    return {.id = GameId::TwoPlayerShakeItOff,
        .textKey = "party_shake_it_off",
        .figure = "burr-one",
        .color = Look::mat,
        .build = Build,
        .addDemoPlayer = AddDemoPlayer<ShakeItOffDemoPlayer>};
}

} // namespace Bomblin::ShakeItOff
