#pragma once // not used by the application yet

#include "engine/scene/Component.h"
#include "engine/text/LocalizedString.h"
#include "foundation/text/LocalizationFontSettings.h"

#include <optional>
#include <string>

namespace Rhythm {

// Keeps the label on the same object in the player's language, and in the letters of that language.
class MXLocalizedString : public Component {
public:
    // Set by the scene
    LocalizedString stringReference;
    bool overrideAutoStringEvent = false; // somebody else writes the text
    bool ignoreFontSettings = false;
    std::optional<LocalizationFontSettings> fontSettings = LocalizationFontSettings();

    void SetSmartStringArgument(const std::string& key, std::string value);

protected:
    void OnStart() override;

private:
    void UpdateText();
    void UpdateFont(const std::string& locale);
};

} // namespace Rhythm
