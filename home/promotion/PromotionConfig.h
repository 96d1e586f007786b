#pragma once

#include <string>
#include <string_view>
#include <vector>

// The document that says what the promotion pane shows. Its JSON members have the names of these fields.

struct LocalizedPromotionText {
    std::string locale;
    std::string title;
    std::string description;
};

struct PromotionTileConfig {
    std::string videoUrl;
    std::string imageUrl;
    std::string iconUrl;
    std::string appUrl;
    bool isVideo = false;
    bool isComingSoon = false;
    std::vector<LocalizedPromotionText> localizedPromotionText;

    // That of the locale, else the English one, else none.
    const LocalizedPromotionText* FindText(const std::string& locale) const;
};

struct PromotionConfig {
    PromotionTileConfig left;
    PromotionTileConfig right;

    // Throws if the text is no such document, or if a picture or a video of it is not on the web.
    static PromotionConfig Parse(std::string_view text);
};
