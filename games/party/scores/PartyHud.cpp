/*
 * Builds a player's score display out of a canvas, a pill, a scoreboard and the controller that
 * drives it. AddHealthBar later works on that finished pill through the controller's scoreboard:
 * it makes room for a track, beside or below the number, and puts a progress bar inside. With the
 * track beside the number it also adapts the template for floating texts.
 */
#include "games/party/scores/PartyHud.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/HudCanvas.h"
#include "gameframework/kit/hud/Scoreboard.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/Players.h"
#include "games/party/scores/JambooScoreChange.h"

namespace Bomblin {

constexpr float pillEdge = 8;
constexpr float leastPillWidth = 200;
constexpr glm::vec2 safeEdge(Look::safeX, Look::safeY);

JambooPartyScoreController& AddScorePill(SceneObject& parent, int playerIndex) {
    SceneObject& object = parent.Add(playerIndex == 0 ? "LeftScore" : "RightScore");
    Canvas& canvas = AddHudCanvas(object, DrawOrder::hud);
    const Pill pill = AddPill(canvas,
        {.text = "0",
            .size = Look::scoreText,
            .color = TextColorOn(playerIndex),
            .background = PlayerColor(playerIndex),
            .height = Hud::height,
            .inside = Hud::inside,
            .minWidth = leastPillWidth,
            .place = playerIndex == 0 ? TopLeft(safeEdge) : TopRight(safeEdge)});
    pill.surface->look.outline = pillEdge;
    pill.surface->look.outlineColor = Look::ink;

    Scoreboard& scoreboard = object.Add<Scoreboard>();
    scoreboard.canvas = canvas;
    scoreboard.scoreLabel = pill.label;
    scoreboard.background = pill.surface;

    JambooPartyScoreController& controller = object.Add<JambooPartyScoreController>();
    controller.scoreboard = scoreboard;
    controller.scoreChangeTemplate = JambooScoreChange::StandardTemplate();
    return controller;
}

static ShapeImage& AddTrackBeside(Scoreboard& score, int playerIndex) {
    SceneObject& pill = score.background->object();
    pill.Find<LineLayout>()->spacing = Look::gap;
    ShapeImage& track =
        AddPanel(pill, {.color = Look::ink, .place = Center({}, {260, 48}), .name = "HealthBar"});
    // Parented again after the track was added, the right player's number comes after it and so
    // ends up at the outer side.
    if (playerIndex == 1) // both numbers stay in their corners
        score.scoreLabel->object().SetParent(pill);
    return track;
}

static ShapeImage& AddTrackBelow(Scoreboard& score, int playerIndex) {
    constexpr glm::vec2 size(140, 34);
    // With a least pill width of 200 the track of 140 starts 30 further in than the pill, and so
    // sits in its middle. Its lower edge is 12 above that of the pill.
    constexpr glm::vec2 edge = safeEdge + glm::vec2((leastPillWidth - size.x) / 2, Hud::height - size.y - 12);
    // Keeps the number above the track, which lies on the canvas and not in the pill's layout.
    score.background->object().Find<LineLayout>()->padding.bottom = size.y;
    score.scoreLabel->style.size = Look::clockText;
    return AddPanel(*score.canvas,
        {.color = Look::ink,
            .place = playerIndex == 0 ? TopLeft(edge, size) : TopRight(edge, size),
            .name = "HealthBar"});
}

HealthBarController& AddHealthBar(JambooPartyScoreController& score, int playerIndex, HealthBarPlace place) {
    // A reach of 0.5 is below clockReach, 0.55, so a text starts no higher than 1.2 wherever it
    // is.
    if (place == HealthBarPlace::BesideNumber) // the pill then reaches over the player
        score.scoreChangeTemplate.Change([](JambooScoreChange& change) { change.scoreReach = 0.5f; });
    ShapeImage& track = place == HealthBarPlace::BesideNumber ? AddTrackBeside(*score.scoreboard, playerIndex)
                                                              : AddTrackBelow(*score.scoreboard, playerIndex);
    return track.object().Add<HealthBarController>([&](HealthBarController& bar) {
        bar.progressBar =
            AddProgressBar(track, {.amount = 1, .trackColor = Look::ink, .place = Stretched(6)});
        // Upper limits of what is left: with 5 lives, 1 is red, 2 takes the middle color and 3 or
        // more are white.
        bar.colorStages = {{0.2f, Look::red}, {0.4f, Look::levels[2]}, {1, white}};
    });
}

} // namespace Bomblin
