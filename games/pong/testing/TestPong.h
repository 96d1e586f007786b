#pragma once

#include "engine/ui/Label.h"
#include "gameframework/testing/TestPerson.h"
#include "games/pong/match/VidirIrorOverlayTextManager.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

// What tests of the whole game look at.

using SetupState = VidirIrorSetupManager::State;

inline Ref<VidirIrorSetupManager> PongSetup() { return TestPerson::Find<VidirIrorSetupManager>(); }

inline bool IsAtStep(SetupState step) { return PongSetup() && PongSetup()->state().value() == step; }

inline std::string Caption() { return PongSetup()->overlayTextManager->shownText(); }

inline const SimulationState& MatchState() {
    return PongSetup()->quantumRunnerManager->run()->confirmed().state();
}

inline bool IsOnScreen(const std::string& text) {
    const auto labels = World::Current().scenes.root().FindAllInChildren<Label>();
    return std::ranges::any_of(labels, [&](const Ref<Label>& label) { return label->text() == text; });
}

} // namespace VidirIror
