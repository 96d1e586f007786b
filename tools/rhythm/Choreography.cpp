#include "Choreography.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

using Tone = Tune::Tone;
using Section = Tune::Section;

constexpr double tolerance = 0.002; // beat lists count in milliseconds
constexpr double silentStart = 4;
constexpr double silentEnd = 3;     // of the last bar; the sound may die away before that
constexpr double sameArrowGap = 1;  // the arm has to come back first
constexpr double restedSeconds = 2; // then an arm is wherever the player likes
constexpr double twoRingsGap = 1.6;
constexpr double bodyGap = 0.8;  // free on both sides of a note for the body
constexpr double specialGap = 1; // and of stars, holds and shakes
constexpr std::size_t mostStars = 3;
constexpr std::size_t notesPerUnscored = 50; // holds and shakes count as notes, but never score

struct Rules {
    double gap;
    double handGap;
    int restBeats; // before each section
    int weakestStrength;
};

constexpr Rules easyRules {.gap = 0.8, .handGap = 1.6, .restBeats = 3, .weakestStrength = 2};
constexpr Rules hardRules {.gap = 0.4, .handGap = 0.8, .restBeats = 2, .weakestStrength = 1};

Limb Other(Limb hand) { return hand == Limb::Left ? Limb::Right : Limb::Left; }

bool IsWithin(double time, double from, double to) {
    return time > from + tolerance && time < to - tolerance;
}

void Clear(Beatmap& map, double from, double to) {
    std::erase_if(map, [&](const MapNote& note) { return IsWithin(note.time, from, to); });
}

class Choreographer {
public:
    Choreographer(const Tune& tune, Mode mode, Difficulty difficulty)
        : tune_(tune),
          mode_(mode),
          isHard_(difficulty == Difficulty::Hard),
          rules_(isHard_ ? hardRules : easyRules) {}

    Beatmap Run() {
        for (std::size_t index = 0; index < tune_.sections.size(); ++index)
            DealSection(index);
        if (mode_ == Mode::Catch) {
            AddShake();
        } else if (isHard_) {
            AddStars();
            AddRoll();
        }
        return map_;
    }

private:
    // The strongest tones first, as long as there is room between those that were taken.
    std::vector<Tone> ChooseTones(const Section& section) const {
        const double rest = tune_.EndOf(section) - rules_.restBeats * tune_.beat;
        const double last = std::min(rest, tune_.EndOf(tune_.sections.back()) - silentEnd);
        std::vector<Tone> chosen;
        for (int strength = 3; strength >= rules_.weakestStrength; --strength) {
            for (const Tone& tone : section.tones) {
                const auto isNear = [&](const Tone& other) {
                    return std::abs(other.time - tone.time) < rules_.gap - tolerance;
                };
                const bool hasRoom = std::none_of(chosen.begin(), chosen.end(), isNear);
                if (tone.strength == strength && tone.time >= silentStart && tone.time <= last + tolerance
                    && hasRoom)
                    chosen.push_back(tone);
            }
        }
        std::sort(chosen.begin(), chosen.end(),
            [](const Tone& one, const Tone& other) { return one.time < other.time; });
        return chosen;
    }

    // A section that begins like an earlier one, in any octave.
    bool Returns(std::size_t index) const {
        static constexpr std::size_t motifLength = 6;
        const std::vector<Tone>& tones = tune_.sections[index].tones;
        const auto isSameNote = [](const Tone& one, const Tone& other) {
            return (one.key - other.key) % 12 == 0;
        };
        return std::any_of(
            tune_.sections.begin(), tune_.sections.begin() + index, [&](const Section& earlier) {
                return std::min(tones.size(), earlier.tones.size()) >= motifLength
                    && std::equal(
                        tones.begin(), tones.begin() + motifLength, earlier.tones.begin(), isSameNote);
            });
    }

