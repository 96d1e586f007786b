#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/catalogue/GameId.h"

#include <memory>
#include <string>

class DemoPlayerBase;

namespace Bomblin {

class MinigameStage;

// All that the party knows of a minigame. Each folder in minigames/ has a function that returns one, and
// minigames/Minigames.cpp lists them. Its scene has the name of its id, such as "IceBreaker"; in
// "IceBreakerDemo" two drawn players play it.
struct Minigame {
    GameId id;
    std::string textKey; // of its name; with "_rule" behind it, of its rule
    std::string figure;  // of icons/: on the wheel, its tile and its rule card
    Color color;         // behind the figure
    void (*build)(MinigameStage& stage);
    DemoPlayerBase& (*addDemoPlayer)(SceneObject& object);

    std::string sceneName() const { return std::string(GameIdMethods::Name(id)); }
    std::shared_ptr<ActivityBase> activity() const;

    void BuildScene(SceneObject& scene) const;
    void BuildDemo(SceneObject& scene) const; // plays round after round
    void AddDemoPlayers(SceneObject& scene) const;
};

// `.addDemoPlayer = AddDemoPlayer<IceBreakerDemoPlayer>`
template <class Player> DemoPlayerBase& AddDemoPlayer(SceneObject& object) { return object.Add<Player>(); }

} // namespace Bomblin
