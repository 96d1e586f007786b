#pragma once

#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/NoteItem.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Rhythm {

// How the columns of a file become the lanes of a scene.
enum class BeatmapFormat { Slash, Catch1, Catch2 };

// Reads beatmap files: sections such as "[HitObjects]", and there one note a line, as
// "x,y,milliseconds,type,sound[,end]". The x, out of 512, gives the column.
//
// Files come from outside. Whatever is wrong with one is thrown: std::invalid_argument for an unknown
// section or a malformed number, std::out_of_range for a missing piece or column.
class BeatmapParser {
public:
    static constexpr std::string_view kSeparators = "\n\r";

    enum class BeatmapElements {
        None,
        General,
        Editor,
        Metadata,
        Difficulty,
        Events,
        TimingPoints,
        HitObjects
    };

    struct BeatmapParerConfig {
        BeatmapFormat beatmapFormat = BeatmapFormat::Slash;
        float catchNoteDelayThresholdForPerfect = 0.15f;
        float slashNoteDelayThresholdForPerfect = 0.3f;
    };

    struct BeatmapMetadata {
        std::string audioFile;
        std::string title;
        std::string artist;
        std::string creator;
        std::string version;
        int bpm = 0;

        static BeatmapMetadata Parse(std::string_view text); // on any thread
        std::string ToSummaryString() const;
    };

    int laneCount = 0; // columns of the last file that named them
    BeatmapParerConfig config;

    void SetConfig(const BeatmapParerConfig& aConfig) { config = aConfig; }
    std::vector<NoteItem> LoadBeatmap(std::string_view beatmapTxt, bool isStrokeBeatmap); // in file order

    static float ComputeDelayThresholdForPerfect(
        GameModeType gameModeType, const NoteItem& noteItem, const BeatmapParerConfig& config);

private:
    void ParseDifficultyLine(std::string_view line);
    void ParseBeatmapNote(std::string_view line, std::vector<NoteItem>& notes, bool isStrokeBeatmap) const;

    std::span<const int> IgnoreLaneIndexes() const;
    int GetTargetLaneIndex(int column) const;
    bool IsForCatchInPlace(int column) const;
    bool IsCrazyNote(int column) const;
    NoteHitDirection GetNoteHitDirection(int column) const;
};

} // namespace Rhythm
