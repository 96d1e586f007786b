#pragma once

#include "engine/scene/SceneObject.h"
#include "foundation/session/PointSources.h"

class Animator;
class ARGameCore;

// Lives, shown as hearts that the scene has placed. Without any left, the game ends.
class HealthController : public HealthSource { // with `onHealthUpdated`
public:
    int health = 0;

    int UpdateHealth(int delta); // returns what is left
    void SetHealth(int newValue);
    void StartGame(); // shows the hearts, one by one

    // Set by the scene
    Ref<ARGameCore> gameCore;
    std::vector<Ref<SceneObject>> hearts; // each with an Animator that knows "Show"
    float enableInterval = 0.1f;          // seconds between two hearts
    float endGameDelay = 3;               // seconds; below 0 the game goes on without hearts
    Ref<SceneObject> gameOver;            // shown when the last heart is lost
    Ref<SceneObject> bgm;                 // has the music, which stops then

protected:
    void OnStart() override;

private:
    Task<void> EnableHearts();
    void LoseGame();
    Task<void> EndGame(float delay);

    std::vector<Ref<Animator>> heartAnimators_;
    bool endGameTriggered_ = false;
};
