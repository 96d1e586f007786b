/*
 * Runs the instruction screen: plays the video, changes the text along with it and decides when
 * the button to go on appears. The player's events drive it. A start sets the text, an end stores
 * that the video was seen and plays it again, and a failure puts all the lines in its place. The
 * button shows at once if the store says the video was seen before.
 */
#include "gameframework/ingame/setup/SetupInstructionView.h"

#include "engine/core/ProcessValue.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/SetupInstructionVideoStore.h"

#include <fmt/ranges.h>

static ProcessValue<std::optional<SetupInstructionType>> lastInstructionType; // whose video has started

bool SetupInstructionView::ShouldShowSetupInstructionView(SetupInstructionType type) {
    // An empty optional equals no type, so until a video has started each applicable type is due.
    return type != SetupInstructionType::NotApplicable && *lastInstructionType != type;
}

void SetupInstructionView::OnStart() {
    const bool isFirstTime = !SetupInstructionVideoStore::LoadFromLocal(instructionType).viewedBefore;
    Analytics::TrackShowSetupInstruction(instructionType, isFirstTime);
    if (skipButton)
        Forget(TrackSkip(isFirstTime));

    const auto video = SetupInstructionTypeExtensions::VideoPath(instructionType);
    if (!video || !mediaPlayer)
        return ShowSkipButton(true);
    UpdateSkipButton();
    // Subscribes before opening, so that no event raised while opening is missed.
    mediaPlayer->started.Subscribe(*this, [this] {
        lastInstructionType->emplace(instructionType);
        SetupInstructionTextAtVideoStart();
    });
    mediaPlayer->finished.Subscribe(*this, [this] { HandleFinishedVideo(); });
    mediaPlayer->failed.Subscribe(*this, [this](const std::string&) { DoWithoutVideo(); });
    mediaPlayer->Open(video->string());
}

// Waits for one click, so later ones aren't reported. The flag is handed in because the store may
// change before the click. The time is cut to whole seconds, 7.9 to 7.
Task<void> SetupInstructionView::TrackSkip(bool isFirstTime) {
    const double startTime = Now().realSeconds();
    co_await skipButton->clicked.Next();
    const int duration = int(Now().realSeconds() - startTime);
    Analytics::TrackSkipSetupInstruction(instructionType, isFirstTime, duration);
}

void SetupInstructionView::HandleFinishedVideo() {
    // Has to be saved first, as the button's state is read back from the store.
    SetupInstructionVideoStore {instructionType, true}.SaveToLocal();
    UpdateSkipButton();
    mediaPlayer->Play(); // from the beginning
}

void SetupInstructionView::DoWithoutVideo() {
    mediaPlayer->object().SetActive(false);
    ShowSkipButton(true);
    if (!instructionText)
        return;
    const auto lines = SetupInstructionTypeExtensions::Instructions(instructionType);
    instructionText->SetText(fmt::format("{}", fmt::join(lines, "\n")));
    instructionText->rectangle().SetAnchoredPosition({0, 400}); // where the video would be
}

void SetupInstructionView::UpdateSkipButton() {
    ShowSkipButton(SetupInstructionVideoStore::LoadFromLocal(instructionType).viewedBefore);
}

void SetupInstructionView::ShowSkipButton(bool isShown) {
    if (!skipButton)
        return;
    skipButton->object().SetActive(isShown);
    if (isShown)
        Select(skipButton->object());
}

// Each line is shown for the same part of the video.
void SetupInstructionView::SetupInstructionTextAtVideoStart() {
    if (!instructionText)
        return;
    // Drops the calls left from an earlier start, or the lines of two runs would mix.
    CancelCalls();
    const auto lines = SetupInstructionTypeExtensions::Instructions(instructionType);
    instructionText->SetText(lines.empty() ? "" : lines.front());
    // Three lines over 12 s get 4 s each: the first at once, the others after 4 and 8 s.
    const double secondsForLine = mediaPlayer->length() / double(lines.size());
    for (std::size_t i = 1; i < lines.size(); ++i)
        CallAfter(
            float(secondsForLine * double(i)), [this, line = lines[i]] { instructionText->SetText(line); });
}
