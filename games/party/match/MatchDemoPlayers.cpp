/*
 * Lets two drawn players go through a whole match. At the wheel they walk home, wait until it can
 * be spun and then reach for it; inside a minigame they keep still, and that minigame's own demo
 * players take over. Those are added whenever the active scene changes.
 */
#include "games/party/match/MatchDemoPlayers.h"

#include "engine/core/World.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Minigame.h"
#include "games/party/match/RouletteWheelBehaviour.h"
#include "games/party/minigames/Minigames.h"

namespace Bomblin::Landing {

namespace {

class WheelDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override {
        if (ActiveScene().FindInChildren<PartyGameCore>())
            return; // the minigame has players of its own
        body().Relax();
        WalkTo(HomeX());
        const Ref<RouletteWheelBehaviour> wheel = ActiveScene().FindInChildren<RouletteWheelBehaviour>();
        // Moved forward as long as no wheel can be spun, so it ends up as the moment the wheel
        // became ready. If that was at 10.0, then at 11.4 the reaction is judged by 11.4 - 10.0 -
        // 1 = 0.4 seconds.
        if (!wheel || !wheel->canSpin())
            waitsSince_ = Now().realSeconds();
        if (!wheel)
            return;
        if (!wheel->canSpin())
            body().TakePose(LimbAngles::Symmetric({140, 160}, {5, 5}));
        else if (HasReactedTo(Now().realSeconds() - waitsSince_ - secondsToRead))
            Reach({SideOf(playerIndex) * 0.2f, 1.05f});
    }

private:
    static constexpr float secondsToRead = 1; // "Slap the wheel!", for who watches the video
    double waitsSince_ = 0;
};

void JoinMinigame(const Ref<SceneObject>& scene) {
    // A scene that is missing or belongs to no minigame, such as the party's own, gets no players.
    for (const Minigame& minigame : Minigames())
        if (scene && minigame.sceneName() == scene->name)
            minigame.AddDemoPlayers(*scene);
}

} // namespace

void AddMatchDemoPlayers(SceneObject& scene) {
    SceneObject& players = scene.Add("DemoPlayers");
    for (const int playerIndex : bothPlayers)
        players.Add<WheelDemoPlayer>().playerIndex = playerIndex;
    World::Current().scenes.activeSceneChanged.Subscribe(players, JoinMinigame);
}

} // namespace Bomblin::Landing
