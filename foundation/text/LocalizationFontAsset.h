#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/text/LocalizationFontSettings.h"

class Label;

// Gives the label on the same object the letters of the player's language.
class LocalizationFontAsset : public Component {
public:
    // Set by the scene. Without them the label keeps its font.
    std::optional<LocalizationFontSettings> fontSettings = LocalizationFontSettings();

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnEnabled() override;

    Label& label() const;

private:
    void UpdateFontAsset();
};
