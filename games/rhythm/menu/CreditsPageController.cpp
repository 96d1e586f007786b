/*
 * Fills the credits list from the config once, at start, and fades the page in and out. The back
 * button only raises an event, which the main coordinator answers with Dismiss. Present and
 * Dismiss share one busy flag, so a call made while either runs ends at once without a change.
 */
#include "games/rhythm/menu/CreditsPageController.h"

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/ui/UIRectangle.h"
#include "games/rhythm/ui/VibrationManager.h"

#include <fmt/format.h>

namespace Rhythm {

static constexpr float spaceAtTop = 20;
static constexpr float spaceAfterTitle = 10;
static constexpr float spaceAfterSection = 27;

void CreditsPageController::OnStart() {
    GenerateContent();
    backButton->clicked.Subscribe(*this, [this] {
        VibrationManager::OnBackButtonClick();
        BackButtonClicked.Raise();
    });
}

// Two sections make nine objects: the space at the top, then a title, a space, a paragraph and a
// space for each.
void CreditsPageController::GenerateContent() {
    AddSpacing(spaceAtTop);
    for (const CreditsConfigSection& section : creditsConfig.sections) {
        titleTemplate.Instantiate(*creditsContentContainer).SetText(section.title);
        AddSpacing(spaceAfterTitle);
        paragraphTemplate.Instantiate(*creditsContentContainer)
            .SetText(fmt::format("{}", fmt::join(section.lines, "\n")));
        AddSpacing(spaceAfterSection);
    }
}

void CreditsPageController::AddSpacing(float height) {
    spacingTemplate.Instantiate(*creditsContentContainer).SetSize(Axis::Vertical, height);
}

Task<void> CreditsPageController::Present(bool instantly) {
    if (transition_.IsSet())
        co_return;
    const Lifetime running = transition_.Set();
    GoActive();
    co_await creditsAnimationController->TransitFromHiddenToCredits(instantly);
}

Task<void> CreditsPageController::Dismiss(bool instantly) {
    if (transition_.IsSet())
        co_return;
    const Lifetime running = transition_.Set();
    co_await creditsAnimationController->TransitFromCreditsToHidden(instantly);
    // Only after the fade, so that the page can still be seen while it goes.
    GoInactive();
}

} // namespace Rhythm
