/*
 * Sets the text and font face of the Label on the same object. OnStart fills the label first and
 * then subscribes UpdateFont to the locale, so a label without font settings still gets its text.
 */
#include "games/rhythm/text/MXLocalizedString.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Localization.h"
#include "engine/ui/Label.h"
#include "games/rhythm/text/TableNameMethods.h"

namespace Rhythm {

void MXLocalizedString::OnStart() {
    UpdateText();
    if (ignoreFontSettings)
        return;
    if (fontSettings)
        Texts().locale.Subscribe(*this, [this](const std::string& locale) { UpdateFont(locale); });
    else
        Log(LogLevel::Error, "The fontSettings asset is missing: " + object().name);
}

void MXLocalizedString::SetSmartStringArgument(const std::string& key, std::string value) {
    // Adds the argument or replaces the one under that key, then hands the whole reference to the
    // label again.
    stringReference.arguments[key] = std::move(value);
    UpdateText();
}

void MXLocalizedString::UpdateText() {
    if (!overrideAutoStringEvent)
        object().Find<Label>()->Follow(stringReference);
}

void MXLocalizedString::UpdateFont(const std::string& locale) {
    // Reads fontSettings unchecked, which holds because OnStart subscribes this only when they are
    // set.
    if (IsEnabled() && object().IsActiveInScene())
        object().Find<Label>()->style.face = TableNameMethods::GetLocaleTMPFont(locale, *fontSettings);
}

} // namespace Rhythm
