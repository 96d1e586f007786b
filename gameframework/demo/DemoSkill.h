#pragma once

// How well a demo player plays.
struct DemoSkill {
    bool plays = true;
    float secondsToReact = 0.3f;
    float quickness = 1;     // of hands and feet
    float aimError = 0;      // in world units: how far hands and feet stray from where they should be
    float timingError = 0;   // in seconds, early or late
    float blunderChance = 0; // of doing the wrong thing, or nothing

    static constexpr DemoSkill Good() { return {.secondsToReact = 0.25f, .quickness = 1.3f}; }
    static constexpr DemoSkill Beginner() {
        return {.secondsToReact = 0.8f,
            .quickness = 0.75f,
            .aimError = 0.14f,
            .timingError = 0.15f,
            .blunderChance = 0.15f};
    }
    static constexpr DemoSkill StandingStill() { return {.plays = false}; }

    // Of all demo players that have none of their own. Tests and benchmarks assign to it:
    // `DemoSkill::Shared() = DemoSkill::Beginner();`
    static DemoSkill& Shared();
};
