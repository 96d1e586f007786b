/*
 * Builds the objects of the level summary and fills the refs that JumpLevelSummaryView works with.
 * StandardTemplate adds the model and the keyboard controller first, since the later steps use
 * them, then the result with its entrance effects, the thumbnail and the buttons. Most taps are
 * published on the model for whoever opened the view; sharing and downloading are done by the view
 * itself. What depends on the run, such as which buttons show, is left to the view.
 */
#include "engine/async/Task.h"
#include "engine/core/Rect.h"
#include "engine/motion/Easing.h"
#include "engine/motion/EffectSequence.h"
#include "engine/motion/Property.h"
#include "engine/render/text/Font.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "gameframework/ingame/summary/Confetti.h"
#include "gameframework/ingame/summary/GameSummaryTemplate.h"
#include "gameframework/views/GameBackground.h"
#include "games/jump/AddMotion.h"
#include "games/jump/bunnyhop/art/Effects.h"
#include "games/jump/bunnyhop/selection/LevelNameLabel.h"
#include "games/jump/bunnyhop/stars/JumpMetricsView.h"
#include "games/jump/bunnyhop/stars/StarsController.h"
#include "games/jump/bunnyhop/summary/JumpLevelSummaryView.h"

#include <vector>

namespace BunnyHop {

// How the summary of a level looks.

namespace {

using GameSummaryTemplate::scoreMiddle;

void AddResult(JumpLevelSummaryView& view) {
    // The stars and the sign for a lost run share this place. Both are built, and ShowRecord makes
    // one of them active.
    constexpr glm::vec2 starsPosition(scoreMiddle, 150);
    Label& name = AddLabel(view,
        {.text = "",
            .size = Look::clockText,
            .place = Center(GameSummaryTemplate::aboveTheScore),
            .name = "Name"});
    view.currentLevelNameLocalizedString = ShowLevelName(name, "bunny_hop_level");
    // Being animated, this row shows only counts that have a sequence, 0.5 to 3. With 0 it stays
    // as built, with empty stars.
    view.starsController = AddStars(view, {.size = 220, .animate = true, .position = starsPosition});
    // Only the object is kept, because the view just shows or hides the sign and its text never
    // changes.
    view.gameOverSign = AddLabel(view,
        {.text = Localized("bunny_hop_time_is_up"), .size = Look::scoreText, .place = Center(starsPosition)})
                            .object();
    view.recordMetricView = AddMetrics(view, {.position = {scoreMiddle, -40}});

    // The pivot is the middle of the top edge, so the top stays at -108 and the column grows
    // downwards when a note is added.
    LineLayout& notes = AddColumn(view,
        {.spacing = 20, .place = {.pivot = {0.5f, 1}, .position = {scoreMiddle, -108}}, .name = "Notes"});
    view.newRecordText = AddPill(notes,
        {.text = Localized("bunny_hop_new_record"),
            .icon = "trophy",
            .size = Look::tileText,
            .background = Look::record,
            .height = 92,
            .inside = Look::smallButtonInside})
                             .surface->object();
    // As a goal this row starts with the words for the next star and shows the fruit needed
    // without a total.
    view.nextMetricView = AddMetrics(notes, {.isGoal = true, .size = Look::bodyText});
}

// Prepares three sequences and plays none. The view plays the first when it starts, and then the
// one for winning or losing once it knows the record.
void AddEntrances(JumpLevelSummaryView& view) {
    constexpr float seconds = 0.5f;
    SceneObject& confetti = AddGroup(view, {.name = "Confetti"}).object();
    confetti.Add<Confetti>().clearArea = Rect::FromCenter({scoreMiddle, 80}, {700, 720});
    // Stays off until the win sequence turns it on.
    confetti.SetActive(false);
    // Has to come before the motions, which take the level name, the stars and the sign from the
    // view's refs.
    AddResult(view);

    view.initialTransitionFeedbacks = AddFeedbacks(view.object());
    // OutBack goes a little beyond the full size before it settles.
    AddMotion(*view.initialTransitionFeedbacks, LocalScaleOf(view.currentLevelNameLocalizedString->object()),
        glm::vec3(0.8f), glm::vec3(1), seconds, Easing::OutBack);
    view.winFeedbacks = AddFeedbacks(view.object());
    // The model is read when the sequence plays, not while the template is built, when isHighScore
    // may not be set yet.
    AddCall(*view.winFeedbacks, 0,
        [&view, &confetti] { confetti.SetActive(view.viewModel->isHighScore.value()); });
    AddMotion(*view.winFeedbacks, LocalScaleOf(view.starsController->object()), glm::vec3(0.5f), glm::vec3(1),
        seconds, Easing::OutBack);
    view.loseFeedbacks = AddFeedbacks(view.object());
    AddMotion(*view.loseFeedbacks, LocalScaleOf(*view.gameOverSign), glm::vec3(0.5f), glm::vec3(1), seconds,
        Easing::OutBack);
}

// Needs view.viewModel to be set. The handlers capture the model itself by reference, not the
// local name, so they stay valid after this function returns while the model exists.
void AddButtons(JumpLevelSummaryView& view, KeyboardController& keys) {
    JumpLevelSummaryViewModel& model = *view.viewModel;
    LineLayout& row =
        AddRow(view, {.spacing = Look::buttonGap, .place = Center({0, -393}), .name = "Buttons"});
    // Called twice, because a replay button cannot change its kind later: it is the main button
    // after a lost run, but the second choice after a completed one. ShowButtons shows one of the
    // two.
    const auto addReplay = [&](ButtonKind kind) -> Button& {
        return AddButton(row,
            {.label = Localized("button_play_again"),
                .icon = "replay",
                .kind = kind,
                .name = "Replay",
                .onClick = [&model] { model.onTapReplayButton.Publish(); }});
    };
    // The blank label is filled by ShowButtons, through the localized string kept below. After the
    // last level there is no name to set, and the button is hidden.
    view.nextLevelButton =
        AddButton(row, {.label = " ", .icon = "play", .name = "NextLevel", .onClick = [&model] {
                            model.onTapNextLevelButton.Publish();
                        }});
    view.nextLevelNameLocalizedString = ShowLevelName(*view.nextLevelButton->label, "bunny_hop_next_level");
    view.replayButtonLose = addReplay(ButtonKind::Primary);
    view.replayButtonWin = addReplay(ButtonKind::Plain);
    // The task is started and left to run, as a tap handler cannot wait for it. ShareVideo
    // disables the button meanwhile.
    view.shareVideoButton = AddRoundButton(
        row, {.icon = "share", .kind = ButtonKind::Plain, .size = Look::buttonHeight, .onClick = [&view] {
                  Forget(view.ShareVideo());
              }});
    view.saveVideoButton = AddRoundButton(
        row, {.icon = "download", .kind = ButtonKind::Plain, .size = Look::buttonHeight, .onClick = [&view] {
                  Forget(view.DownloadVideo());
              }});
    Button& close = AddRoundButton(
        view, {.icon = "close", .place = TopLeft({Look::safeX, Look::safeY}), .onClick = [&model] {
                   model.onTapCloseButton.Publish();
               }});

    // The main button comes first when it is known, and the thumbnail has place 3.
    keys.initialSortOrder = -1;
    // Escape does the same as a tap on the close button.
    keys.onEscapeButton = close;
    // The next level button and the replay button for a lost run are left out. ShowButtons
    // registers the one that is the main button, with the initial order -1, which puts it before
    // all of these.
    for (const KeyboardControlButton& entry : std::vector<KeyboardControlButton> {
             {view.replayButtonWin, 0}, {view.shareVideoButton, 1}, {view.saveVideoButton, 2}, {close, 4}})
        keys.RegisterButton(entry);
}

} // namespace

Template<JumpLevelSummaryView> JumpLevelSummaryView::StandardTemplate() {
    return ViewTemplate<JumpLevelSummaryView>({.name = "LevelSummary"}, [](JumpLevelSummaryView& view) {
        view.disableViewsUnderneath = true; // the map stays hidden when a dialog above is closed
        // Must come before AddButtons, which dereferences the model at once.
        view.viewModel = view.object().Add<JumpLevelSummaryViewModel>();
        // Portrait takes over the landscape setting, so both orientations are scaled alike.
        view.object().Add<WholeScreenScaler>([](auto& scaler) { scaler.portrait = scaler.landscape; });
        KeyboardController& keys = view.object().Add<KeyboardController>();
        keys.followsLayout = true;
        keys.keepsSelection = true;
        view.background = AddGameBackground(view, WithFigure::No);
        // A scale of -1 in x mirrors the background.
        view.background->transform().SetLocalScale({-1, 1, 1}); // the circle is on the left

        AddEntrances(view);
        view.thumbaialImage = GameSummaryTemplate::AddThumbnail(view, view,
            GameSummaryTemplate::besideTheScore, [&view] { view.viewModel->onTapThumbnail.Publish(); });
        view.tooltip = AddLabel(view,
            {.text = Localized("summary_privacy_tooltip"),
                .size = Look::smallText,
                .weight = FontWeight::Bold,
                .place = Center({442, -216})})
                           .object();
        // Passes on the keyboard controller added above, so that the buttons and the view's later
        // registration share one order.
        AddButtons(view, keys);
    });
}

} // namespace BunnyHop
