/*
 * Fetches the recent games from the backend behind a cover of clouds and lists them row by row.
 * BuildHistoryScene creates the widgets and hands them to the driver, whose start sets off the
 * loading: fetch, uncover, play the title's motion, add the rows. Meanwhile each frame scrolls the
 * list by the vertical axis, and the back button leaves the scene once.
 */
#include "games/jump/skipnik/stats/JumpRopeHistoryDriver.h"

#include "backend/ParseGraphQLManager.h"
#include "engine/async/Stream.h"
#include "engine/async/TaskGroups.h"
#include "engine/async/Waits.h"
#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/Logger.h"
#include "foundation/ui/KeyboardController.h"
#include "games/jump/AddMotion.h"
#include "games/jump/skipnik/SkipnikScenes.h"
#include "games/jump/skipnik/animals/Animals.h"
#include "games/jump/skipnik/art/CloudScreen.h"
#include "games/jump/skipnik/stats/JumpRopeHistoryEntry.h"

#include <algorithm>
#include <string>

namespace JumpRope {

constexpr std::chrono::days historyLength(30);
constexpr float rowIntervalSeconds = 0.25f;
constexpr float longestCoverSeconds = 3;
constexpr float keyScrollSpeed = 1200; // pixels a second

// The try block spans the whole coroutine, so a failed request ends as an empty list and a log
// line. An answer without data gives an empty list too, and the callers need no error path.
Task<std::vector<JumpRopeHistoryDriver::GameSession>> JumpRopeHistoryDriver::FetchSessions() try {
    const auto answer = co_await First(
        ParseGraphQLManager::instance().GetRecentJumpRopeSessions(DateTime::LocalNow() - historyLength));
    std::vector<GameSession> sessions;
    if (answer.data)
        sessions = answer.data->recent.nodes();
    co_return sessions;
} catch (const std::exception& error) {
    Logger::Log("The history is unknown: " + std::string(error.what()));
    co_return std::vector<GameSession>();
}

// The clouds wait for the answer, but not long if the backend is slow to fail: the way back is behind them.
Task<void> JumpRopeHistoryDriver::LoadHistorySessions() {
    const Task<std::vector<GameSession>> sessions = FetchSessions();
    // Whichever ends first lifts the clouds: an answer after 1 s lifts them then, one that needs 8
    // s finds them gone since 3 s.
    co_await First(sessions, Delay(longestCoverSeconds));
    co_await cloudScreen->Unmask();
    transitionController->Play();
    // The same task is awaited a second time, now for its result. If the delay has won, the
    // waiting goes on here with the screen uncovered and the back button in reach.
    co_await ShowSessions(co_await sessions);
}

Task<void> JumpRopeHistoryDriver::ShowSessions(std::vector<GameSession> sessions) {
    if (emptyNote)
        emptyNote->SetActive(sessions.empty());
    for (const GameSession& session : sessions) {
        // The rows come in one after another: ten sessions take 2.5 s.
        co_await Delay(rowIntervalSeconds);
        // These fields are optional and are dereferenced below, so a session that lacks one gets
        // no row.
        if (!session.startAt || !session.endAt || !session.jumpRopeInfo)
            continue;
        const auto& info = *session.jumpRopeInfo;
        // A missing second id becomes an empty string, which the row takes as a game for one.
        historyEntryTemplate.Instantiate(*contentRoot)
            .Initialize(info.characterId0, info.characterId1.value_or(""), int(info.jumpCount),
                float(info.calorie), *session.startAt, *session.endAt);
    }
}

void JumpRopeHistoryDriver::OnFrame() {
    if (VerticalAxis() == 0)
        return;
    UIRectangle& content = *list->content;
    // How far the content sticks out of the list: 2000 pixels in a list of 800 can scroll by 1200.
    // Content shorter than the list gives 0, which also keeps the upper bound of the clamp from
    // falling below the lower one.
    const float farthest = std::max(0.0f, content.size().y - list->rectangle().size().y);
    // An offset of 0 is the top of the list, so a positive axis reduces it. At 60 frames a second
    // a fully held key moves 20 pixels a frame.
    const float scrolled =
        content.anchoredPosition().y - VerticalAxis() * keyScrollSpeed * Now().frameSeconds();
    content.SetAnchoredPosition({content.anchoredPosition().x, std::clamp(scrolled, 0.0f, farthest)});
}

void JumpRopeHistoryDriver::BackButtonClicked() {
    // The flag lets the first click through, so that further clicks during the change of scene
    // don't start another.
    if (!isLeaving_)
        LeaveForHome(*gameConfig);
    isLeaving_ = true;
}

void BuildHistoryScene(SceneObject& scene) {
    Canvas& screen = AddScreen(scene, {.name = "History"});
    JumpRopeHistoryDriver& driver = scene.Add<JumpRopeHistoryDriver>();
    driver.gameConfig = MakeGameConfig();
    // The template takes the config as it is now, so gameConfig must be set before this line.
    driver.historyEntryTemplate = JumpRopeHistoryEntry::StandardTemplate(driver.gameConfig);
    driver.cloudScreen = CloudScreen::AddTo(scene);

    AddPanel(screen, {.color = Look::grass, .cornerRadius = 0});
    driver.list = AddScrollView(
        screen, {.padding = {.bottom = Look::safeY}, .place = Stretched(Look::safeX, 200, Look::safeX, 0)});
    driver.contentRoot = driver.list->content->object();
    driver.emptyNote =
        AddLabel(*driver.list, {.text = Localized("skipnik_history_empty"), .name = "Empty"}).object();
    // Hidden until ShowSessions knows whether there is anything to list.
    driver.emptyNote->SetActive(false);
    Label& title = AddLabel(screen,
        {.text = Localized("skipnik_history_title"),
            .size = Look::headingText,
            .place = TopCenter({0, Look::safeY + 10})});
    driver.transitionController = screen.object().Add<EffectSequence>();
    // The title grows from 0.8 to full size when LoadHistorySessions plays the sequence, after the
    // clouds have opened.
    AddMotion(*driver.transitionController, LocalScaleOf(title.object()), glm::vec3(0.8f), glm::vec3(1),
        Look::screenFadeSeconds, Easing::OutBack);
    Button& back = AddRoundButton(screen,
        {.icon = "back", .place = TopLeft({Look::safeX, Look::safeY}), .name = "Back", .onClick = [&driver] {
             driver.BackButtonClicked();
         }});
    screen.object().Add<KeyboardController>([&](KeyboardController& keys) {
        keys.buttons = {{back, 0}};
        keys.onEscapeButton = back;
    });
}

} // namespace JumpRope
