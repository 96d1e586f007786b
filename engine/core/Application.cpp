#include "engine/core/Application.h"

#include "engine/core/Time.h"

#include <algorithm>
#include <utility>

static constexpr double secondsForUnfinishedWork = 5;

void Application::SetFocus(bool hasFocus) {
    if (std::exchange(hasFocus_, hasFocus) != hasFocus)
        focusChanged.Raise(hasFocus);
}

void Application::SetPaused(bool isPaused) {
    if (std::exchange(isPaused_, isPaused) != isPaused)
        pauseChanged.Raise(isPaused);
}

void Application::Quit() {
    if (std::exchange(isQuitting_, true))
        return;
    latestEnd_ = Now().realSeconds() + secondsForUnfinishedWork;
    quitting.Raise();
}

Lifetime Application::DelayQuit() {
    std::erase_if(unfinishedWork_, [](const CancellationToken& work) { return work.HasEnded(); });
    Lifetime work;
    unfinishedWork_.push_back(work);
    return work;
}

bool Application::MayEnd() const {
    return isQuitting_
        && (std::ranges::all_of(unfinishedWork_, &CancellationToken::HasEnded)
            || Now().realSeconds() >= latestEnd_);
}
