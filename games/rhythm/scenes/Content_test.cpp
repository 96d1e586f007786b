/*
 * Checks that the beatmaps that come with the game can be played by a person. Each one is parsed
 * in the format of its mode, and then its notes are measured: how many there are, how far apart,
 * how soon after the start and how long before the end of the song.
 */
#include "games/rhythm/scenes/Content.h"

#include "engine/core/Assets.h"
#include "engine/testing/TestWorld.h"
#include "games/rhythm/beatmap/BeatmapParser.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/beatmap/NoteItem.h"

#include <gtest/gtest.h>
#include <map>
#include <vector>

namespace Rhythm {

namespace {

// In seconds; allows for the rounding of timestamps.
constexpr float tolerance = 0.003f;

// Chooses the same text field that the content fills for the mode, since the other one is empty.
std::vector<NoteItem> NotesOf(const BeatmapInfo& beatmap) {
    const bool isSlash = beatmap.gameModeType == GameModeType::Slash;
    BeatmapParser parser;
    parser.SetConfig({.beatmapFormat = isSlash ? BeatmapFormat::Slash : BeatmapFormat::Catch2});
    return parser.LoadBeatmap(isSlash ? beatmap.strokeBeatmap() : beatmap.baseBeatmap(), isSlash);
}

// 0 and 1 for the hands, 2 for the body.
int LimbOf(const NoteItem& note) {
    // Slash lanes 0 and 1 are the hands, and all higher ones count as the body.
    if (!note.isForCatchInPlace)
        return std::min(note.targetLane, 2);
    // A whole-number division: lanes 0 to 4 give 0, lanes 5 to 9 give 1.
    return note.targetLane / 5;
}

// The gap, in seconds, is the least time between different moments with notes. One limb needs at
// least twice as much between its own notes.
void ExpectArmsCanFollow(const std::vector<NoteItem>& notes, float gap) {
    std::map<int, NoteItem> lastOfLimb;
    float last = 0;
    for (const NoteItem& note : notes) {
        if (note.isHoldNote)
            continue;
        SCOPED_TRACE(note.startTimestamp);
        // Notes with equal times are meant to be played together and need no gap. As last begins
        // at 0, the first note is measured from the start of the song.
        if (note.startTimestamp != last)
            EXPECT_GE(note.startTimestamp - last, gap - tolerance);
        last = note.startTimestamp;

        if (const auto before = lastOfLimb.find(LimbOf(note)); before != lastOfLimb.end()) {
            const bool isSameArrow =
                !note.isForCatchInPlace && note.hitDirection == before->second.hitDirection;
            const bool skipsARing = std::abs(note.targetLane - before->second.targetLane) > 1;
            // With a gap of 0.4, a limb needs 0.8 s as a rule, 1 s to repeat an arrow in Slash,
            // and 1.6 s in Catch to go from lane 1 to lane 3. Two notes at one time for the same
            // limb fail, as the difference is 0.
            const float needed = std::max(2 * gap,
                skipsARing && note.isForCatchInPlace ? 1.6f
                    : isSameArrow                    ? 1.0f
                                                     : 0);
            EXPECT_GE(note.startTimestamp - before->second.startTimestamp, needed - tolerance);
        }
        lastOfLimb[LimbOf(note)] = note;
    }
}

TEST(MelodrixContent, HasTwelveBeatmapsThatArmsCanFollow) {
    TestWorld world;
    int count = 0;
    for (const MusicInfoPtr& song : Content::Current().songsWithoutTutorial->musicInfos) {
        const double length = AudioClip::Load(AssetFile(song->addressableAddress))->length();
        for (const BeatmapInfo& beatmap : song->beatmapInfos) {
            SCOPED_TRACE(song->id + " " + beatmap.id);
            const bool isEasy = beatmap.beatmapDifficulty == BeatmapDifficulty::Easy;
            const std::vector<NoteItem> notes = NotesOf(beatmap);
            ASSERT_GE(notes.size(), isEasy ? 50u : 75u);
            ExpectArmsCanFollow(notes, isEasy ? 0.8f : 0.4f);
            EXPECT_GE(notes.front().startTimestamp, 4);
            EXPECT_LE(notes.back().startTimestamp, length - 2);
            const auto unscored = std::count_if(
                notes.begin(), notes.end(), [](const NoteItem& note) { return note.isHoldNote; });
            // At most one note in fifty may be a hold note: 75 notes allow one, 100 allow two.
            EXPECT_LE(50 * std::size_t(unscored), notes.size());
            ++count;
        }
    }
    // Three songs with two modes and two difficulties each. It also catches an empty collection,
    // for which the loops would check nothing.
    EXPECT_EQ(count, 12);
}

} // namespace

} // namespace Rhythm
