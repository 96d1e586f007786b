#pragma once

#include "engine/async/Event.h"
#include "engine/audio/AudioClip.h"
#include "engine/physics/Collider.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
#include "games/party/kit/IDestructibleObject.h"
#include "games/party/minigames/eggdrop/EggDropBasketConfig.h"
#include "games/party/minigames/eggdrop/EggDropGameRuleConfig.h"

#include <memory>
#include <vector>

namespace Bomblin::EggDrop {

struct EggDropResult {
    glm::vec3 position {0};
    float percentageOfMaxScoreAwarded = 0; // 1 is all
    int playerIndex = 0;
    std::shared_ptr<AudioClip> awardAudioClip; // may be missing
    int audioRepeatCount = 1;
};

// Catches eggs, and is scored when it has fallen off its belt: it pays if it holds as many as it shows.
class EggDropBasketBehaviour : public Component, public IDestructibleObject {
public:
    static constexpr const char* eggTag = "Egg";

    // Set by the template
    Ref<Collider> collider; // on which it stands
    Ref<Collider> opening;  // a trigger; without one, it catches with all of it
    Ref<SceneObject> sprite;
    Ref<TextRenderer> label;
    std::shared_ptr<AudioClip> noContentsAudioClip;
    std::shared_ptr<AudioClip> hasContentsAudioClip;

    Event<EggDropResult> eggEnteredBasketObserver; // once, when it is scored

    static EggDropBasketConfig GenerateConfig(
        double gameProjectedEndTime, const EggDropGameRuleConfig& ruleConfig);
    void SetConfig(const EggDropBasketConfig& newConfig);
    const EggDropBasketConfig& config() const { return config_; }
    int numberOfContents() const { return int(attachedEggs_.size()); }

    void HandleObjectCollidedOrTriggered(Collider& other);
    void OnCollideWithDestructiveBoundary(Collider& boundary) override;

    // What it would pay if the aim counted, too.
    float CalculatePercentOfMaxScore(float percentageAwayFromCenter) const;

protected:
    void OnStart() override;

private:
    EggDropResult Result() const;
    void TriggerDestruction();

    EggDropBasketConfig config_;
    std::vector<Ref<SceneObject>> attachedEggs_;
};

} // namespace Bomblin::EggDrop
