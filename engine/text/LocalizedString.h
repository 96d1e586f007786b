#pragma once

#include "engine/text/Localization.h"
#include "engine/text/TextSource.h"

// Names a text, without saying it yet: it is shown in whatever language the player chooses, also later.
//
//     AddLabel(screen, {.text = Localized("welcome").With("name", player.name)});
struct LocalizedString {
    std::string key; // empty: names nothing
    std::string table = "LocalizationTable";
    TextArguments arguments = {};

    bool IsEmpty() const { return key.empty(); }
    LocalizedString With(const std::string& name, std::string value) const;

    std::string Text() const; // as it is now
    operator TextSource() const;
};

LocalizedString Localized(std::string key);