    void DealSection(std::size_t index) {
        const Section& section = tune_.sections[index];
        const std::vector<Tone> tones = ChooseTones(section);
        sectionKeys_.clear();
        for (const Tone& tone : tones)
            sectionKeys_.push_back(tone.key);
        std::sort(sectionKeys_.begin(), sectionKeys_.end());

        const Limb leadingHand = Returns(index) ? Limb::Left : Limb::Right;
        for (int bar = 0; bar < section.bars; bar += Tune::barsPerPhrase) {
            const double start = section.start + bar * tune_.bar();
            const double end = start + Tune::barsPerPhrase * tune_.bar();
            std::vector<Tone> phrase;
            for (const Tone& tone : tones)
                if (tone.time >= start - tolerance && tone.time < end - tolerance)
                    phrase.push_back(tone);
            if (phrase.empty())
                continue;

            // A section opens with both hands, its second phrase with the body; on Hard, in turn with both.
            const bool opensWithBody = bar > 0 && (!isHard_ || index % 2 == 1);
            if (opensWithBody)
                AddBodyNote(phrase.front().time);
            else if (index > 0)
                AddPair(phrase.front());
            DealPhrase(phrase, leadingHand);
        }
    }

    void DealPhrase(const std::vector<Tone>& phrase, Limb hand) {
        const auto isLower = [](const Tone& one, const Tone& other) { return one.key < other.key; };
        const int highestKey = std::max_element(phrase.begin(), phrase.end(), isLower)->key;
        for (const Tone& tone : phrase) {
            if (!IsFree(hand, tone.time) && IsFree(Other(hand), tone.time))
                hand = Other(hand);
            if (!IsFree(hand, tone.time))
                continue;
            const Move move = mode_ == Mode::Slash ? NextArrow(hand, tone.time, tone.key == highestKey)
                                                   : NextRing(hand, tone);
            map_.push_back({tone.time, hand, move});
            hand = Other(hand);
        }
    }

    MapNote LastOf(Limb limb) const {
        const auto last =
            std::find_if(map_.rbegin(), map_.rend(), [&](const MapNote& note) { return note.limb == limb; });
        return last == map_.rend() ? MapNote {.time = -100} : *last;
    }

    bool IsFree(Limb hand, double time) const {
        return time - LastOf(hand).time >= rules_.handGap - tolerance
            && time - LastOf(Limb::Body).time >= bodyGap - tolerance;
    }

    Move NextArrow(Limb hand, double time, bool isHighest) const {
        const MapNote last = LastOf(hand);
        if (!isHard_ || time - last.time > restedSeconds)
            return isHighest ? Move::Outward : Move::Down;
        if (last.move == Move::Outward)
            return Move::Inward;
        if (last.move == Move::Down)
            return Move::Up;
        return isHighest ? Move::Outward : Move::Down;
    }

    bool CanReach(Limb hand, Move ring, double time) const {
        const MapNote last = LastOf(hand);
        return time - last.time >= twoRingsGap - tolerance || std::abs(int(ring) - int(last.move)) <= 1;
    }

    // High tones go to high rings.
    Move NextRing(Limb hand, const Tone& tone) const {
        const auto [from, to] = std::equal_range(sectionKeys_.begin(), sectionKeys_.end(), tone.key);
        const double rank = double((from - sectionKeys_.begin()) + (to - sectionKeys_.begin())) / 2;
        const Move ring = std::array {Move::Low, Move::Middle, Move::Top}.at(
            std::size_t(3 * rank / double(sectionKeys_.size())));
        return CanReach(hand, ring, tone.time) ? ring : Move::Middle;
    }

    void AddPair(const Tone& tone) {
        Clear(map_, tone.time - rules_.handGap, tone.time);
        Move move = Move::Down;
        if (mode_ == Mode::Catch) {
            move = NextRing(Limb::Left, tone);
            if (!CanReach(Limb::Right, move, tone.time))
                move = Move::Middle;
        } else {
            std::erase_if(map_, [&](const MapNote& note) {
                return note.move == move && tone.time - note.time < sameArrowGap - tolerance;
            });
        }
        map_.push_back({tone.time, Limb::Left, move});
        map_.push_back({tone.time, Limb::Right, move});
    }

    void AddBodyNote(double time) {
        Clear(map_, time - bodyGap, time);
        map_.push_back({time, Limb::Body, mode_ == Mode::Slash ? Move::Down : Move::Center});
    }

    // Whole beats that leave the special gap free.
    double SpecialStep() const { return std::ceil(specialGap / tune_.beat - tolerance) * tune_.beat; }

