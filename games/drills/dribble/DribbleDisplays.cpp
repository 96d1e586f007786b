/*
 * Builds what the dribble drills show over the picture and ties it to the controller and the rule.
 * The counter's screen, the box around the ball and the reminder all start hidden. StartCounter
 * reveals the first through its timer, and Reminder switches its words in each frame, following
 * the rule. The disc listens to the controller's event and so moves with every bounce.
 */
#include "games/drills/dribble/DribbleDisplays.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/Timer.h"
#include "games/drills/dribble/DribbleController.h"
#include "games/drills/dribble/DribbleDrillRule.h"

namespace DribbleDrill {

namespace {

constexpr int counterOrder = 100; // over the set-up's veil
constexpr int reminderOrder = 10;
constexpr float discSize = 400;
constexpr glm::vec2 discPlace(-690, -60); // clear of the player and the ball
constexpr float reminderPatience = 1.5f;  // seconds

class Reminder : public Component {
public:
    Ref<DribbleDrillRule> rule;
    Ref<SceneObject> words;

private:
    void OnFrame() override {
        // Any frame without waiting starts the time again from 0, so only an unbroken wait of more
        // than 1.5 seconds brings up the words.
        waitingSeconds_ = rule->IsWaitingForDribble() ? waitingSeconds_ + Now().frameSeconds() : 0;
        words->SetActive(waitingSeconds_ > reminderPatience);
    }

    float waitingSeconds_ = 0;
};

void PunchAtEveryBounce(DribbleController& counter, SceneObject& disc) {
    counter.dribbleCountUpdated.Subscribe(disc, [&disc](int) {
        // The disc jumps to its largest size and then shrinks back, so a bounce in the middle of
        // the animation still shows.
        disc.transform().SetLocalScale(glm::vec3(1.15f));
        Animate(LocalScaleOf(disc), glm::vec3(1),
            {.seconds = Look::scorePunchSeconds, .easing = Easing::OutCubic});
    });
}

// Two bars that meet in a corner of the box, a little outside of it.
void AddCorner(UIRectangle& box, glm::vec2 corner, float edge, const Color& color) {
    constexpr float length = 46, width = 12, margin = 27;
    // Maps 0 and 1 to -1 and 1: the corner (0, 1) gives (-1, 1), which is left and up.
    const glm::vec2 outwards = 2.0f * corner - 1.0f;
    // The edge thickens a bar on all sides. With an edge of 2, the bar of 46 by 12 becomes 50 by
    // 16 and moves out from 27 to 29.
    for (const glm::vec2 size : {glm::vec2(length, width), glm::vec2(width, length)})
        AddPanel(box,
            {.color = color, .place = {corner, corner, corner, outwards * (margin + edge), size + 2 * edge}});
}

} // namespace

DribbleController& AddDribbleCounter(SceneObject& game) {
    SceneObject& object = game.Add("DribbleCounter");
    Canvas& canvas = AddScreen(object, {.order = counterOrder});
    // The timer is added to this same object, so activating the timer's object shows the whole
    // screen, and deactivating it at the end hides it.
    canvas.object().SetActive(false);
    ShapeImage& disc =
        AddPanel(canvas, {.color = Look::sun, .place = Center(discPlace, glm::vec2(discSize))});
    disc.takesInput = false;

    Timer& timer = canvas.object().Add<Timer>();
    timer.canvas = canvas;
    timer.defaultBackground = disc;
    timer.timerLabel = AddLabel(disc, {.size = 180, .color = Look::ink, .place = Stretched()});

    // Sits on the parent of the canvas, which stays active, so that it can still watch the
    // dribbling when the screen is hidden.
    DribbleController& counter = object.Add<DribbleController>();
    counter.timer = timer;
    counter.audioSource = object.Add<AudioSource>();
    counter.fastTickEffect = Sound("last-seconds-tick");
    counter.endText = "GO!";
    counter.beginTextLabel = AddLabel(canvas,
        {.text = Localized("dribble_to_begin"),
            .size = Look::scoreText,
            .outline = Look::textOutline,
            .place = TopStrip(160, 110, Look::safeX)})
                                 .object();
    PunchAtEveryBounce(counter, disc.object());
    return counter;
}

UIRectangle& AddAspectFitContainer(ElementParent view) {
    UIRectangle& container = AddGroup(view, {.name = "AspectFitContainer"});
    container.object().Add<AspectRatioFitter>().aspectRatio = 16.0f / 9;
    return container;
}

UIRectangle& AddBallHintBox(UIRectangle& container) {
    UIRectangle& box = AddGroup(container,
        {.place = {.anchorMin = {0, 0}, .anchorMax = {0, 0}, .size = {1, 1}}, .name = "BallHintBox"});
    box.object().SetActive(false);
    // The larger ink bars come first, so that the white ones lie over them and leave a dark rim.
    // Two colors, four corners and two bars make 16 panels.
    for (const auto& [edge, color] : {std::pair(Look::casing, Look::ink), std::pair(0.f, white)})
        for (const glm::vec2 corner : {glm::vec2(0, 0), glm::vec2(0, 1), glm::vec2(1, 0), glm::vec2(1, 1)})
            AddCorner(box, corner, edge, color);
    return box;
}

void AddDribbleReminder(SceneObject& game, DribbleDrillRule& rule) {
    Canvas& canvas = AddScreen(game, {.name = "DribbleReminder", .order = reminderOrder});
    const Pill words = AddPill(canvas,
        {.text = Localized("dribble_keep_going"),
            .size = Look::headingText,
            .height = Hud::height,
            .inside = Hud::inside,
            .place = BottomCenter({0, Look::safeY})});
    words.surface->object().SetActive(false);
    // Belongs on the canvas and not on the words: those are inactive most of the time, and a
    // component there could not wake them.
    Reminder& reminder = canvas.object().Add<Reminder>();
    reminder.rule = rule;
    reminder.words = words.surface->object();
}

} // namespace DribbleDrill
