/*
 * Shows a camera in a shrinking ring and counts down aloud. Sounds are scheduled at the start,
 * while the ring is redrawn each frame from the time passed.
 */
#include "games/party/minigames/copycat/CameraBehaviour.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/ui/Look.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"

#include <fmt/format.h>

#include <algorithm>

namespace Bomblin::CopyCat {

void CameraBehaviour::ShowAndPlayCountdown() {
    startTime_ = Now().gameSeconds();
    spriteRenderer->object().SetActive(true);
    PopIn(spriteRenderer->object());
    // With three seconds, countdown-3 plays at once, countdown-2 after one second and countdown-1
    // after two.
    for (int second = 0; second < countdownSeconds; ++second)
        CallAfter(float(second),
            [second] { PlaySound(Sound(fmt::format("countdown-{}", countdownSeconds - second))); });
}

void CameraBehaviour::Hide() {
    // Otherwise the remaining numbers would still be heard after the camera is gone.
    CancelCalls();
    spriteRenderer->object().SetActive(false);
}

void CameraBehaviour::OnFrame() {
    if (!spriteRenderer->object().IsActive())
        return;
    // After 1.5 of 3 seconds half the ring is left. Past the end it stays at 0 until Hide is
    // called.
    const float timeLeft = std::max(0.f, 1 - float(Now().gameSeconds() - startTime_) / countdownSeconds);
    spriteRenderer->sketch = Sketch()
                                 .Disc({0, 0}, 108, Look::ink)
                                 .Disc({0, 0}, 78, white)
                                 .Ring({0, 0}, 93, 18, Look::lime, {}, timeLeft)
                                 .Figure("camera-with-flash", {0, -20}, 116, {.isEdged = false});
}

} // namespace Bomblin::CopyCat
