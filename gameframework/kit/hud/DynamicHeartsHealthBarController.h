#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Template.h"

#include <vector>

class Animator;
class ShapeRenderer;

// A bar with as many hearts as a game wants. It only shows them: without any left, the game goes on.
class DynamicHeartsHealthBarController : public Component {
public:
    ReactiveProperty<int> currentHealth;

    // Set by the scene
    Ref<ShapeRenderer> backgroundSprite;
    Template<SceneObject> maskTemplate;  // what stays of a lost heart
    Template<SceneObject> heartTemplate; // with an Animator that knows "Show"
    float enableInterval = 0.1f;         // seconds between two hearts
    int maxHealth = 3;

    void Reset(); // makes the hearts anew, still hidden
    Task<void> StartGame();
    int UpdateHealth(int delta); // returns what is left
    void SetHealth(int newValue);

protected:
    void OnStart() override { Reset(); }

private:
    SceneObject& AddInRow(const Template<SceneObject>& part, int index);

    std::vector<Ref<SceneObject>> masks_;
    std::vector<Ref<SceneObject>> hearts_;
};
