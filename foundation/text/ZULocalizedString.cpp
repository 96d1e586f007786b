#include "foundation/text/ZULocalizedString.h"

#include "engine/ui/Label.h"

void ZULocalizedString::OnCreated() {
    LocalizationFontAsset::OnCreated();
    label().Follow(string);
}

void ZULocalizedString::SetSmartStringArgument(const std::string& key, const std::string& value) {
    string = string.With(key, value);
    label().Follow(string);
}
