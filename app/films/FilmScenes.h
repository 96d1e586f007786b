#pragma once

class Scenes;

// Each is recorded as `videos/NAME.mp4`, and can be watched with `./run --scene NAME`.
inline constexpr const char* filmNames[] {
    "onboarding", "half-body-setup-animation", "full-body-setup-animation", "reaction"};

void RegisterFilmScenes(Scenes& scenes);
