#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

class AudioSourceManager;
class ShapeRenderer;

namespace VidirIror {

// One of a player's lives.
class VidirIrorLifeDot : public Component {
public:
    void SetDotIsActive(int playerId, bool isActive);
    bool isActive() const { return isActive_; }

private:
    bool isActive_ = true;
};

// A player's lives, as dots on a pill.
class VidirIrorLifeManager : public Component {
public:
    enum class AnimationDirection { LeftToRight, RightToLeft };

    Ref<AudioSourceManager> audioSourceManager; // set by the scene

    void SetPlayerId(int playerId) { playerId_ = playerId; }
    void SetTotalNumberOfLives(int total, AnimationDirection direction);
    void SetNumberOfLives(int numberOfLives);

private:
    void AnimateDotsAppear(AnimationDirection direction);

    std::vector<Ref<VidirIrorLifeDot>> dots_;
    Ref<ShapeRenderer> pill_;
    int playerId_ = 0;
};

} // namespace VidirIror
