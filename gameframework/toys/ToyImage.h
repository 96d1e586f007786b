#pragma once

#include "engine/ui/Elements.h"
#include "gameframework/toys/Toy.h"

// A toy as an element of the interface: sharp at every size, in any pose, and it can move. It stands on the
// middle of the rectangle's lower edge, seen a little from above. For sprites and mods there are pictures of
// some, such as "icons/toy-bunny" and "icons/coach-jump".
class ToyImage : public Graphic {
public:
    Ref<Toy> toy;     // its pose, its paints, and by its transform how it is turned
    float height = 1; // how many of the toy's units the rectangle is high

    void Draw(Drawing& drawing, const glm::mat4& toWorld) override;
};

struct ToyImageOptions {
    std::string model;
    float height = 1.25f; // of any animal; people need 2.2
    float turn = 180;
    ToyPose pose;
    Place place = Stretched();
};
ToyImage& AddToyImage(ElementParent parent, const ToyImageOptions& options);
