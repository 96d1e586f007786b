#include "Effects.h"

namespace {

void ButtonFocus(Sketch& s) { s.Play(Marimba, 0, "g5", 0.35); }

void ButtonPress(Sketch& s) { s.Play(Marimba, 0, "c5", 0.7).Play(Kalimba, 0.055, "g5", 0.6).Room(0.1, 0.4); }

void SwitchOn(Sketch& s) { s.Play(Rim, 0, "c5", 0.5).Play(Kalimba, 0.02, "e5", 0.55); }

void SwitchOff(Sketch& s) { s.Play(Rim, 0, "c5", 0.4).Play(Kalimba, 0.02, "a4", 0.5); }

void PanelOpen(Sketch& s) {
    s.Air(0, 300, 1100, 0.3, 0.35);
    s.Play(Kalimba, 0.02, "c5", 0.5)
        .Play(Kalimba, 0.075, "e5", 0.5)
        .Play(Kalimba, 0.13, "g5", 0.6)
        .Room(0.15);
}

// Two muffled steps down: a shake of the head, not an alarm.
void Error(Sketch& s) {
    s.Play(Pizzicato, 0, "f3", 0.4).Thump(0, 175, 0.12, 0.2);
    s.Play(Pizzicato, 0.15, "e3", 0.4).Thump(0.15, 165, 0.2, 0.2).Room(0.08, 0.4);
}

void BodyFound(Sketch& s) {
    s.Air(0, 350, 900, 0.4, 0.2);
    s.Play(Kalimba, 0, "g4", 0.6).Play(Kalimba, 0.09, "c5", 0.65).Play(Bell, 0.18, "e5", 0.6).Room(0.2);
}

void BodyLost(Sketch& s) {
    s.Play(Kalimba, 0, "e5", 0.55).Play(Kalimba, 0.12, "c5", 0.5).Play(Kalimba, 0.26, "a4", 0.5).Room(0.25);
}

void Ready(Sketch& s) {
    s.Play(Kalimba, 0, "c5", 0.7)
        .Play(Kalimba, 0.1, "g5", 0.75)
        .Play(Bell, 0.2, "c6", 0.55)
        .Play(Marimba, 0.2, "c5", 0.7)
        .Room(0.2);
}

void PlayerOneReady(Sketch& s) {
    s.Play(Marimba, 0, "c5", 0.8, 0.2, -0.35).Play(Marimba, 0.1, "g5", 0.8, 0.2, -0.35).Room(0.18);
}

void PlayerTwoReady(Sketch& s) {
    s.Play(Kalimba, 0, "e5", 0.8, 0.2, 0.35).Play(Kalimba, 0.1, "a5", 0.8, 0.2, 0.35).Room(0.18);
}

void CameraShutter(Sketch& s) {
    s.Play(Rim, 0, "c5", 0.9).Air(0, 2200, 1300, 0.07, 0.6);
    s.Play(Woodblock, 0.085, "c5", 0.6).Air(0.08, 1500, 900, 0.09, 0.5).Room(0.06, 0.3);
}

} // namespace

std::vector<Effect> InterfaceEffects() {
    return {
        {"button-focus", -29, ButtonFocus},
        {"button-press", -21, ButtonPress},
        {"switch-on", -23, SwitchOn},
        {"switch-off", -24, SwitchOff},
        {"panel-open", -22, PanelOpen},
        {"error", -20, Error},
        {"body-found", -19, BodyFound},
        {"body-lost", -20, BodyLost},
        {"ready", -17, Ready},
        {"player-one-ready", -18, PlayerOneReady},
        {"player-two-ready", -18, PlayerTwoReady},
        {"camera-shutter", -20, CameraShutter},
    };
}
