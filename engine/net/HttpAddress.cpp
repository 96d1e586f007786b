#include "engine/net/HttpAddress.h"

#include <curl/curl.h>
#include <memory>

namespace {

class ParsedAddress {
public:
    bool Set(const std::string& address) {
        return curl_url_set(parts_.get(), CURLUPART_URL, address.c_str(), 0) == CURLUE_OK;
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
