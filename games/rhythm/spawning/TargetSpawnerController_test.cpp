/*
 * Plays short songs through spawners, notes, statistics and music together, stepping a simulated
 * world frame by frame. Start deals the notes and starts the song, and StrokeBetween and PlayUntil
 * move time forward with the one switch on or off. The fixture collects judgements in judged and
 * the timing at the bar in barErrors. Times within a test have to rise, since these helpers only
 * step forward.
 */
#include "games/rhythm/spawning/TargetSpawnerController.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestSounds.h"
#include "engine/testing/TestWorld.h"
#include "games/rhythm/audio/GameTimeController.h"
#include "games/rhythm/audio/KeySoundController.h"
#include "games/rhythm/audio/MusicController.h"
#include "games/rhythm/notes/HoldNote.h"
#include "games/rhythm/notes/InPlaceNote.h"
#include "games/rhythm/notes/LaneNote.h"
#include "games/rhythm/notes/Note.h"
#include "games/rhythm/notes/NoteEvent.h"
#include "games/rhythm/notes/TargetEffectPlayer.h"
#include "games/rhythm/notes/ToggleState.h"
#include "games/rhythm/notes/ToggleStateManager.h"
#include "games/rhythm/records/GameStats.h"
#include "games/rhythm/scenes/Stage.h"
#include "games/rhythm/spawning/NoteTemplateManager.h"
#include "games/rhythm/spawning/TargetLane.h"
#include "games/rhythm/spawning/TargetSpawner.h"
#include "games/rhythm/stats/GameStatsComputer.h"
#include "games/rhythm/stats/GameStatsController.h"

#include <gmock/gmock.h>

namespace Rhythm {

namespace {

// A lane for the left hand's Down, a ring, and the clock of a song. The test presses their one switch.
class Notes : public testing::Test {
protected:
    Notes() {
        music.audioSource = root.Add<AudioSource>();
        music.timeController = clock;
        clock.musicController = music;
        keySound.audioSource = root.Add<AudioSource>();
        stats.gameStatsComputer = root.Add<SlashStatsComputer>();
        stats.NoteEventReceived.Subscribe(stats, [this](const NoteEvent& event) { judged.push_back(event); });
        switches.leftHandStatesByDirectionIndex = {{}, hand};
        switches.statesByLaneIndex = {{}, hand};

        templates.noteTemplateForDown = {"Ball", [this](SceneObject& object) -> Note& {
                                             auto& note = object.Add<LaneNote>();
                                             note.renderingRoot = object.Add("Look");
                                             note.BarPassed.Subscribe(note, [this, &note] {
                                                 barErrors.push_back(
                                                     music.CurrentPlayTime() - note.noteItem.startTimestamp);
                                             });
                                             return note;
                                         }};
        templates.noteTemplateForHold = {
            "Hold", [](SceneObject& object) -> Note& { return object.Add<HoldNote>(); }};
        templates.noteTemplateForCatchInPlace = {
            "Note", [](SceneObject& object) -> Note& {
                auto& note = object.Add<InPlaceNote>();
                note.noteAnimator = object.Add<Animator>();
                note.noteAnimator->states = {
                    {{InPlaceNote::fadeInClip, 1.2f}}, {{InPlaceNote::fadeOutClip, 0.4f}}};
                return note;
            }};
        AddSpawner<TargetLane>(0);
        AddSpawner<TargetSpawner>(1);
    }

    template <class Spawner> void AddSpawner(int lane) {
        auto& spawner = root.Add("Lane").Add<Spawner>();
        spawner.laneIndex = lane;
        spawner.noteTemplateManager = templates;
        spawner.toggleStateManager = switches;
        spawner.gameTimeController = clock;
        spawner.gameStatsController = stats;
        spawner.keySoundController = keySound;
        spawner.effectPlayer = root.Add("Effects").Add<TargetEffectPlayer>();
        controller.spawners.push_back(spawner);
    }

    static NoteItem Ball(float time) {
        return {.startTimestamp = time,
            .targetLane = 0,
            .hitDirection = NoteHitDirection::Down,
            .delayThresholdForPerfect = 0.3f};
    }
    static NoteItem InRing(float time) {
        return {.startTimestamp = time, .targetLane = 1, .isForCatchInPlace = true};
    }

