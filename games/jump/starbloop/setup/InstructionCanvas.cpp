/*
 * Puts the words of a match's opening on the screen and takes them away again. AddTo builds the
 * canvas and fills its refs; after that, two bindings drive it. SetupBirdsBinding splits the width
 * into lanes whose labels follow each bird's state, and SetupLevelStateBinding swaps the messages
 * as the level's state moves on. AskToStay hides the separators that exist by then, so the lanes
 * have to be bound before the birds are repositioned.
 */
#include "games/jump/starbloop/setup/InstructionCanvas.h"

#include "engine/input/Keys.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/ui/interaction/FocusScope.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "games/jump/starbloop/Bird.h"

#include <string>

namespace FlappyJump {

// The three messages share this one spot and take turns there. The box is 1.3 times as high as the
// text, so size 250 gets 325, and a long translation shrinks to fit the 1500 of width.
static GroupOpacity& AddMessage(ElementParent parent, const char* key, float size, const Color& color) {
    Label& label = AddLabel(parent,
        {.text = Localized(key),
            .size = size,
            .color = color,
            .outline = Look::textOutline,
            .place = Center({0, 345}, {1500, 1.3f * size})}); // between the camera's notice and the faces
    label.shrinksToFit = true;
    label.takesInput = false;
    GroupOpacity& message = label.object().Add<GroupOpacity>(); // fades the ink edge, too
    message.alpha = 0;
    return message;
}

InstructionCanvas& InstructionCanvas::AddTo(SceneObject& parent) {
    Canvas& screen = AddScreen(parent, {.name = "Instructions", .order = -1});
    screen.object().Add<FocusScope>();
    screen.object().Add<ArrowNavigation>(); // nothing has the focus, or a second Return would leave the game
    screen.object().Add<WholeScreenScaler>([](auto& scaler) { scaler.portrait = scaler.landscape; });
    InstructionCanvas& canvas = screen.object().Add<InstructionCanvas>();
    // SetupBirdsBinding divides this width of 1920 among the lanes.
    canvas.playerTextContainer = AddGroup(screen, {.place = Center({}, {1920, 1080}), .name = "Lanes"});
    canvas.playerTextLocalizationFormat = Localized("starbloop_player");
    canvas.setupText = AddMessage(screen, "starbloop_jump_when_ready", Look::clockText, white);
    // The one message that shows from the start; the others wait at opacity 0 for the level's
    // state.
    canvas.setupText->alpha = 1;
    canvas.stayPositionText = AddMessage(screen, "starbloop_jump_to_rise", Look::clockText, white);
    canvas.goText = AddMessage(screen, "starbloop_go", 250, Look::lime);
    // The close button hangs below this group, so hiding the group takes the button along.
    canvas.gameSetupViewGO = AddGroup(screen, {.name = "Setup"}).object();
    canvas.closeButton = AddRoundButton(
        *canvas.gameSetupViewGO, {.icon = "close", .place = TopLeft({Look::safeX, Look::safeY})});
    return canvas;
}

void InstructionCanvas::OnStart() {
    closeButton->clicked.Subscribe(*this, [this] { closeDidPress.Publish(); });
}

// Escape goes through the button, so that key and click end in the same closeDidPress. AskToStay
// switches off the button's group, not the button itself, which is why the check asks about the
// scene.
void InstructionCanvas::OnFrame() {
    if (HasKeys(*this) && WentDown(Key::Escape) && closeButton->object().IsActiveInScene())
        closeButton->PressByKey();
}

// ---- Lanes -------------------------------------------------------------------------------------------

void InstructionCanvas::SetupBirdsBinding(const std::vector<Ref<Bird>>& birds) {
    // Positions count from the container's middle. Four birds get lanes 480 wide with left edges
    // at -960, -480, 0 and 480, and the first label stands at -720. Without birds the loop doesn't
    // run and nothing is added.
    const float width = playerTextContainer->size().x;
    const float laneWidth = width / float(birds.size());
    for (int i = 0; i < std::ssize(birds); ++i) {
        const float left = float(i) * laneWidth - width / 2;
        AddPlayerText(*birds[std::size_t(i)], i, left + laneWidth / 2);
        // The first lane's left edge is the container's border, so four lanes need three
        // separators.
        if (i > 0)
            AddSeparator(left);
    }
}

void InstructionCanvas::AddPlayerText(Bird& bird, int index, float middle) {
    const std::string number = std::to_string(index + 1);
    const std::string text = playerTextLocalizationFormat.With("playerIndex", number).Text();
    // A missing translation falls back to the English words, such as "Player 1" for index 0.
    Label& label = AddLabel(*playerTextContainer,
        {.text = text.empty() ? "Player " + number : text,
            .size = Look::headingText,
            .outline = 10,
            .place = BottomCenter({middle, 30})});
    bird.state.Subscribe(label, [&label](Bird::State state) {
        label.color = white.WithAlpha(state == Bird::State::WaitingForPlayer ? 0.5f : 1);
        // Depends on the order of Bird::State: a state that is declared after PlayerPositionReady
        // hides the label.
        label.object().SetActive(state <= Bird::State::PlayerPositionReady);
    });
}

void InstructionCanvas::AddSeparator(float x) {
    constexpr int dashCount = 9;
    constexpr glm::vec2 dash(Look::courtLineWidth, 50);
    LineLayout& line =
        AddColumn(*playerTextContainer, {.spacing = 30, .place = Center({x, -40}), .name = "Separator"});
    for (int i = 0; i < dashCount; ++i)
        AddPanel(line, {.color = white.WithAlpha(0.8f), .place = Center({}, dash)});
    // Kept because separators lie in the lanes' container, which stays active for the labels, so
    // AskToStay must hide them one by one.
    setupSeparators_.push_back(line.object());
}

// ---- Messages ----------------------------------------------------------------------------------------

static Property<float> OpacityOf(GroupOpacity& message) { return PropertyOf(message, &GroupOpacity::alpha); }

static void ShowForAWhile(GroupOpacity& message, float fadeSeconds, float shownSeconds) {
    Animate(OpacityOf(message), 1, {.seconds = fadeSeconds});
    Animate(OpacityOf(message), 0, {.seconds = fadeSeconds, .delay = fadeSeconds + shownSeconds});
}

void InstructionCanvas::SetupLevelStateBinding(const ReactiveProperty<LevelState>& levelState) {
    WhenFirst(levelState, LevelState::RepositionBirds, *this, [this] { AskToStay(); });
    WhenFirst(levelState, LevelState::Playing, *this,
        [this] { ShowForAWhile(*goText, goTextAnimationDuration, goTextDisplayDuration); });
}

void InstructionCanvas::AskToStay() {
    gameSetupViewGO->SetActive(false);
    for (const Ref<SceneObject>& separator : setupSeparators_)
        separator->SetActive(false);

    Animate(OpacityOf(*setupText), 0, {.seconds = setupTextTransitionDuration});
    ShowForAWhile(*stayPositionText, setupTextTransitionDuration, stayPositionTextDisplayDuration);
    // Fade in, pause and fade out as in ShowForAWhile: 0.3 + 1.2 + 0.3 = 1.8 seconds. Keep the two
    // in step, or completion is announced while the text still shows.
    CallAfter(2 * setupTextTransitionDuration + stayPositionTextDisplayDuration,
        [this] { setupAnimationCompleted.Publish(); });
}

} // namespace FlappyJump
