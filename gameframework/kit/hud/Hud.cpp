/*
 * Lays out the panels of the HUD and offers them as templates: score, clock, level and the scores
 * that pop up in the world. The builders in the unnamed namespace make a canvas with a pill or
 * panel and hand its parts to the component that works with them. The controllers of score and
 * level get their panel as a template, while the clock and the score of a rival are wired to a
 * finished panel. Sizes shared by the panels come from the constants of Hud and Look.
 */
#include "gameframework/kit/hud/Hud.h"

#include "engine/audio/AudioSource.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Elements.h"
#include "gameframework/kit/hud/HudCanvas.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/hud/Levelbar.h"
#include "gameframework/kit/hud/PopScore.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/Scoreboard.h"
#include "gameframework/kit/hud/TimeController.h"
#include "gameframework/kit/hud/Timer.h"

namespace {

constexpr int hudOrder = 10;          // over everything that is played with
constexpr int floatingScoreOrder = 2; // below new targets, which matter more
constexpr float highestScore = 1.53f; // below the panels
constexpr glm::vec2 safeEdge(Look::safeX, Look::safeY);

Pill AddNumber(Canvas& canvas, const char* text, float size, const Color& color, const Place& place) {
    return AddPill(canvas,
        {.text = text,
            .size = size,
            .color = color,
            .height = Hud::height,
            .inside = Hud::inside,
            .place = place});
}

// Score and PlayerScore both lead here, with their own place and colours; the Scoreboard is added
// to the object passed in.
Scoreboard& BuildScoreboardAt(
    SceneObject& object, const Place& place, const Color& color, const Color& background) {
    Canvas& canvas = AddHudCanvas(object, hudOrder);
    const Pill pill = AddNumber(canvas, "0", Look::scoreText, color, place);
    pill.surface->color = background;
    // The locals are captured by reference, so the callback has to run inside Add.
    return object.Add<Scoreboard>([&](Scoreboard& board) {
        board.canvas = canvas;
        board.scoreLabel = pill.label;
        board.background = pill.surface;
    });
}

Scoreboard& BuildScoreboard(SceneObject& object) {
    return BuildScoreboardAt(object, TopLeft(safeEdge), Look::sun, Look::panel);
}

Timer& BuildTimer(SceneObject& object) {
    Canvas& canvas = AddHudCanvas(object, hudOrder);
    const Pill pill = Hud::AddClock(canvas, TopCenter({0, Look::safeY}));
    return object.Add<Timer>([&](Timer& timer) {
        timer.canvas = canvas;
        timer.timerLabel = pill.label;
        timer.defaultBackground = pill.surface;
    });
}

Levelbar& BuildLevelbar(SceneObject& object) {
    static constexpr float labelWidth = 130; // of the longest text: the bar stays where it is
    static constexpr glm::vec2 barSize(Look::levelBarWidth, Look::levelBarHeight);
    // 96 for the two margins, 130 for the label, then the gap and the bar: the panel keeps this
    // width whatever the text.
    static constexpr float width = 2 * Hud::inside + labelWidth + Look::gap + barSize.x;
    Canvas& canvas = AddHudCanvas(object, hudOrder);
    ShapeImage& panel = AddPanel(canvas, {.place = TopRight(safeEdge, {width, Hud::height})});
    // The component sits on the panel's object, not on the one passed in.
    return panel.object().Add<Levelbar>([&](Levelbar& bar) {
        bar.canvas = canvas;
        bar.background = panel;
        bar.levelLabel = AddLabel(panel,
            {.text = "LV1",
                .size = Look::buttonText,
                .alignment = HorizontalAlignment::Left,
                .place = MiddleLeft({Hud::inside, 0}, {labelWidth, Hud::height})});
        // Measured from the right edge, so the bar keeps the same margin there as the label has at
        // the left.
        bar.fillImage = AddProgressBar(panel, {.place = MiddleRight({Hud::inside, 0}, barSize)});
        bar.audioSource = panel.object().Add<AudioSource>();
    });
}

} // namespace

namespace Hud {

Template<ScoreController> Score() {
    return {"ScoreController", [](SceneObject& object) -> ScoreController& {
                object.tag = "ScoreController";
                return object.Add<ScoreController>([](ScoreController& score) {
                    // Just the recipe is stored here; the board itself is left to the controller.
                    score.scoreboardTemplate = {"Scoreboard", BuildScoreboard};
                });
            }};
}

Template<ScoreController> PlayerScore(int playerIndex) {
    Template<ScoreController> score = Score();
    // Change works on the controller that Score describes: its scoreboard is set directly, built
    // on the controller's own object. Index 0 goes to the left, other values to the right.
    score.Change([playerIndex](ScoreController& controller) {
        controller.scoreboard = playerIndex == 0
            ? BuildScoreboardAt(controller.object(), TopLeft(safeEdge), Look::ink, Look::sun)
            : BuildScoreboardAt(controller.object(), TopRight(safeEdge), white, Look::magenta);
    });
    return score;
}

Pill AddClock(Canvas& canvas, const Place& place) {
    return AddPill(canvas,
        {.text = "00:00",
            .size = Look::clockText,
            .height = height,
            .inside = inside,
            .place = place,
            .name = "Clock"});
}

Template<TimeController> Clock() {
    return {"TimeController", [](SceneObject& object) -> TimeController& {
                object.tag = "Timer";
                // The timer is a child object, finished before the TimeController that needs it is
                // added.
                Timer& timer = BuildTimer(object.Add("Timer"));
                AudioSource& audioSource = object.Add<AudioSource>();
                return object.Add<TimeController>([&](TimeController& time) {
                    time.timer = timer;
                    time.audioSource = audioSource;
                    time.fastTickEffect = Sound("last-seconds-tick");
                    time.showHurryColor = true;
                });
            }};
}

Template<LevelController> Level() {
    return {"LevelController", [](SceneObject& object) -> LevelController& {
                return object.Add<LevelController>([](LevelController& level) {
                    level.levelboardTemplate = {"Levelbar", BuildLevelbar};
                    // The colour at index 0 belongs to level 0, which is shown as 1; a game with
                    // more levels than colours gets the last one again from LevelController.
                    level.fillColors.assign(std::begin(Look::levels), std::end(Look::levels));
                });
            }};
}

Template<PopScore> FloatingScore() {
    return {"PopScore", [](SceneObject& object) -> PopScore& {
                TextRenderer& text = object.Add<TextRenderer>([](TextRenderer& added) {
                    added.order = floatingScoreOrder;
                    // Look gives pixels, but this text stands in the world, so size and outline
                    // are divided alike.
                    added.style.size = Look::popScoreText / Look::pixelsPerUnit;
                    added.paint.outline = Look::textOutline / Look::pixelsPerUnit;
                });
                return object.Add<PopScore>([&](PopScore& pop) {
                    pop.scoreLabel = text;
                    pop.negativeColor = Look::red;
                    pop.fades = true;
                    pop.highest = highestScore;
                });
            }};
}

} // namespace Hud
