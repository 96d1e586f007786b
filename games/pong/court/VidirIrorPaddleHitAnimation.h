#pragma once

#include "engine/scene/Component.h"

namespace VidirIror {

class QuantumRunnerManager;

// Lets its object pop when the ball hits this paddle.
class VidirIrorPaddleHitAnimation : public Component {
public:
    void Initialize(QuantumRunnerManager& runner, std::size_t paddleEntity);
};

} // namespace VidirIror
