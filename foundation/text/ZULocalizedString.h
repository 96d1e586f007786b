#pragma once

#include "engine/text/LocalizedString.h"
#include "foundation/text/LocalizationFontAsset.h"

// Shows a localized text whose arguments change while it is seen: "{starCount} stars". Where they stay, a
// label takes `Localized("key")` itself.
class ZULocalizedString : public LocalizationFontAsset {
public:
    LocalizedString string; // set by the scene

    void SetSmartStringArgument(const std::string& key, const std::string& value);

protected:
    void OnCreated() override;
};