    void AddStars() {
        for (std::size_t star = 0; star < mostStars && star + 2 < tune_.sections.size(); ++star) {
            const double time = tune_.sections[star + 2].start - SpecialStep();
            Clear(map_, time - specialGap, time + specialGap);
            map_.push_back({time, star % 2 == 0 ? Limb::Left : Limb::Right, Move::Avoid});
        }
    }

    // Three strokes on a band end the last loud section, before the song fades.
    void AddRoll() {
        const double end = tune_.sections.back().start - 2 * SpecialStep();
        const double start = end - 2 * SpecialStep();
        Beatmap map = map_;
        Clear(map, start - specialGap, end + specialGap);
        map.push_back({start, Limb::Right, Move::Down, end});
        for (const double time : {start, (start + end) / 2, end})
            map.push_back({time, Limb::Right, Move::Down});
        KeepIfGradeSIsInReach(map);
    }

    // In the middle of the short, quiet section in which a song catches its breath.
    void AddShake() {

        const Section& quietest = *std::min_element(tune_.sections.begin() + 1, tune_.sections.end() - 1,
            [](const Section& one, const Section& other) {
                return std::pair(one.bars, one.tones.size()) < std::pair(other.bars, other.tones.size());
            });
        const double start = quietest.start + tune_.bar();
        const double end = start + 2 * tune_.bar();
        Beatmap map = map_;
        Clear(map, start - specialGap, end + specialGap);
        map.push_back({start, Limb::Body, Move::Shake, end});
        KeepIfGradeSIsInReach(map);
    }

    void KeepIfGradeSIsInReach(const Beatmap& map) {
        if (map.size() >= notesPerUnscored)
            map_ = map;
    }

    const Tune& tune_;
    const Mode mode_;
    const bool isHard_;
    const Rules rules_;
    std::vector<int> sectionKeys_; // sorted
    Beatmap map_;
};

// From `start` on, one every `step` seconds. The hands take turns, and go through the moves together.
void AddRun(Beatmap& map, double start, double step, int count, const std::vector<Move>& moves) {
    for (int i = 0; i < count; ++i)
        map.push_back({start + i * step, i % 2 == 0 ? Limb::Right : Limb::Left, moves[i / 2 % moves.size()]});
}

Beatmap SlashLesson() {
    Beatmap map;
    for (const double time : {18.5, 20.5, 22.5, 24.5, 26.5})
        map.push_back({time, Limb::Right, Move::Down});
    for (const double time : {34.5, 36.5, 40.5, 44.5})
        map.push_back({time, Limb::Left, Move::Down});
    AddRun(map, 46.5, 1, 3, {Move::Down});
    AddRun(map, 52.5, 1, 4, {Move::Down});
    AddRun(map, 59.5, 1, 4, {Move::Outward});
    AddRun(map, 68.5, 1, 4, {Move::Down, Move::Outward});
    return map;
}

Beatmap CatchLesson() {
    Beatmap map;
    for (const double time : {16.5, 21.0, 21.5, 22.0})
        map.push_back({time, Limb::Left, Move::Top});
    AddRun(map, 26, 2, 8, {Move::Top, Move::Middle, Move::Low, Move::Middle});
    AddRun(map, 43, 1, 13, {Move::Middle, Move::Top, Move::Middle, Move::Low});
    for (const double time : {59.0, 62.0})
        map.push_back({time, Limb::Body, Move::Center});
    return map;
}

} // namespace

Beatmap Choreograph(const Tune& tune, Mode mode, Difficulty difficulty) {
    return Choreographer(tune, mode, difficulty).Run();
}

Beatmap ChoreographTutorial(const Tune& tune, Mode mode) {
    const bool isSlash = mode == Mode::Slash;
    const double from = isSlash ? 80 : 69;
    const double to = isSlash ? 104 : 108;
    Beatmap map = isSlash ? SlashLesson() : CatchLesson();
    for (const MapNote& note : Choreograph(tune, mode, Difficulty::Easy)) {
        const bool wasTaught = note.limb != Limb::Body || note.move == Move::Center;
        if (wasTaught && note.time >= from && note.time <= to)
            map.push_back(note);
    }
    return map;
}
