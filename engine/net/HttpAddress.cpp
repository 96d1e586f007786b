#include "engine/net/HttpAddress.h"

#include <algorithm>
#include <curl/curl.h>
#include <memory>
#include <sstream>

namespace {

class ParsedAddress {
public:
    bool Set(const std::string& address, unsigned flags = 0) {
        return curl_url_set(parts_.get(), CURLUPART_URL, address.c_str(), flags) == CURLUE_OK;
    }

    std::string Get(CURLUPart part) const {
        char* text = nullptr;
        if (curl_url_get(parts_.get(), part, &text, CURLU_DEFAULT_PORT) != CURLUE_OK)
            return {};
        const std::unique_ptr<char, decltype(&curl_free)> owner(text, curl_free);
        return text;
    }

private:
    std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts_ {curl_url(), curl_url_cleanup};
};

} // namespace

std::optional<std::string> ResolveAddress(const std::string& base, const std::string& relative) {
    ParsedAddress address;
    if (!address.Set(base) || !address.Set(relative))
        return {};
    return address.Get(CURLUPART_URL);
}

std::string OriginOf(const std::string& address) {
    ParsedAddress parsed;
    parsed.Set(address);
    return parsed.Get(CURLUPART_SCHEME) + "://" + parsed.Get(CURLUPART_HOST) + ":"
        + parsed.Get(CURLUPART_PORT);
}

static std::string Decode(std::string text) {
    std::replace(text.begin(), text.end(), '+', ' ');
    int length = 0;
    const std::unique_ptr<char, decltype(&curl_free)> decoded(
        curl_easy_unescape(nullptr, text.data(), int(text.size()), &length), curl_free);
    return decoded ? std::string(decoded.get(), std::size_t(length)) : std::string();
}

std::optional<std::map<std::string, std::string>> QueryOf(const std::string& address) {
    ParsedAddress parsed;
    if (!parsed.Set(address, CURLU_NON_SUPPORT_SCHEME))
        return {};
    std::map<std::string, std::string> values;
    std::istringstream query(parsed.Get(CURLUPART_QUERY));
    for (std::string pair; std::getline(query, pair, '&');) {
        const std::size_t end = std::min(pair.find('='), pair.size());
        values[Decode(pair.substr(0, end))] = Decode(pair.substr(std::min(end + 1, pair.size())));
    }
    return values;
}

bool IsWebAddress(std::string_view address) {
    return address.starts_with("http://") || address.starts_with("https://");
}
