/*
 * Makes the label follow a localised string, and passes the lifecycle calls on to the font
 * handling unless ignoreFontSettings is set.
 */
#include "foundation/text/ZULocalizedString.h"

#include "engine/ui/Label.h"

void ZULocalizedString::OnCreated() {
    if (!ignoreFontSettings)
        LocalizationFontAsset::OnCreated();
    UpdateStringAction();
}

void ZULocalizedString::OnStart() {
    if (!ignoreFontSettings)
        LocalizationFontAsset::OnStart();
}

void ZULocalizedString::OnEnabled() {
    if (!ignoreFontSettings)
        LocalizationFontAsset::OnEnabled();
}

void ZULocalizedString::UpdateStringAction() {
    // With the override, the label keeps the text it has.
    if (!overrideAutoStringEvent)
        label().Follow(string);
}

void ZULocalizedString::SetSmartStringArgument(const std::string& key, const std::string& value) {
    // With gives a new string, so the label has to be told to follow it.
    string = string.With(key, value);
    UpdateStringAction();
}
