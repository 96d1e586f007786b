/*
 * Feeds small beatmaps to the parser and checks the notes, the metadata and the kind of exception.
 * Load wraps note lines in a file with 18 columns, so the expected column is x * 18 / 512. The
 * last test damages a good file at random and accepts either a result or a refusal.
 */
#include "games/rhythm/beatmap/BeatmapParser.h"

#include "engine/core/Random.h"
#include "engine/testing/TestTapper.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <stdexcept>

namespace Rhythm {

namespace {

// The frame mixes all three line endings, an empty line, a line before any section and a blank
// before the number, so each test covers these as well.
std::vector<NoteItem> Load(const std::string& notes, BeatmapFormat format = BeatmapFormat::Slash) {
    BeatmapParser parser;
    parser.SetConfig({.beatmapFormat = format});
    return parser.LoadBeatmap(
        "banner\r\n[Difficulty]\r\nCircleSize: 18\n\n[HitObjects]\r" + notes, format == BeatmapFormat::Slash);
}

TEST(BeatmapParser, GivesEachColumnItsLane) {
    using enum NoteHitDirection;
    using enum BeatmapFormat;
    // For example, 412 falls in column 14, the first of Slash without a direction, and 384 in
    // column 13, which is crazy in Catch2. The negative and the largest x test the clamp.
    const struct {
        BeatmapFormat format;
        int x;
        int lane;
        NoteHitDirection direction = Undefined;
        bool isInPlace = false;
        bool isCrazy = false;
    } cases[] {{Slash, -90, 0, Up}, {Slash, 28, 0, Up}, {Slash, 29, 0, Down}, {Slash, 213, 1, Left},
        {Slash, 384, 2, Right}, {Slash, 412, 3}, {Slash, 2'147'483'647, 4}, {Catch1, 298, -1},
        {Catch1, 241, 6, Undefined, true}, {Catch2, 14, 5, Undefined, true},
        {Catch2, 355, 10, Undefined, true}, {Catch2, 384, 11, Undefined, false, true}, {Catch2, 440, -1}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.x);
        const NoteItem note = Load(fmt::format("{},192,1000,1,0", expected.x), expected.format).at(0);
        EXPECT_EQ(note.targetLane, expected.lane);
        EXPECT_EQ(note.hitDirection, expected.direction);
        EXPECT_EQ(note.isForCatchInPlace, expected.isInPlace);
        EXPECT_EQ(note.isCrazyNote, expected.isCrazy);
        EXPECT_EQ(note.delayThresholdForPerfect, expected.format == Slash ? 0.3f : 0.15f);
    }
    // Column 9 is a gap of Slash, so the note is dropped.
    EXPECT_TRUE(Load("270,192,1000,1,0").empty());
}

TEST(BeatmapParser, ReadsHoldsAvoidNotesAndChords) {
    // The first two share 1500 ms; the third is one millisecond off.
    const std::vector<NoteItem> notes = Load("64,192,1500,128,0,2250:0:0\n0,0,1500,1,3\n0,0,1501,1,1");
    EXPECT_EQ(notes.at(0),
        (NoteItem {.startTimestamp = 1.5f,
            .endTimestamp = 2.25f,
            .targetLane = 0,
            .hitDirection = NoteHitDirection::Left,
            .hasNoteWithSameTiming = true,
            .isHoldNote = true}));
    EXPECT_TRUE(notes.at(1).isAvoidNote);
    EXPECT_EQ(notes.at(1).delayThresholdForPerfect, 0);
    EXPECT_FALSE(notes.at(2).isAvoidNote || notes.at(2).hasNoteWithSameTiming);
}

TEST(BeatmapParser, ThrowsForWhatIsMalformed) {
    // These follow the [HitObjects] line of Load. 4294967296 does not fit an int, and 270 lies in
    // an ignored column, yet its bad time still counts.
    for (const char* text : {"[Colours]", "[", "0,0,1.5,1,0", "0,0,,1,0", "0,0,4294967296,1,0", "270,0,x,1,0",
             "[Difficulty]\nCircleSize:4.5"})
        EXPECT_THROW(Load(text), std::invalid_argument) << text;
    // No sound, a hold without an end, and notes with zero columns.
    for (const char* text :
        {"0,0,1000,1", "0,0,1000,128,0", "[Difficulty]\nCircleSize:0\n[HitObjects]\n0,0,1,1,0"})
        EXPECT_THROW(Load(text), std::out_of_range) << text;
    // A format outside the enum is caught by the bounds check of the tables.
    EXPECT_THROW(Load("0,0,1,1,0", BeatmapFormat(3)), std::out_of_range);
    // An empty file name, a key without a colon, and a tempo too large for an int.
    for (const char* text : {"[General]\nAudioFilename:", "[Metadata]\nTitle", "[TimingPoints]\n0,1e-30"})
        EXPECT_THROW(BeatmapParser::BeatmapMetadata::Parse(text), std::out_of_range) << text;
}

TEST(BeatmapParser, ReadsMetadataAndTheLastRealTempo) {
    // Only the file name loses its leading blank, so the artist keeps one. The -100 leaves the 180
    // of the line before it.
    const auto metadata = BeatmapParser::BeatmapMetadata::Parse(
        "[General]\nAudioFilename: a b.mp3\n[Metadata]\n"
        "Title:T\nArtist: A\nCreator:C\nVersion:V\n[TimingPoints]\n0,500,4\n9,333.33,4\n20,-100,4\n");
    EXPECT_EQ(
        metadata.ToSummaryString(), "Audio: a b.mp3\nTitle: T\nArtist:  A\nCreator: C\nVersion: V\nBPM: 180");
}

// Mutation fuzzing; the sanitizers are the judges. On a day with time: ZUMALO_TAPS=10000000
TEST(BeatmapParser, SurvivesDamagedFiles) {
    const std::string intact =
        "[General]\nAudioFilename: a\n[Difficulty]\nCircleSize:18\n[TimingPoints]\n0,500\n"
        "[HitObjects]\n64,192,1500,128,0,2250:0\n511,192,2147483647,1,2,0:0\n";
    const std::string_view symbols = "0123456789-+e.,:[]\n\r \xff";
    // A fixed seed makes each run repeat the same damage.
    Random random(1);
    int refusedCount = 0;
    const int rounds = TestTapper::ActionCount(1000);
    for (int round = 0; round < rounds; ++round) {
        // The cut and the few edits remove far less than the whole text, so there is always a
        // position to draw.
        std::string text = intact.substr(0, intact.size() - random.Below(30));
        for (std::size_t edits = random.Below(4); edits > 0; --edits)
            text.replace(random.Below(text.size()), random.Below(3), random.Below(10),
                symbols[random.Below(symbols.size())]);
        // Both exceptions of the parser derive from std::logic_error; one of another kind would
        // fail the test.
        try {
            BeatmapParser::BeatmapMetadata::Parse(text);
            BeatmapParser().LoadBeatmap(text, true);
        } catch (const std::logic_error&) {
            ++refusedCount;
        }
    }
    // Damage that is never or always refused would exercise only one outcome.
    EXPECT_GT(refusedCount, 0);
    EXPECT_LT(refusedCount, rounds);
}

} // namespace

} // namespace Rhythm
