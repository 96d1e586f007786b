#pragma once

#include "engine/text/LocalizedString.h"
#include "foundation/text/LocalizationFontAsset.h"

// Shows a localized text whose arguments change while it is seen: "{starCount} stars". Where they stay, a
// label takes `Localized("key")` itself.
class ZULocalizedString : public LocalizationFontAsset {
public:
    // Set by the scene
    LocalizedString string;
    bool overrideAutoStringEvent = false; // the label is left alone: the scene shows the string elsewhere
    bool ignoreFontSettings = false;      // the label keeps its font

    void SetSmartStringArgument(const std::string& key, const std::string& value);

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnEnabled() override;

private:
    void UpdateStringAction();
};
