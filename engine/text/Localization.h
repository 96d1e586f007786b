#pragma once

#include "engine/async/ReactiveProperty.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

// What is filled into a text: {{"name", "Ada"}} for "Hello {name}", {{"0", "3"}} for "{0} coins".
using TextArguments = std::map<std::string, std::string>;

// The texts of the application in the language that the player has chosen. They lie in plain files, one
// for each language and table, such as `assets/strings/en/LocalizationTable.txt`:
//
//     # a remark
//     welcome = Hello {name},\nwelcome back!
//
// Each game has files of its own, in its folder `assets/strings`; those of one table are merged.
// English has all texts. A text that another language lacks is shown in English, and logged once.
class Localization {
public:
    Localization(); // begins with the stored choice, else with the language of the desktop, else in English
    explicit Localization(const std::filesystem::path& folder);

    // Codes such as "en", "zh-Hans" and "zh-Hant", English first.
    const std::vector<std::string>& locales() const { return locales_; }

    ReactiveProperty<std::string> locale; // one of them

    std::string Text(const std::string& table, const std::string& key, const TextArguments& arguments = {});

    std::set<std::string> KeysOf(const std::string& code) const; // each as "table/key"

private:
    void ReadTables(const std::filesystem::path& folder);
    void ReadTable(const std::string& locale, const std::filesystem::path& path);

    std::vector<std::string> locales_;
    std::unordered_map<std::string, std::string> texts_; // by "locale/table/key"
    std::set<std::string> loggedLines_;
};

// That of the running World.
Localization& Texts();
