#pragma once

#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "gameframework/testing/TestPerson.h"
#include "games/pong/match/VidirIrorGamePlayManager.h"
#include "games/pong/match/VidirIrorOverlayTextManager.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

// What tests of the whole game look at.

using SetupState = VidirIrorSetupManager::State;

inline Ref<VidirIrorSetupManager> PongSetup() { return TestPerson::Find<VidirIrorSetupManager>(); }

inline bool IsAtStep(SetupState step) { return PongSetup() && PongSetup()->state().value() == step; }

inline std::string Caption() { return PongSetup()->overlayTextManager->shownText(); }

// For whom the ball waits; empty while it flies.
inline std::string ServeSign() {
    const Ref<TextRenderer> sign = TestPerson::Find<VidirIrorGamePlayManager>()->displays.serveLabel;
    return sign->object().IsActive() ? sign->text : "";
}

inline const SimulationState& MatchState() {
    return PongSetup()->quantumRunnerManager->run()->confirmed().state();
}

inline bool IsOnScreen(const std::string& text) {
    const auto labels = World::Current().scenes.root().FindAllInChildren<Label>();
    return std::ranges::any_of(labels, [&](const Ref<Label>& label) { return label->text() == text; });
}

} // namespace VidirIror
