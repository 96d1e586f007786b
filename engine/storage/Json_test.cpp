#include "engine/storage/Json.h"

#include <gtest/gtest.h>

TEST(Json, ReadsStrictly) {
    const Json json =
        ParseJson(R"({"count":3,"big":4294967296,"half":0.5,"name":"Ada","none":null,"on":true})");

    EXPECT_EQ(ReadMember<std::int32_t>(json, "count"), 3);
    EXPECT_EQ(ReadMember<double>(json, "count"), 3);
    EXPECT_EQ(ReadMember<std::int64_t>(json, "big"), 4294967296);
    EXPECT_EQ(ReadMember<std::string>(json, "name"), "Ada");
    EXPECT_TRUE(ReadMember<bool>(json, "on"));

    EXPECT_THROW(ReadMember<std::int32_t>(json, "big"), JsonError);
    EXPECT_THROW(ReadMember<std::int32_t>(json, "half"), JsonError);
    EXPECT_THROW(ReadMember<std::string>(json, "count"), JsonError);
    EXPECT_THROW(ReadMember<std::string>(json, "none"), JsonError);
    EXPECT_THROW(ReadMember<std::string>(json, "missing"), JsonError);
    EXPECT_THROW(ReadMember<std::string>(Json(), "missing"), JsonError);
    EXPECT_THROW(ParseJson(R"({"count":3)"), JsonError);
}

TEST(Json, RefusesMoreLevelsThanTheStackHolds) {
    const auto nested = [](int levels) { return std::string(levels, '[') + std::string(levels, ']'); };
    EXPECT_EQ(WriteJson(ParseJson(nested(400))), nested(400));
    EXPECT_THROW(ParseJson(nested(100'000)), JsonError);
    EXPECT_EQ(ParseJson("[\"\\\"" + std::string(1000, '[') + "\"]").size(), 1u); // a text is no level
}

TEST(Json, ReadsLeniently) {
    const Json json = ParseJson(R"({"name":"Ada","none":null})");

    EXPECT_EQ(ReadOptionalMember<std::string>(json, "name"), "Ada");
    EXPECT_EQ(ReadOptionalMember<std::string>(json, "none"), std::nullopt);
    EXPECT_EQ(ReadOptionalMember<std::string>(json, "missing"), std::nullopt);
    EXPECT_EQ(FindMember(Json("text"), "missing"), nullptr);
    EXPECT_THROW(ReadOptionalMember<bool>(json, "name"), JsonError);
}

TEST(Json, WritesWhatReadsBackExactly) {
    Json json;
    json["z"] = 0.1 + 0.2;
    json["a"] = 0.1f;
    json["m"] = std::numeric_limits<std::int64_t>::min();
    json["text"] = "a\"\n\xff";

    const std::string text = WriteJson(json);
    EXPECT_EQ(text,
        "{\"z\":0.30000000000000004,\"a\":0.10000000149011612,\"m\":-9223372036854775808,"
        "\"text\":\"a\\\"\\n\xEF\xBF\xBD\"}");
    const Json copy = ParseJson(text);
    EXPECT_EQ(ReadMember<double>(copy, "z"), 0.1 + 0.2);
    EXPECT_EQ(ReadMember<float>(copy, "a"), 0.1f);
}
