/*
 * Turns the text of a beatmap into notes and metadata. ForEachLine cuts the text into lines and
 * hands each to a callback, along with the section it stands in; LoadBeatmap and
 * BeatmapMetadata::Parse differ in what their callbacks pick out. A note is placed with the
 * laneCount known when its line is read, so the Difficulty section has to come before the notes.
 * From the column, the tables and the small column methods derive the lane, the direction and the
 * flags for the configured format.
 */
#include "games/rhythm/beatmap/BeatmapParser.h"

#include "engine/core/Names.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/NoteItem.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <fmt/format.h>
#include <functional>
#include <map>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace Rhythm {

namespace {

using Section = BeatmapParser::BeatmapElements;

constexpr int fieldWidth = 512;
// Type and sound are bit sets, of which one bit each matters here: a type of 128 is a hold, a
// sound of 3 includes the avoid bit, a sound of 1 does not.
constexpr int holdTypeBit = 0x80;
constexpr int avoidSoundBit = 0x02;

// The lane of each column, by BeatmapFormat.
constexpr std::array<std::array<int, 18>, 3> laneTable {{
    {0, 0, 0, 0, -1, 1, 1, 1, 1, -1, 2, 2, 2, 2, 3, 3, 4, 4},
    {0, 1, 2, -1, 3, 4, 5, -1, 6, -1, -1, -1, 7, 8, 9, 10, 11, 12},
    {5, 6, 7, 8, 9, -1, 4, 3, 2, 1, 0, -1, 10, 11, 12, -1, -1, -1},
}};
// Notes in these columns are dropped. Other columns with lane -1, such as column 10 of Catch1,
// still give a note.
constexpr std::array<std::array<int, 2>, 3> ignoredColumns {{{4, 9}, {3, 7}, {5, 11}}};

// The piece of that index, when the line is cut at every one of the separators.
std::string_view Piece(std::string_view line, std::string_view separators, int index) {
    // Each separator ends a piece, so two in a row enclose an empty one.
    for (int i = 0; i < index; ++i) {
        const std::size_t end = line.find_first_of(separators);
        if (end == line.npos)
            throw std::out_of_range("A line of the beatmap has too few pieces");
        line.remove_prefix(end + 1);
    }
    return line.substr(0, line.find_first_of(separators));
}

// The whole text has to be a number once blanks and a plus are gone, so "4.5" fails as an int. A
// value out of the type's range is refused in the same way.
template <class Number> Number ParseNumber(std::string_view text) {
    static constexpr std::string_view blanks = " \t";
    // Text of blanks alone finds npos here, which is cut to its size. It ends up empty, and
    // from_chars refuses it.
    text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
    text = text.substr(0, text.find_last_not_of(blanks) + 1);
    // from_chars accepts no plus. In "+-5" it is kept, so that this is refused and not read as -5.
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);

    Number number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size())
        throw std::invalid_argument(fmt::format("Not a valid number in the beatmap: '{:.40}'", text));
    return number;
}

Section ParseSectionHeader(std::string_view line) {
    // Drops the brackets. A lone "[" counts as two characters, which gives an empty name and keeps
    // the subtraction from wrapping around.
    const std::string_view name = line.substr(1, std::max<std::size_t>(line.size(), 2) - 2);
    // HitObjects ends the search, so it has to stay the last section.
    for (int section = 0; section <= int(Section::HitObjects); ++section)
        if (NameOf(Section(section)) == name)
            return Section(section);
    throw std::invalid_argument(fmt::format("Unknown section in the beatmap: '{:.40}'", name));
}

// Lines before the first header come with Section::None. Of "\r\n", each character ends a line,
// and the empty line between them is skipped.
void ForEachLine(std::string_view text, const std::function<void(Section, std::string_view)>& read) {
    Section section = Section::None;
    while (!text.empty()) {
        const std::string_view line = Piece(text, BeatmapParser::kSeparators, 0);
        // Takes the separator along, which the last line may lack.
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        if (line.starts_with('['))
            section = ParseSectionHeader(line);
        else if (!line.empty())
            read(section, line);
    }
}

void MarkNotesWithSameTiming(std::vector<NoteItem>& notes) {
    // Exact floats work as keys, since equal milliseconds are divided into equal floats.
    std::unordered_map<float, int> counts;
    for (const NoteItem& note : notes)
        ++counts[note.startTimestamp];
    for (NoteItem& note : notes)
        note.hasNoteWithSameTiming = counts[note.startTimestamp] > 1;
}

} // namespace

std::vector<NoteItem> BeatmapParser::LoadBeatmap(std::string_view beatmapTxt, bool isStrokeBeatmap) {
    std::vector<NoteItem> notes;
    ForEachLine(beatmapTxt, [&](Section section, std::string_view line) {
        if (section == Section::HitObjects)
            ParseBeatmapNote(line, notes, isStrokeBeatmap);
        else if (section == Section::Difficulty)
            ParseDifficultyLine(line);
    });
    // Has to wait for all notes, as a later line may share the time of an earlier one. Dropped
    // notes do not count.
    MarkNotesWithSameTiming(notes);
    return notes;
}

void BeatmapParser::ParseDifficultyLine(std::string_view line) {
    if (Piece(line, ":", 0) == "CircleSize")
        laneCount = ParseNumber<int>(Piece(line, ":", 1));
}

