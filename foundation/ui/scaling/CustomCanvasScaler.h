#pragma once // not used by the application yet

#include "engine/ui/CanvasScaler.h"

// Makes things equally large on every screen, and larger on those that are no phones: they are looked at from
// farther away.
class CustomCanvasScaler : public CanvasScaler {
public:
    CustomCanvasScaler() { mode = ScaleMode::ConstantPhysicalSize; }

    float iPadScale = 1.5f; // on tablets and televisions

    float FindSuitableScale() const;

protected:
    void HandleConstantPhysicalSize() override;

private:
    float previousScale_ = 1;
};
