#include "engine/text/LocalizedString.h"

LocalizedString Localized(std::string key) { return {.key = std::move(key)}; }

LocalizedString LocalizedString::With(const std::string& name, std::string value) const {
    LocalizedString copy = *this;
    copy.arguments[name] = std::move(value);
    return copy;
}

std::string LocalizedString::Text() const { return IsEmpty() ? "" : Texts().Text(table, key, arguments); }

LocalizedString::operator TextSource() const {
    return TextSource([string = *this](const CancellationToken& owner, const TextSource::Show& show) {
        Texts().locale.Subscribe(owner, [string, show](const std::string&) { show(string.Text()); });
    });
}
