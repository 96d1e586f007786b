#pragma once

#include "engine/scene/Component.h"
#include "gameframework/kit/ValueSmoothDamper.h"

namespace VidirIror {

// Lets the drawn paddle trail its parent a little, which hides the steps between two poses.
class VidirIrorPaddleSmoothPositionManager : public Component {
protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    ValueSmoothDamper xSmoothDamper_, ySmoothDamper_;
};

} // namespace VidirIror
