#pragma once

#include <string>

class SceneObject;

namespace Game::Boxing {

class FighterController;

// On an object that is being built: that toy, with its moves and hit areas.
FighterController& BuildBoxer(SceneObject& object, const std::string& model);

} // namespace Game::Boxing
