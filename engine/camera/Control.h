#pragma once

// What mouse and keys make a drawn player do, besides reaching for the pointer. Most last while their key is
// held. The keys are none that menus or games read.
enum class Control {
    HoldHand,      // left button: the hand stays up although the pointer rests
    Jump,          // right button
    BothHands,     // left Shift: the other hand mirrors the first
    Alone,         // left Control: the other players stop mirroring
    Walk,          // G: to the pointer, and stays there
    Squat,         // C
    Lean,          // V: towards the pointer; with Squat, ducks aside
    TiltHead,      // N: towards the pointer
    Kick,          // F: the foot goes to the pointer
    Punch,         // E: with the hand on the pointer's side
    PushUp,        // Z
    Hop,           // Y
    Shake,         // B
    Run,           // I: on the spot, lifting the knees
    TakePose,      // M: the one that the game offers
    Dribble,       // O: each further press changes hands
    ReachWithBall, // Tab: the ball goes to the pointer
    StepBack,      // comma
    ComeNearer,    // period
    Count
};
