#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/text/LocalizationFontSettings.h"

class Label;

// Gives the label on the same object the letters of the player's language.
class LocalizationFontAsset : public Component {
public:
    LocalizationFontSettings fontSettings; // set by the scene

protected:
    void OnCreated() override;
    void OnEnabled() override;

    Label& label() const;

private:
    void UpdateFontAsset();
};
