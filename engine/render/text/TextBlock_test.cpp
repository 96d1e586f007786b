#include "engine/render/text/TextBlock.h"
#include "engine/testing/TestWorld.h"

namespace {

TextBlock Block(const std::string& text, TextStyle style = {}) {
    TextBlock block;
    style.size = 100;
    block.Set(text, style);
    return block;
}

} // namespace

TEST(TextBlock, IsWorkedOutOnlyWhenItChanges) {
    TextBlock block = Block("Reaction");
    const int before = TextBlock::workCount();
    for (int frame = 0; frame < 3; ++frame)
        block.Set("Reaction", block.style());
    EXPECT_EQ(TextBlock::workCount(), before);
    block.Set("Reactions", block.style());
    EXPECT_EQ(TextBlock::workCount(), before + 1);
}

TEST(TextBlock, DigitsAreEquallyWide) {
    const float width = Block("00:00").size().x;
    for (const char* time : {"11:11", "27:45"})
        EXPECT_FLOAT_EQ(Block(time).size().x, width);
}

TEST(TextBlock, WrapsAtWordsAndBetweenChineseLetters) {
    const float oneWord = Block("player ").size().x;
    EXPECT_EQ(Block("player player player", {.maximumWidth = oneWord * 1.1f}).lineCount(), 3);
    EXPECT_EQ(Block("player player player", {.maximumWidth = oneWord * 2}).lineCount(), 2);
    EXPECT_EQ(Block("one\ntwo\n").lineCount(), 3);
    EXPECT_EQ(Block("playerplayer", {.maximumWidth = oneWord}).lineCount(), 2);

    // Four letters fit, but the comma may not begin a line.
    const TextBlock chinese = Block("再玩一次，好", {.maximumWidth = 410});
    EXPECT_EQ(chinese.lineCount(), 2);
    EXPECT_EQ(chinese.PlaceOf(9).y, 0);

    const TextBlock short_ =
        Block("player player player", {.maximumWidth = oneWord * 1.5f, .maximumLines = 1});
    EXPECT_EQ(short_.lineCount(), 1);
    EXPECT_LE(short_.size().x, oneWord * 1.5f);
    EXPECT_GT(short_.glyphs().size(), 6u);

    // What was measured for a text is enough for it.
    const TextBlock free = Block("Downloading (150MB)");
    EXPECT_EQ(Block("Downloading (150MB)", {.maximumWidth = free.size().x}).lineCount(), 1);
}

TEST(TextBlock, FindsLinksAndCursorPlaces) {
    const TextBlock block =
        Block("See <link=\"https://zumalo.example/terms\">the terms</link> <color=#FF0000>now</color>");
    const TextBlock before = Block("See ");
    const glm::vec2 inLink {before.size().x + 20, 50};
    EXPECT_EQ(block.LinkAt(inLink), "https://zumalo.example/terms");
    EXPECT_EQ(block.LinkAt({10, 50}), "");
    EXPECT_EQ(block.LinkAt({block.size().x - 10, 50}), "");
    EXPECT_EQ(block.glyphs().back().color, Color::Hex(0xFF0000));

    const TextBlock score = Block("<bounce>+2</bounce> <b>");
    EXPECT_TRUE(score.glyphs().front().bounces);
    EXPECT_FALSE(score.glyphs().back().bounces);
    EXPECT_EQ(score.glyphs().size(), 5u); // an unknown mark is text

    const TextBlock typed = Block("a<color=#FF0000>b", {.marks = TextMarks::Shown});
    EXPECT_EQ(typed.glyphs().size(), 17u);
    EXPECT_EQ(typed.IndexAt({0, 50}), 0u);
    EXPECT_EQ(typed.IndexAt({9999, 50}), 17u);
    EXPECT_EQ(typed.IndexAt(typed.PlaceOf(5) + glm::vec2(1, 10)), 5u);
}

TEST(TextBlock, WholeTextsStandInOneFace) {
    EXPECT_EQ(FaceFor("Play again 2×"), FontFace::Latin);
    EXPECT_EQ(FaceFor("再玩一次"), FontFace::Chinese);
    EXPECT_EQ(FaceFor("Play 再"), FontFace::Chinese);
    const TextBlock digit = Block("5");
    const TextBlock mixed = Block("等级5");
    EXPECT_EQ(mixed.glyphs().back().image, digit.glyphs().back().image);
}