    // The total is read after the notes are dealt, because dealing is what sums it up. The clip is
    // silent and holds two values per sample time, one for each channel.
    void Start(const std::vector<NoteItem>& notes, double songSeconds = 12) {
        const auto song = std::make_shared<LocalMusicInfo>();
        song->localAudioClip = std::make_shared<AudioClip>(
            "silence", std::vector<float>(std::size_t(songSeconds * AudioMixer::sampleRate) * 2));
        music.SetMusicInfo(song);
        controller.LoadBeatmapToSpawners(notes);
        stats.SetScoreComputingContext({controller.GetTotalNotes()});
        controller.OnGameStart();
        music.StartPlayingWhenReady();
    }

    // Checks before it steps, so it may overshoot by up to a frame, and it ends with the music
    // even if the time is not reached.
    void PlayUntil(double time) {
        while (music.IsPlaying() && clock.currentPlayTime < time)
            world.Step(frame);
    }

    void StrokeBetween(double from, double until) {
        PlayUntil(from);
        hand.TurnOn();
        PlayUntil(until);
        hand.TurnOff();
    }

    std::string Judgements() const {
        std::string letters;
        for (const NoteEvent& event : judged)
            letters += event.IsPerfect() ? 'P' : event.IsGood() ? 'G' : 'm';
        return letters;
    }

