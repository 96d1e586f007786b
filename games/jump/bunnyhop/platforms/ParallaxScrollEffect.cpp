/*
 * Places the layers anew from remembered starting positions instead of adding up small steps, so
 * rounding errors can't build up while the player scrolls.
 */
#include "games/jump/bunnyhop/platforms/ParallaxScrollEffect.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/ScrollView.h"

namespace BunnyHop {

void ParallaxScrollEffect::OnCreated() {
    content_ = object().Find<ScrollView>()->content;
    initialPosition_ = lastPosition_ = content_->anchoredPosition();
    ResetTargetInitialPositions();
}

void ParallaxScrollEffect::ResetTargetInitialPositions() {
    for (ParallaxScrollEffectTarget& layer : targets)
        layer.targetInitialPosition = layer.target->anchoredPosition();
}

void ParallaxScrollEffect::OnLateFrame() {
    const glm::vec2 position = content_->anchoredPosition();
    // With a ratio of 0.3, content that is 100 left of its start puts a layer 30 left of its own.
    if (enabled && position != lastPosition_)
        for (const ParallaxScrollEffectTarget& layer : targets)
            layer.target->SetAnchoredPosition(
                layer.targetInitialPosition + (position - initialPosition_) * layer.parallaxRatio);
    // Updated while disabled too; otherwise enabling would make the layers jump at once.
    lastPosition_ = position;
}

} // namespace BunnyHop
