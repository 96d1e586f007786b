#include "engine/storage/JsonRecord.h"

#include <gtest/gtest.h>

namespace {

struct Rating {
    float value = 0;
    std::int32_t games = 0;
};

struct Player {
    std::string name;
    std::optional<Rating> rating;
    std::optional<bool> public_ = true;
    std::vector<Rating> history;
    DateTime since;
    Json anything;
    std::shared_ptr<const Rating> best;
};

struct Wide {
    int a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w, x, y, z, A, B, C, D, E, F;
};

} // namespace

TEST(JsonRecord, WritesFieldsInTheirOrderAndReadsThemBack) {
    const std::string text = R"({"name":"Ada","rating":{"value":0.5,"games":3},"public":null,)"
                             R"("history":[{"value":1.0,"games":1}],"since":"2024-05-01T15:45:07.250+02:00",)"
                             R"("anything":{"b":1,"a":[]},"best":{"value":2.0,"games":1}})";
    const Player player = FromJson<Player>(ParseJson(text));
    EXPECT_EQ(player.name, "Ada");
    EXPECT_EQ(player.rating->games, 3);
    EXPECT_EQ(player.public_, std::nullopt);
    EXPECT_EQ(WriteJson(ToJson(player)), text);
}

TEST(JsonRecord, IgnoresWhatIsUnknownAndKeepsWhatIsMissing) {
    const Player player = FromJson<Player>(ParseJson(R"({"age":7,"name":null})"));
    EXPECT_EQ(player.name, "");
    EXPECT_EQ(player.public_, true);
    EXPECT_FALSE(player.rating);
}

TEST(JsonRecord, NamesTheMemberOfAnotherKind) {
    try {
        FromJson<Player>(ParseJson(R"({"rating":{"games":"many"}})"));
        FAIL();
    } catch (const JsonError& error) {
        EXPECT_STREQ(error.what(), "rating: games: Expected a whole number, found string");
    }
    EXPECT_THROW(FromJson<Player>(ParseJson("null")), JsonError);
}

TEST(JsonRecord, HasUpTo32Fields) {
    const Wide wide = FromJson<Wide>(ParseJson(R"({"q":17,"F":32})"));
    EXPECT_EQ(wide.q, 17);
    EXPECT_EQ(wide.F, 32);
}