    static constexpr float frame = 1 / 60.0f;
    // Members are initialised in the order of declaration, so the world exists before root is
    // added to the active scene, and root before its components.
    TestWorld world;
    SceneObject& root = ActiveScene().Add("Game");
    MusicController& music = root.Add<MusicController>();
    GameTimeController& clock = root.Add<GameTimeController>();
    KeySoundController& keySound = root.Add<KeySoundController>();
    GameStatsController& stats = root.Add<GameStatsController>();
    NoteTemplateManager& templates = root.Add<NoteTemplateManager>();
    ToggleStateManager& switches = root.Add<ToggleStateManager>();
    ToggleState& hand = root.Add<ToggleState>();
    TargetSpawnerController& controller = root.Add<TargetSpawnerController>();
    std::vector<NoteEvent> judged;
    std::vector<double> barErrors;
};

// At time 0 the first two balls are already 1.75 and 0.75 s late to appear, and spawn only because
// the song has just begun. A stroke 0.33 s late is beyond the 0.3 s for a perfect but still good;
// 0.45 s is a miss. Three hits among six notes give 3 * 100,000 / 6 = 50,000.
TEST_F(Notes, OnALaneAreHitOnlyJustAfterTheBar) {
    Start({Ball(1), Ball(2), Ball(3), Ball(4), Ball(5), Ball(5.1f)});
    StrokeBetween(0.8, 1.1);  // begun early
    StrokeBetween(1.7, 1.95); // over too early
    StrokeBetween(3.33, 3.6); // late
    StrokeBetween(4.45, 4.6); // too late
    // It comes 0.2 s after the first and 0.1 s after the second, yet counts for one of them only.
    StrokeBetween(5.2, 5.7);  // one stroke for two notes
    PlayUntil(7);
    EXPECT_EQ(Judgements(), "PmGmPm");
    EXPECT_TRUE(stats.AllNotesReceived());
    EXPECT_EQ(stats.GetGameStats()->score, 50'000);
    EXPECT_FALSE(root.FindInChildren<Note>());
}

TEST_F(Notes, InARingAreAllCaughtByARestingHand) {
    Start({InRing(2), InRing(2.2f), InRing(4), InRing(6)});
    StrokeBetween(1, 2.5);
    StrokeBetween(4.3, 4.35);
    StrokeBetween(6.45, 7);
    EXPECT_EQ(Judgements(), "GGGm");
    EXPECT_NEAR(judged.at(0).HitTimeDelay(), frame, frame + 0.001);
    EXPECT_EQ(stats.GetGameStats()->maxCombo, 3);
    EXPECT_FALSE(root.FindInChildren<Note>());
}

// The hold comes first in the list, as only a hold already spawned can take up the notes after it.
// The ball at 4 falls on its end and still belongs to it, the one at 4.5 does not. No stroke is
// made, so misses must carry the mark too.
TEST_F(Notes, OnAHoldBelongToItWhichItselfNeverScores) {
    NoteItem hold = Ball(3);
    hold.isHoldNote = true;
    hold.endTimestamp = 4;
    Start({hold, Ball(3), Ball(4), Ball(4.5f)});
    PlayUntil(6);
    ASSERT_EQ(judged.size(), 3u);
    EXPECT_TRUE(judged[0].isAssociatedWithHoldNote && judged[1].isAssociatedWithHoldNote);
    EXPECT_FALSE(judged[2].isAssociatedWithHoldNote);
    EXPECT_EQ(stats.GetGameStats()->totalNotes, 4);
}

TEST_F(Notes, ThatAreLongOverdueAreLeftOut) {
    // Starting at 5 s rules out the allowance for the start of a song. The balls are to appear at
    // 1.25, 4.55, 4.85 and 6.25 s: the first two are 3.75 and 0.45 s late, over the limit of 0.3,
    // the third only 0.15, and the fourth is still to come.
    clock.musicStartPlayOffsetInSeconds = 5;
    Start({Ball(4), Ball(7.3f), Ball(7.6f), Ball(9)}); // a lane shows 2.75 s
    PlayUntil(10);
    ASSERT_EQ(judged.size(), 2u);
    EXPECT_EQ(judged[0].item.startTimestamp, 7.6f);
}

TEST_F(Notes, ReachTheBarWithTheMusicAlsoWhenFramesStall) {
    std::vector<NoteItem> notes;
    for (float time = 3; time < 60; time += 1)
        notes.push_back(Ball(time));
    int endCount = 0;
    music.AudioEnded.Subscribe(music, [&] { ++endCount; });
    Start(notes, 61);
    // A note travels for 2.75 s and a long frame comes every 3 s, at 1.4, 4.4 and so on, so each
    // note meets one on its way, but not at the moment it is due.
    for (double stall = 1.4; music.IsPlaying(); stall += 3) {
        PlayUntil(stall);
        world.Step(0.1f);
    }
    world.Step(frame);
    EXPECT_EQ(endCount, 1);
    ASSERT_EQ(barErrors.size(), notes.size());
    for (const double error : barErrors)
        EXPECT_NEAR(error, frame / 2, frame / 2 + 0.002);
}

TEST_F(Notes, ThatFollowTheClockAreStillOnTimeAfterAHiccup) {
    templates.noteTemplateForDown.Change(
        [](Note& note) { static_cast<LaneNote&>(note).followsPlayClock = true; });
    clock.timeResetThreshold = 0.02;
    std::vector<NoteItem> notes;
    for (float time = 3; time < 12; time += 1)
        notes.push_back(Ball(time));
    Start(notes, 13);
    for (double hiccup = 1.4; music.IsPlaying(); hiccup += 1) {
        PlayUntil(hiccup);
        // A frame of 0.3 s of which the game sees 0.1 s, as the program has it
        world.time.SetScale(1 / 3.0f);
        // The music moves on by 0.3 s and the game by 0.1, a gap of 0.2 s, ten times the threshold
        // set above.
        world.Step(0.3f);
        world.time.SetScale(1);
    }
    ASSERT_EQ(barErrors.size(), notes.size());
    for (const double error : barErrors)
        EXPECT_NEAR(error, frame / 2, frame / 2 + 0.022);
}

TEST_F(Notes, ClickExactlyAtTheirTime) {
    keySound.keySound = ToneClip(440, 0.05);
    const Heard heard;
    // Neither time falls on a multiple of 1/60 s and the tolerance is 1 ms, so clicks that began
    // with a frame would fail. No stroke is made: the sound does not wait for a hit.
    Start({Ball(3.005f), InRing(4.01f)});
    PlayUntil(5);
    const double end = music.CurrentPlayTime();
    std::vector<double> clicks;
    for (std::size_t i = 0; i < heard.samples.size(); i += 2) {
        // Counted back from the end, two values to a sample time: the pair 2 * sampleRate values
        // before the end sounded 1 s earlier.
        const double time = end - double(heard.samples.size() - i) / 2 / AudioMixer::sampleRate;
        // A tone passes this level many times, so a click counts as new only 0.5 s after the last.
        if (heard.samples[i] > 0.01f && (clicks.empty() || time > clicks.back() + 0.5))
            clicks.push_back(time);
    }
    EXPECT_THAT(
        clicks, testing::ElementsAre(testing::DoubleNear(3.005, 0.001), testing::DoubleNear(4.01, 0.001)));
}

TEST_F(Notes, GiveAGradeByTheShareThatWasHit) {
    using enum GameStatsGrade;
    // Of 40 notes, 39 are exactly 97.5 percent and 37 exactly 92.5, so reaching a threshold must
    // be enough for its grade.
    for (const auto& [hits, grade] :
        {std::pair(39, S), {38, A}, {37, A}, {34, B}, {32, C}, {31, D}, {25, E}, {23, F}}) {
        stats.ResetStats();
        stats.SetScoreComputingContext({40});
        for (int i = 0; i < hits; ++i)
            stats.ReceiveNoteEvent({Ball(1), true, 1.1});
        EXPECT_EQ(stats.GetGameStats()->grade, grade) << hits;
    }
}

} // namespace

} // namespace Rhythm
