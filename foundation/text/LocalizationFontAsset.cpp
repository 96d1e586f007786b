/*
 * Sets the face of the label by the current locale, on each enabling and when the language
 * changes.
 */
#include "foundation/text/LocalizationFontAsset.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Localization.h"
#include "engine/ui/Label.h"
#include "foundation/text/TableNameMethods.h"

// The object must have a label, since the result is dereferenced.
Label& LocalizationFontAsset::label() const { return *object().Find<Label>(); }

void LocalizationFontAsset::OnCreated() {
    // While it is off, a change is passed over; OnEnabled makes up for it.
    Texts().locale.Subscribe(*this, [this](const std::string&) {
        if (IsEnabled() && object().IsActiveInScene())
            UpdateFontAsset();
    });
}

void LocalizationFontAsset::OnStart() {
    if (!fontSettings)
        Log(LogLevel::Error, "Missing fontSettings Scriptable Object");
}

void LocalizationFontAsset::OnEnabled() { UpdateFontAsset(); }

void LocalizationFontAsset::UpdateFontAsset() {
    if (fontSettings)
        label().style.face = TableNameMethods::GetLocaleTMPFont(Texts().locale.value(), *fontSettings);
}
