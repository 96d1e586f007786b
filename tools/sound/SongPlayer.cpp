#include "SongPlayer.h"

#include "Mastering.h"
#include "Score.h"
#include "Space.h"
#include "Synthesis.h"

namespace {

constexpr double ceiling = -2; // decibels; encoding may add a little

std::vector<double> KickTimes(const Song& song) {
    std::vector<double> times;
    for (const Track& track : song.tracks)
        if (track.instrument == Kick && track.layer.empty())
            for (const Note& note : NotesOf(song, track))
                times.push_back(song.SecondsAt(note.beat));
    return times;
}

// Steps back for every kick and returns before the next: the music breathes.
void Duck(Mono& sound, const std::vector<double>& kicks, double depth) {
    std::size_t next = 0;
    double last = -1;
    for (std::size_t i = 0; i < sound.size(); ++i) {
        const double now = SecondsOf(i);
        while (next < kicks.size() && kicks[next] <= now)
            last = kicks[next++];
        if (last < 0)
            continue;
        const double since = now - last;
        sound[i] *= static_cast<float>(1 - depth * std::min(since / 0.008, 1.0) * Fading(since, 0.45));
    }
}

Mono PlayTrack(const Song& song, const Track& track) {
    Random random(song.name + track.name);
    Mono sound;
    for (const Note& note : NotesOf(song, track)) {
        const double start = song.SecondsAt(note.beat) + note.delay;
        const double held = song.SecondsAt(note.beat + note.beats) - song.SecondsAt(note.beat);
        const double strength = std::clamp(note.strength * (1 + 0.08 * random.Centred()), 0.05, 1.0);
        const Mono played = Play(track.instrument, {FrequencyOfKey(note.key), 0.96 * held, strength, random});
        const std::size_t first = SamplesIn(std::max(start + track.loose * random.Centred(), 0.0));
        if (sound.size() < first + played.size())
            sound.resize(first + played.size());
        for (std::size_t i = 0; i < played.size(); ++i)
            sound[first + i] += played[i];
    }
    return sound;
}

struct Desk {
    Stereo dry, room, echo;
};

void PlaceTrack(Desk& desk, const Track& track, const Mono& sound) {
    Stereo placed;
    if (track.width > 0)
        placed = Widen(sound, track.width);
    else
        placed.Add(sound, 0, 1, track.pan);
    const double gain = FromDecibels(track.volume);
    desk.dry.Add(placed, gain);
    if (track.room > 0)
        desk.room.Add(placed, gain * track.room);
    if (track.echo > 0)
        desk.echo.Add(placed, gain * track.echo);
}

} // namespace

std::map<std::string, Stereo> PlaySong(const Song& song) {
    const std::vector<double> kicks = KickTimes(song);
    std::map<std::string, Desk> desks;
    for (const Track& track : song.tracks) {
        Mono sound = PlayTrack(song, track);
        if (track.duck > 0)
            Duck(sound, kicks, track.duck);
        PlaceTrack(desks[track.layer], track, sound);
    }

    const double beatSeconds = 60 / song.tempo;
    const std::size_t loopSamples = SamplesIn(song.SecondsAt(song.Bars() * song.beatsPerBar));
    std::map<std::string, Stereo> recordings;
    Stereo together;
    for (auto& [layer, desk] : desks) {
        Stereo& recording = recordings[layer] = std::move(desk.dry);
        if (desk.echo.Size() > 0) {
            const Stereo repeats = Echo(desk.echo, 0.75 * beatSeconds, 0.38);
            recording.Add(repeats);
            desk.room.Add(repeats, 0.2);
        }
        if (desk.room.Size() > 0)
            recording.Add(Reverberation(desk.room, 1.7));
        RemoveRumble(recording);
        if (song.loops)
            WrapTail(recording, loopSamples);
        together.Add(recording);
    }

    // All layers share one gain, so that they fit when they play together.
    const double gain = FromDecibels(song.loudness - MeasureLoudness(together).integrated);
    for (auto& [layer, recording] : recordings) {
        recording.Scale(gain);
        Limit(recording, ceiling, song.loops ? Ending::Loops : Ending::Fades);
        if (!song.loops)
            TrimEnd(recording);
    }
    return recordings;
}
