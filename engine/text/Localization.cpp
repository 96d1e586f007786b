#include "engine/text/Localization.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"

#include <fmt/format.h>

static constexpr const char* english = "en";

Localization& Texts() { return World::Current().services.Get<Localization>(); }

static std::string NameOf(const std::string& locale, const std::string& table, const std::string& key) {
    return fmt::format("{}/{}/{}", locale, table, key);
}

// The language of the desktop, which says "zh_TW.UTF-8" for what is "zh-Hant" here.
static std::string DesktopLocale() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const std::string_view value = std::getenv(variable) ? std::getenv(variable) : "";
        if (value.empty())
            continue;
        if (!value.starts_with("zh"))
            return std::string(value.substr(0, value.find('_')));
        const std::string_view region = value.substr(std::min<std::size_t>(value.size(), 3), 2);
        return region == "TW" || region == "HK" || region == "MO" ? "zh-Hant" : "zh-Hans";
    }
    return english;
}

// "first\nsecond" stands for two lines.
static std::string ReplaceLineBreaks(std::string text) {
    for (std::size_t offset = text.find("\\n"); offset != text.npos; offset = text.find("\\n", offset))
        text.replace(offset, 2, "\n");
    return text;
}

static std::string Trim(std::string_view text) {
    const std::size_t start = std::min(text.find_first_not_of(" \t\r"), text.size());
    return std::string(text.substr(start, text.find_last_not_of(" \t\r") + 1 - start));
}

void Localization::ReadTable(const std::string& locale, const std::filesystem::path& path) {
    std::istringstream lines(ReadFile(path));
    for (std::string line; std::getline(lines, line);) {
        const std::size_t sign = std::min(line.find('='), line.size());
        const std::string key = Trim(line.substr(0, sign));
        if (key.empty() || key.starts_with('#'))
            continue;
        const std::string text = ReplaceLineBreaks(Trim(line.substr(std::min(sign + 1, line.size()))));
        if (text.empty() || !texts_.emplace(NameOf(locale, path.stem(), key), text).second)
            Log(LogLevel::Error, fmt::format("{} has no text, or two, for \"{}\"", path.string(), key));
    }
}

Localization::Localization() : locale(english), locales_ {english} {
    for (const std::filesystem::path& assets : AssetFolders())
        ReadTables(assets / "strings");
    const std::string wanted[] = {Settings().Text("selected-locale"), DesktopLocale(), english};
    locale.Set(*std::find_first_of(std::begin(wanted), std::end(wanted), locales_.begin(), locales_.end()));
}

Localization::Localization(const std::filesystem::path& folder) : locale(english), locales_ {english} {
    ReadTables(folder);
}

void Localization::ReadTables(const std::filesystem::path& folder) {
    std::error_code isMissing;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder, isMissing)) {
        const std::string code = file.path().parent_path().filename();
        if (file.is_directory() || file.path().extension() != ".txt")
            continue;
        ReadTable(code, file);
        if (std::find(locales_.begin(), locales_.end(), code) == locales_.end())
            locales_.push_back(code);
    }
    std::sort(locales_.begin() + 1, locales_.end());
}

static std::string Fill(std::string text, const TextArguments& arguments) {
    for (std::size_t start = text.find('{'); start != text.npos; start = text.find('{', start)) {
        const std::size_t end = text.find('}', start);
        const auto argument =
            end == text.npos ? arguments.end() : arguments.find(text.substr(start + 1, end - start - 1));
        if (argument == arguments.end()) {
            ++start;
            continue;
        }
        text.replace(start, end + 1 - start, argument->second);
        start += argument->second.size();
    }
    return text;
}

std::set<std::string> Localization::KeysOf(const std::string& code) const {
    std::set<std::string> keys;
    for (const auto& [name, text] : texts_)
        if (name.starts_with(code + "/"))
            keys.insert(name.substr(code.size() + 1));
    return keys;
}

std::string Localization::Text(
    const std::string& table, const std::string& key, const TextArguments& arguments) {
    if (const auto text = texts_.find(NameOf(locale.value(), table, key)); text != texts_.end())
        return Fill(text->second, arguments);

    const auto text = texts_.find(NameOf(english, table, key));
    const bool isNowhere = text == texts_.end();
    const std::string line =
        fmt::format("{} is missing", NameOf(isNowhere ? english : locale.value(), table, key));
    if (loggedLines_.insert(line).second)
        Log(isNowhere ? LogLevel::Error : LogLevel::Warning, line);
    return isNowhere ? key : Fill(text->second, arguments);
}