void BeatmapParser::ParseBeatmapNote(
    std::string_view line, std::vector<NoteItem>& notes, bool isStrokeBeatmap) const {
    // Cuts at colons, too, so that piece 5 of a line ending in "2250:0:0" is 2250.
    const auto number = [&](int index) { return ParseNumber<int>(Piece(line, ",:", index)); };
    // 64 bits wide, because a large x times laneCount would overflow an int.
    const std::int64_t x = number(0);
    NoteItem note;
    note.startTimestamp = float(number(2)) / 1000;
    note.isHoldNote = number(3) & holdTypeBit;
    note.isAvoidNote = number(4) & avoidSoundBit;
    // Only a hold needs a sixth piece; other notes may end after the sound.
    note.endTimestamp = note.isHoldNote ? float(number(5)) / 1000 : 0;

    // Without a column, the upper bound of the clamp below would be under its lower one, which is
    // undefined.
    if (laneCount < 1)
        throw std::out_of_range("The beatmap has notes, but no columns");
    // With 18 columns, an x of 28 gives 504 / 512, column 0, and 29 gives 522 / 512, column 1. An
    // x outside the field lands in the first or last column.
    const int column = int(std::clamp<std::int64_t>(x * laneCount / fieldWidth, 0, laneCount - 1));
    // Checked after the numbers are read, so a malformed line throws even in an ignored column.
    const std::span<const int> ignored = IgnoreLaneIndexes();
    if (std::find(ignored.begin(), ignored.end(), column) != ignored.end())
        return;

    note.targetLane = GetTargetLaneIndex(column);
    note.isCrazyNote = IsCrazyNote(column);
    note.isForCatchInPlace = IsForCatchInPlace(column);
    note.hitDirection = GetNoteHitDirection(column);
    // Reads the hold and avoid flags, which have to be set by now.
    note.delayThresholdForPerfect = ComputeDelayThresholdForPerfect(
        isStrokeBeatmap ? GameModeType::Slash : GameModeType::Catch, note, config);
    notes.push_back(note);
}

std::span<const int> BeatmapParser::IgnoreLaneIndexes() const {
    return ignoredColumns.at(std::size_t(config.beatmapFormat));
}

// A file may name more columns than the table has; those beyond it get lane -1.
int BeatmapParser::GetTargetLaneIndex(int column) const {
    const auto& lanes = laneTable.at(std::size_t(config.beatmapFormat));
    return column < int(lanes.size()) ? lanes[column] : -1;
}

bool BeatmapParser::IsForCatchInPlace(int column) const {
    if (config.beatmapFormat == BeatmapFormat::Catch1)
        return column == 8;
    return config.beatmapFormat == BeatmapFormat::Catch2 && column <= 12;
}

bool BeatmapParser::IsCrazyNote(int column) const {
    return config.beatmapFormat == BeatmapFormat::Catch2 && (column == 13 || column == 14);
}

// Left hand, right hand and body have five columns each: the four directions and a gap.
NoteHitDirection BeatmapParser::GetNoteHitDirection(int column) const {
    // From column 14 on, lanes have no direction. Below that, the remainder is the enumerator's
    // value: column 7 gives 8 % 5 = 3, Left.
    if (config.beatmapFormat != BeatmapFormat::Slash || column > 13)
        return NoteHitDirection::Undefined;
    return NoteHitDirection((column + 1) % 5);
}

float BeatmapParser::ComputeDelayThresholdForPerfect(
    GameModeType gameModeType, const NoteItem& noteItem, const BeatmapParerConfig& config) {
    if (noteItem.isAvoidNote || noteItem.isHoldNote)
        return 0;
    if (gameModeType == GameModeType::Slash)
        return config.slashNoteDelayThresholdForPerfect;
    return gameModeType == GameModeType::Catch ? config.catchNoteDelayThresholdForPerfect : 0;
}

// ---- Metadata ------------------------------------------------------------------------------------------

// A beat length below 0 only changes the speed of an earlier timing point.
static std::optional<int> TempoOf(std::string_view timingPoint) {
    const double beatMilliseconds = ParseNumber<double>(Piece(timingPoint, ",", 1));
    // Negated so that NaN, which from_chars can read, gives no tempo either.
    if (!(beatMilliseconds > 0))
        return {};
    // The half rounds to the nearest: 333.33 ms gives about 180.5, cut to 180.
    const double bpm = 60'000 / beatMilliseconds + 0.5;
    // Has to precede the cast, which is undefined for a double that does not fit.
    if (bpm > std::numeric_limits<int>::max())
        throw std::out_of_range("The beatmap's tempo is out of range");
    return int(bpm);
}

BeatmapParser::BeatmapMetadata BeatmapParser::BeatmapMetadata::Parse(std::string_view text) {
    BeatmapMetadata metadata;
    const std::map<std::string_view, std::string*> fields {{"Title", &metadata.title},
        {"Artist", &metadata.artist}, {"Creator", &metadata.creator}, {"Version", &metadata.version}};

    // The last positive beat length wins: 500 and then -100 leaves 120 bpm.
    ForEachLine(text, [&](Section section, std::string_view line) {
        const std::string_view key = Piece(line, ":", 0);
        if (section == Section::General && key == "AudioFilename")
            metadata.audioFile = Piece(line, ":", 1).substr(1); // a blank follows the colon
        else if (section == Section::Metadata && fields.contains(key))
            *fields.at(key) = Piece(line, ":", 1);
        else if (section == Section::TimingPoints)
            metadata.bpm = TempoOf(line).value_or(metadata.bpm);
    });
    return metadata;
}

std::string BeatmapParser::BeatmapMetadata::ToSummaryString() const {
    return fmt::format("Audio: {}\nTitle: {}\nArtist: {}\nCreator: {}\nVersion: {}\nBPM: {}", audioFile,
        title, artist, creator, version, bpm);
}

} // namespace Rhythm
