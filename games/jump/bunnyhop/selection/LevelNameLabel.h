#pragma once

#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "foundation/text/ZULocalizedString.h"

namespace BunnyHop {

// Makes a label show a text that takes the argument "levelName".
inline ZULocalizedString& ShowLevelName(Label& label, const char* key) {
    return label.object().Add<ZULocalizedString>(
        [key](ZULocalizedString& text) { text.string = Localized(key).With("levelName", ""); });
}

} // namespace BunnyHop
