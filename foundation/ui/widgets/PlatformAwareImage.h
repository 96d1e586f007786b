#pragma once // not used by the application yet

#include "engine/render/Picture.h"
#include "engine/scene/Component.h"

// Gives the UIImage on the same object a picture by the system that the application runs on.
class PlatformAwareImage : public Component {
public:
    // Set by the scene
    PictureRef iosSprite; // and for every other system
    PictureRef androidSprite;

protected:
    void OnStart() override;
};

// The same for scenes that only phones with Android have.
class PlatformImageSelector : public Component {
public:
    // Set by the scene
    PictureRef iosSprite;
    PictureRef androidSprite;

protected:
    void OnStart() override;
};
