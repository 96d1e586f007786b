#pragma once

#include "foundation/text/LocalizationFontSettings.h"

#include <string>
#include <vector>

namespace Rhythm {

struct LocaleStringStruct {
    std::string locale;
    std::string str;
    FontAsset font;
};

// A name that is content, not an entry of a table: a song's title in several languages.
struct LocaleBasedString {
    std::vector<LocaleStringStruct> list;

    const std::vector<LocaleStringStruct>& GetList() const { return list; }
};

} // namespace Rhythm
