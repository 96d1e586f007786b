#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class ShapeImage;

// What the seconds before a game are counted on: a ring runs out, then the disc lights up.
class CountdownDisc : public Component {
public:
    // Set by the template
    Ref<ShapeImage> disc;
    Ref<ShapeImage> ring;

    void Start(float seconds);
    void ShowGo();
    bool isShowingGo() const { return isShowingGo_; }

private:
    bool isShowingGo_ = false;
};
