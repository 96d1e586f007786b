/*
 * Gives the rest of the match access to its assets: a GameAssets registers itself on creation, so
 * GetInstance may be called only after that.
 */
#include "games/jump/starbloop/art/GameAssets.h"

#include "engine/core/ProcessValue.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Ref.h"

namespace FlappyJump {

static ProcessValue<Ref<GameAssets>> instance;

GameAssets& GameAssets::GetInstance() { return **instance; }

void GameAssets::OnCreated() { *instance = *this; }

void Piece::SetSize(const glm::vec2& size) {
    size_ = size;
    // The collider must already be on the object, or it misses this size.
    if (const Ref<BoxCollider> collider = object().Find<BoxCollider>())
        collider->SetSize(size);
}

} // namespace FlappyJump
