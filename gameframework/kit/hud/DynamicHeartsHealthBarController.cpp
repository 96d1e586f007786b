/*
 * Makes and drives a row of hearts, with masks that stay when the hearts go. Reset builds
 * maxHealth pairs from the templates, StartGame reveals the hearts in turn, and SetHealth moves
 * currentHealth to its target, switching the animators on the way. Reset has to come first, since
 * the number of hearts made is the upper limit of the health.
 */
#include "gameframework/kit/hud/DynamicHeartsHealthBarController.h"

#include "engine/async/Waits.h"
#include "engine/motion/Animator.h"
#include "engine/render/components/ShapeRenderer.h"

constexpr float backgroundWidthPerHeart = 5.12f;
constexpr float heartSpacing = 0.3f;

void DynamicHeartsHealthBarController::Reset() {
    for (std::vector<Ref<SceneObject>>* objects : {&masks_, &hearts_}) {
        for (const Ref<SceneObject>& object : *objects)
            object->Destroy();
        objects->clear();
    }
    if (!backgroundSprite || !maskTemplate || !heartTemplate)
        throw std::logic_error("backgroundSprite, maskPrefab and heartPrefab must not be null.");

    backgroundSprite->size = {float(maxHealth) * backgroundWidthPerHeart, backgroundWidthPerHeart};
    for (int i = 0; i < maxHealth; ++i) {
        SceneObject& heart = AddInRow(heartTemplate, i);
        heart.SetActive(false);
        hearts_.push_back(heart);
        masks_.push_back(AddInRow(maskTemplate, i));
    }
}

// The row is centred on the template's own place.
SceneObject& DynamicHeartsHealthBarController::AddInRow(const Template<SceneObject>& part, int index) {
    SceneObject& added = part.Instantiate(object());
    // For three hearts x is -0.3, 0 and 0.3.
    const float x = (float(index) - float(maxHealth - 1) / 2) * heartSpacing;
    added.transform().SetLocalPosition(added.transform().localPosition() + glm::vec3(x, 0, 0));
    return added;
}

Task<void> DynamicHeartsHealthBarController::StartGame() {
    currentHealth.Set(int(hearts_.size()));
    // Iterates over a copy, since Reset may clear hearts_ during a delay.
    for (const Ref<SceneObject>& heart : std::vector(hearts_)) {
        if (heart) // otherwise there are new ones
            heart->SetActive(true);
        co_await Delay(enableInterval);
    }
}

int DynamicHeartsHealthBarController::UpdateHealth(int delta) {
    SetHealth(currentHealth.value() + delta);
    return currentHealth.value();
}

void DynamicHeartsHealthBarController::SetHealth(int newValue) {
    const int target = std::clamp(newValue, 0, int(hearts_.size()));
    const auto show = [&](int number, bool isShown) {
        hearts_[std::size_t(number - 1)]
            ->FindInChildren<Animator>(Search::InactiveToo)
            ->SetBool("Show", isShown);
    };
    // One step at a time, so that the property and the hearts go through the values between.
    while (currentHealth.value() < target) {
        currentHealth.Set(currentHealth.value() + 1);
        show(currentHealth.value(), true);
    }
    while (currentHealth.value() > target) {
        // Heart numbers count from 1, so the one to hide is the current value, before it goes
        // down.
        show(currentHealth.value(), false);
        currentHealth.Set(currentHealth.value() - 1);
    }
}
