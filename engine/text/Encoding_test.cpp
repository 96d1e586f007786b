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

TEST(Encoding, EscapesWhatHasAMeaningInAnAddress) {
    EXPECT_EQ(EscapeUri("a b&c=é/~"), "a%20b%26c%3D%C3%A9%2F~");
    EXPECT_EQ(EscapeUri(std::string_view("abc", 0)), "");
}
