#include "engine/text/Encoding.h"

#include <gtest/gtest.h>

TEST(Encoding, CountsUtf16Units) {
    EXPECT_EQ(Utf16Length(""), 0u);
    EXPECT_EQ(Utf16Length("Zoë跳"), 4u);
    EXPECT_EQ(Utf16Length("a😀"), 3u);
}

TEST(Encoding, Base64GoesThereAndBack) {
    const std::pair<std::string, std::string> cases[] {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {std::string("\0\xFF\xFE", 3), "AP/+"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    EXPECT_FALSE(FromBase64("Zg=!"));
}
