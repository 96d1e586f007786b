/*
 * Reads the promotion document, refuses it if a media address is not on the web, and finds the
 * words for a locale.
 */
#include "home/promotion/PromotionConfig.h"

#include "engine/net/HttpAddress.h"
#include "engine/storage/JsonRecord.h"

const LocalizedPromotionText* PromotionTileConfig::FindText(const std::string& locale) const {
    // Codes have to match exactly, so "en-US" falls back to "en". Of two entries with the same
    // code the first wins. The result points into this config and is valid only while its list is
    // unchanged.
    for (const std::string& code : {locale, std::string("en")})
        for (const LocalizedPromotionText& text : localizedPromotionText)
            if (text.locale == code)
                return &text;
    return nullptr;
}

PromotionConfig PromotionConfig::Parse(std::string_view text) {
    const PromotionConfig config = FromJson<PromotionConfig>(ParseJson(text));
    for (const PromotionTileConfig* tile : {&config.left, &config.right})
        for (const std::string& address : {tile->videoUrl, tile->imageUrl, tile->iconUrl})
            if (!address.empty() && !IsWebAddress(address))
                throw std::runtime_error("\"" + address + "\" is no web address");
    return config;
}
