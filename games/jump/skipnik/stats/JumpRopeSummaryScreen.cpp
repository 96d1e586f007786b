/*
 * Shows the results of a game for one or two players until the button is clicked. Building creates
 * both layouts, a large one for a single player and two smaller ones side by side. Initialize
 * fills the layout that suits the number of results and hides the other, and Play then starts the
 * opening sound and waits for the click. Nothing here removes the screen, so that is left to
 * whoever awaits Play.
 */
#include "games/jump/skipnik/stats/JumpRopeSummaryScreen.h"

#include "engine/audio/AudioClip.h"
#include "engine/motion/EffectKinds.h"
#include "engine/motion/Tween.h"
#include "engine/render/text/Font.h"
#include "engine/text/LocalizedString.h"
#include "engine/text/TimeText.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Layout.h"
#include "foundation/text/DateTimeFormatterUtils.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/toys/Toy.h"
#include "gameframework/toys/ToyPose.h"
#include "games/jump/skipnik/art/Meadow.h"
#include "games/jump/skipnik/stats/StatLine.h"

namespace JumpRope {

using SummaryPanel = JumpRopeSummaryScreen::SinglePanel;

// Both positions are offsets from the centre of the parent, which lets the same function lay out
// the large panel and the two small ones.
static SummaryPanel AddSummaryPanel(ElementParent parent, glm::vec2 animal, float animalSize,
    glm::vec2 numbers, float countSize, const Color& color) {
    SummaryPanel panel;
    panel.slot =
        AddGroup(parent, {.place = Center(animal, glm::vec2(animalSize)), .name = "Animal"}).object();

    LineLayout& column = AddColumn(parent, {.spacing = 0, .place = Center(numbers)});
    panel.jumpCountLabel = AddLabel(column, {.text = "", .size = countSize, .color = color, .name = "Jumps"});
    AddLabel(column, {.text = Localized("skipnik_jumps"), .size = Look::tileText});
    LineLayout& details = AddRow(column, {.spacing = Look::buttonGap, .padding = {.top = Look::gap}});
    panel.timeLabel = AddStat(details, "stopwatch", Look::headingText);
    panel.calorieLabel = AddStat(details, "fire", Look::headingText);
    // AddStat returns the label inside its row, so the label's parent is that row, and the unit
    // lands right behind the number.
    AddLabel(*panel.calorieLabel->object().parent(), {.text = Localized("skipnik_kilocalories")});
    return panel;
}

static JumpRopeSummaryScreen& BuildSummary(SceneObject& object, const ConfigRef& config) {
    MakeScreen(object, {.name = "Summary", .order = 20});
    JumpRopeSummaryScreen& screen = object.Add<JumpRopeSummaryScreen>();
    screen.gameConfig = config;
    AddPanel(object, {.color = Look::grass, .cornerRadius = 0});
    screen.dateLabels = {AddLabel(
        object, {.text = "", .weight = FontWeight::Bold, .place = Center({0, 460}), .name = "Date"})};
    SceneObject& forOne = AddGroup(object, {.name = "OnePlayer"}).object();
    SceneObject& forTwo = AddGroup(object, {.name = "TwoPlayers"}).object();
    screen.onePlayerObjects = {forOne};
    screen.twoPlayerObjects = {forTwo};
    // Initialize finds the panels by this order: 0 for a player alone, 1 and 2 for the left and
    // right of a pair. A lone player has the same colour as the first of two.
    screen.panels = {AddSummaryPanel(forOne, {-430, 90}, 640, {340, 70}, Look::heroText, playerColors[0]),
        AddSummaryPanel(forTwo, {-460, 270}, 320, {-460, -100}, 200, playerColors[0]),
        AddSummaryPanel(forTwo, {460, 270}, 320, {460, -100}, 200, playerColors[1])};
    screen.transitionController = object.Add<EffectSequence>();
    // The sequence holds just this sound, which is heard when Play starts it.
    screen.transitionController->Add<SoundStep>().clip = Sound("score-counted");
    screen.closeButton = AddButton(object,
        {.label = Localized("button_ok"),
            .icon = "check",
            .minWidth = 420,
            .place = Center({0, -410}),
            .name = "Close"});
    object.Add<KeyboardController>([&](KeyboardController& keys) {
        keys.buttons = {{screen.closeButton, 0}};
        // Escape is tied to the same button, so it ends Play as a click does.
        keys.onEscapeButton = screen.closeButton;
    });
    return screen;
}

Template<JumpRopeSummaryScreen> JumpRopeSummaryScreen::StandardTemplate(ConfigRef config) {
    return {"Summary",
        [config](SceneObject& object) -> JumpRopeSummaryScreen& { return BuildSummary(object, config); }};
}

void JumpRopeSummaryScreen::Initialize(const std::vector<JumpStats>& stats, const DateTime& startDateTime) {
    for (const Ref<Label>& label : dateLabels)
        label->SetText(DateTimeFormatterUtils::ToLocaleFormat(startDateTime));
    const bool isForTwo = stats.size() > 1;
    // One result goes to panel 0, two go to panels 1 and 2. A third would ask for panel 3, where
    // at() throws. With no results no panel is filled, and the layout for one stays visible with
    // empty numbers.
    for (std::size_t i = 0; i < stats.size(); ++i)
        Populate(stats[i], panels.at(i + (isForTwo ? 1 : 0)));
    // A layout hidden here is not shown again by a later call, so each instance suits one game.
    for (const Ref<SceneObject>& other : isForTwo ? onePlayerObjects : twoPlayerObjects)
        other->SetActive(false);
}

void JumpRopeSummaryScreen::Populate(const JumpStats& stats, const SinglePanel& panel) const {
    panel.jumpCountLabel->SetText(WholeNumberText(stats.jumpCount));
    panel.calorieLabel->SetText(WholeNumberText(stats.calorie));
    if (panel.timeLabel)
        panel.timeLabel->SetText(MinutesText(stats.duration));

    // A copy of the hop pose with its own lift. The animal starts in the waving pose that
    // AddAnimalImage gives it, and the endless tween swings it between the two, 0.35 s for each
    // pass.
    ToyPose cheering = ToyPoses::Hop();
    cheering.lift = 0.08f;
    Toy& animal = *AddAnimalImage(*panel.slot, *gameConfig, stats.characterIndex).toy;
    Animate(PoseOf(animal), cheering,
        {.seconds = 0.35f, .loops = TweenOptions::endless, .loop = Loop::BackAndForth});
}

Task<void> JumpRopeSummaryScreen::Play() {
    transitionController->Play();
    // The task ends with the next click, which makes the length of Play the player's choice.
    co_await closeButton->clicked.Next();
}

} // namespace JumpRope
