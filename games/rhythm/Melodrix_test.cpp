/*
 * Plays the rhythm game from the outside: these tests open a scene, send keys, taps or poses, let
 * time pass through person, and then check the result. Results are read from labels on the screen,
 * from reported analytics events, from the saved playerData and from components found in the
 * active scene. Most cases use the Melodrix fixture with its helpers for opening a song, passing
 * the set-up and letting notes play themselves. Two further fixtures run demo scenes and several
 * screen shapes. Order matters throughout, since waits are measured against the song's own times
 * and reports pile up over the plays of one test.
 */
#include "games/rhythm/Melodrix.h"

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/Threads.h"
#include "engine/input/Keys.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/Json.h"
#include "engine/storage/SaveGames.h"
#include "engine/testing/TestTapper.h"
#include "engine/text/NumberText.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/testing/TestReports.h"
#include "foundation/tiles/GameTile.h"
#include "gameframework/demo/DemoSkill.h"
#include "gameframework/testing/TestGameScene.h"
#include "gameframework/testing/TestPerson.h"
#include "games/rhythm/app/MusicGameZUSceneLoader.h"
#include "games/rhythm/app/SceneNames.h"
#include "games/rhythm/app/Singleton.h"
#include "games/rhythm/app/SingletonManager.h"
#include "games/rhythm/audio/MusicController.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/demo/CatchDemoPlayer.h"
#include "games/rhythm/menu/GameModeAnimationController.h"
#include "games/rhythm/menu/GameModePageController.h"
#include "games/rhythm/menu/MainCoordinator.h"
#include "games/rhythm/notes/TouchBar.h"
#include "games/rhythm/play/GameControlsManager.h"
#include "games/rhythm/play/GameCoreController.h"
#include "games/rhythm/records/AllPlayerData.h"
#include "games/rhythm/scenes/Content.h"
#include "games/rhythm/setup/GameSetupController.h"
#include "games/rhythm/setup/GameSetupStatus.h"
#include "games/rhythm/setup/SlashActionSetupController.h"
#include "games/rhythm/stats/GameStatsController.h"
#include "games/rhythm/testing/TestMelodrix.h"
#include "games/rhythm/tutorial/InstructionVideoController.h"
#include "games/rhythm/tutorial/SlashTutorialController.h"
#include "games/rhythm/tutorial/TutorialEvents.h"
#include "pose/followers/InGamePoseNodeFollower.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/networks/MlProcessorUtils.h"

#include <array>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <string>
#include <vector>

namespace Rhythm {

namespace {

using testing::ElementsAre;
using Melodrix = TestMelodrix;

// Five seconds, with one note for the left hand at the first.
MusicInfoPtr ShortSong(
    const std::string& beatmap = "[Difficulty]\nCircleSize:18\n[HitObjects]\n42,0,1000,1,0") {
    // Each call makes a new song, so a test can change its own without touching another's. Its
    // only beatmap has the id "map", which OpenSong is given to choose it.
    const auto song = std::make_shared<LocalMusicInfo>();
    song->id = "short";
    // The samples of both channels lie in one vector, hence 5 * 2 * sampleRate floats for five
    // seconds.
    song->localAudioClip =
        std::make_shared<AudioClip>("silence", std::vector<float>(5 * 2 * AudioMixer::sampleRate));
    // The lambda keeps its own copy of the text, because the parameter is gone by the time the
    // beatmap is asked for.
    song->beatmapInfos = {{.id = "map", .strokeBeatmap = [beatmap] { return beatmap; }}};
    return song;
}

// Joins the texts of the hints in the active scene, so two hints at once would show up as one
// longer string and fail a comparison. A hint that is still fading, with an alpha of 0.9 or less,
// counts as not shown, and the result is empty when there is none.
std::string ShownHints() {
    std::string texts;
    for (const Ref<GroupOpacity>& group : ActiveScene().FindAllInChildren<GroupOpacity>())
        if (group->object().name == "Hint" && group->object().IsActiveInScene() && group->alpha > 0.9f)
            texts += group->object().FindInChildren<Label>()->text();
    return texts;
}

// Walks the whole way by keys, first for Slash and then for Catch, in one world. The second round
// proves that leaving for home lets the game start afresh, and the checks after the loop count
// what both rounds left behind.
TEST_F(Melodrix, IsPlayedByKeysFromTheWelcomeToTheSummaryAndHomeTwice) {
    for (const bool isSlash : {true, false}) {
        Load(SceneNames::menu);
        person.Wait(0.6f);
        Press(Key::Return);
        if (isSlash)
            Press(Key::Right, 0.2f);
        // The mode picked on this page decides which game scene is awaited further down.
        Press(Key::Return);
        EXPECT_TRUE(IsShown(isSlash ? "SLASH" : "CATCH") && IsShown("Tutorial"));
        Press(Key::Right, 1.6f);
        Press(Key::Right, 1.6f);
        Press(Key::Up);
        EXPECT_FALSE(IsShown("Best"));
        Press(Key::Return, 0);
        // A second Return while the first one is still being carried out must not start the song
        // twice; the count of melodrix_start_playing_music after the loop would show it.
        Press(Key::Return, 0); // impatient
        // An ASSERT inside a helper returns from that helper alone. The wrapper makes its failure
        // end the test as well, rather than let later steps run in the wrong scene.
        ASSERT_NO_FATAL_FAILURE(AwaitScene(isSlash ? SceneNames::slashGame : SceneNames::catchGame));

        ASSERT_NO_FATAL_FAILURE(PassSetup());
        LetNotesPlayThemselves();
        ASSERT_TRUE(person.WaitAtMost(95, [] { return IsShown("Longest combo"); }));
        person.Wait(3);
        // Reports are kept over both rounds, so the last one belongs to the play that has just
        // ended.
        const Json end = Reported("melodrix_end_game_play").back();
        // The summary and the menu show the score with grouped digits, so the reported number gets
        // the same form before it is looked for.
        const std::string score = GroupedText(end["score"].get<std::int64_t>());
        EXPECT_EQ(end["beatmap_id"], isSlash ? "slash-hard" : "catch-hard");
        EXPECT_EQ(end["hit"], end["total_notes"].get<int>() - 1); // but for the hold or the shake
        EXPECT_EQ(end["action_setup_status"], isSlash ? "Succeed" : "NoNeed");
        EXPECT_TRUE(IsShown(score) && IsShown("S"));

        Press(Key::Escape, 0);
        ASSERT_NO_FATAL_FAILURE(AwaitScene(SceneNames::menu));
        EXPECT_TRUE(IsShown("Kitchen Parade") && IsShown("Hard") && IsShown(score));
        // One Escape for each menu page, from the songs back past the welcome page to home.
        for (int page = 0; page < 3; ++page)
            Press(Key::Escape);
        ASSERT_NO_FATAL_FAILURE(AwaitScene("HomeUIScene"));
        // Nothing of the game may outlive its scenes: a singleton or a sound left over here would
        // meet the ones that the next round creates.
        EXPECT_FALSE(Find<KillableSingleton>());
        EXPECT_FALSE(Find<AudioSource>());
    }
    for (const char* event : {"melodrix_launch_game", "melodrix_start_playing_music", "end_recording",
             "game_play_stats", "melodrix_leave_game"})
        EXPECT_EQ(Reported(event).size(), 2u) << event;
    // Slash and Catch were played on the same song, so both plays land in a single song record.
    EXPECT_EQ(AllPlayerData::Read(Saved().Find<Json>("playerData").value())
                  .GetOrCreateSongRecord("kitchen-parade")
                  .playRecords.size(),
        2u);
}

// Takes the way of a host that loads the game through the scene loader: load, reload, then home.
// The second round shows that the scene can be loaded again after it was let go.
TEST_F(Melodrix, GoesHomeTwiceAsDownloadableContent) {
    MusicGameZUSceneLoader loader;
    loader.musicGameTile = MelodrixTile();
    loader.musicGameTile.Change(
        [](GameTile& tile) { tile.addressableType = GameTile::AddressableType::Local; });
    // Lets time pass until the task is done and then asks for its result. The ASSERT leaves this
    // lambda alone, so the checks after it still run.
    const auto finish = [this](const Task<void>& load) {
        ASSERT_TRUE(person.WaitUntil([&] { return !load.IsRunning(); }));
        load.result();
    };
    for (int round = 0; round < 2; ++round) {
        Load(SceneNames::devMenu);
        finish(loader.LoadSceneAsync(SceneNames::sceneIndex));
        finish(loader.ReloadSceneAsync());
        finish(loader.LoadSceneAsync("HomeUIScene"));
        EXPECT_EQ(ActiveScene().name, "HomeUIScene");
        // Home alone is not enough: the loader must also have let go of the game's scene.
        EXPECT_FALSE(AddressableSceneLoader::shared().HoldsScene(SceneNames::sceneIndex));
    }
}

// The pose set-up counts poses inside the box, and those outside neither count nor set the count
// back. The action set-up that follows needs both arms.
TEST_F(Melodrix, SetsUpOnTheFifthPoseInTheBox) {
    OpenSong(ShortSong(), GameModeType::Slash, "map");
    person.Wait(0.5f);
    // Asks anew at each call, so every check sees the state of that moment.
    const auto status = [] { return Find<GameSetupController>()->GetGameSetupStatus(); };
    // Four of these stand in the middle at 128, while 30 and 230 are off to the sides. After all
    // six the count is four, so the set-up is still going on, and the next pose at 128 is the
    // fifth.
    for (const int x : {128, 128, 30, 128, 128, 230})
        ShowPlayerAt(x);
    EXPECT_EQ(status().poseSetupStatus, GameSetupStatusValue::Started);
    ShowPlayerAt(128);
    Find<SlashActionSetupController>()->rightSlashDownState->TurnOn();
    person.Wait(3);
    EXPECT_EQ(status().actionSetupStatus, GameSetupStatusValue::Started); // one arm is not enough
    Find<SlashActionSetupController>()->leftSlashDownState->TurnOn();
    EXPECT_TRUE(person.WaitAtMost(3, [] { return Find<MusicController>()->IsPlaying(); }));
}

// Several things can end a play: the exit button, the end of the music, the retry button.
// Whichever comes first is reported, and the later ones must not report the same play again.
TEST_F(Melodrix, EndsAPlayOnlyOnce) {
    OpenSong(ShortSong(), GameModeType::Slash, "map");
    ASSERT_NO_FATAL_FAILURE(PassSetup());
    person.Wait(2);
    // The note is at 1 s and the clip lasts 5 s, so at about 2 s no note is left but the music
    // still runs.
    Find<GameControlsManager>()->exitButton->Click(); // after the last note; the music goes on to its end
    // Long enough for the music to reach its end, which would be the second chance to report this
    // play.
    person.Wait(5);
    EXPECT_TRUE(IsShown("Longest combo") && IsShown("F"));
    EXPECT_EQ(Reported("end_recording").size(), 1u);

    person.Tap("Again");
    person.Wait(2);
    Press(Key::Return, 0.6f); // only shows the buttons
    // Still the report of the first play: showing the buttons has not ended the second one.
    EXPECT_EQ(Reported("end_recording").size(), 1u);
    Press(Key::Return, 0);
    // The Return before it has already begun the way out, so this click must change nothing: the
    // menu still comes and the reported reason stays "Leave".
    Find<GameControlsManager>()->retryButton->Click(); // while the cover comes
    person.Wait(0.5f);
    // Half a second into leaving, the music must already be well on its way to silence.
    EXPECT_LT(Find<MusicController>()->audioSource->volume(), 0.5f);
    ASSERT_NO_FATAL_FAILURE(AwaitScene(SceneNames::menu));
    ASSERT_EQ(Reported("end_recording").size(), 2u);
    EXPECT_EQ(Reported("end_recording")[1]["is_restart"], true);
    EXPECT_EQ(Reported("melodrix_end_game_play")[1]["end_game_reason"], "Leave");
}

// Without a beatmap id there is nothing to file a result under. The play still runs to its
// summary, but playerData is not even created.
TEST_F(Melodrix, ShowsASummaryButKeepsNoRecordWithoutABeatmap) {
    OpenSong(ShortSong(), GameModeType::Catch, std::nullopt);
    ASSERT_NO_FATAL_FAILURE(PassSetup());
    EXPECT_TRUE(person.WaitAtMost(6, [] { return IsShown("Longest combo"); }));
    EXPECT_FALSE(Saved().Find<Json>("playerData"));
}

// A failed scene load must give the menu back to the player: one error, the page's buttons in
// reach again and no transition left hanging.
TEST_F(Melodrix, UncoversTheMenuWhenAGameSceneIsMissing) {
    Load(SceneNames::menu);
    Press(Key::Return);
    const auto mode = std::make_shared<GameModeInfo>(GameModeInfo {.gameSceneName = "Nowhere"});
    // Raising the event directly puts in a mode that no button offers, one whose scene does not
    // exist.
    Find<GameModePageController>()->GameModeSelected.Raise(mode);
    person.Wait(1.5f);
    Press(Key::Return, 2);
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    EXPECT_TRUE(TestPerson::FindButton("BackToModes"));
    EXPECT_FALSE(Find<MainCoordinator>()->inTransition());
}

// The note's line breaks off after its third field, so reading the beatmap fails. That must give
// one error and no music, and the exit must still work.
TEST_F(Melodrix, CanBeLeftWhenItsBeatmapIsBroken) {
    OpenSong(ShortSong("[HitObjects]\n42,0,10"), GameModeType::Slash, "map");
    Forget(Find<GameCoreController>()->StartPlaying(0));
    person.Wait(1);
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    EXPECT_FALSE(Find<MusicController>()->IsPlaying());
    // A tap away from the game's controls brings up the buttons, among them Exit.
    person.input.Tap(glm::vec2(20, 20));
    person.Tap("Exit");
    // Nothing follows this wait, so its failure needs no wrapper to stop the test.
    AwaitScene(SceneNames::menu);
}

// The two notes are due at 2.4 s and 3.4 s and ask for different moves. The first hint is up at
// 0.9 s, 1.5 s ahead of its note; by 1.9 s the second has taken its place, stays until at least
// 3.2 s and is gone at 4 s.
TEST_F(Melodrix, ExplainsEachNewMoveUntilItsNoteIsThere) {
    OpenSong(ShortSong("[Difficulty]\nCircleSize:18\n[HitObjects]\n312,0,2400,1,0\n412,0,3400,1,0"),
        GameModeType::Slash, "map");
    ASSERT_NO_FATAL_FAILURE(PassSetup());
    // Follows the music's clock, not the time since the test began, because the notes are placed
    // by that clock. The times asked for must rise, since the music does not run back.
    const auto hintsAt = [&](double time) {
        person.WaitAtMost(4, [&] { return Find<MusicController>()->CurrentPlayTime() >= time; });
        return ShownHints();
    };
    EXPECT_EQ(hintsAt(0.9), "Ball in the middle: dip your knees!");
    EXPECT_EQ(hintsAt(1.9), "Spikes: lean away from them!");
    EXPECT_EQ(hintsAt(3.2), "Spikes: lean away from them!");
    EXPECT_EQ(hintsAt(4), "");
}

// Four notes close together are missed and a late fifth is hit. Two misses bring no hint, four
// bring the rule, and the hit takes it away again.
TEST_F(Melodrix, RepeatsItsRuleToWhoMissesUntilANoteIsHit) {
    std::string beatmap = "[Difficulty]\nCircleSize:18\n[HitObjects]\n";
    for (const int time : {800, 1100, 1400, 1700, 3400})
        beatmap += fmt::format("42,0,{},1,0\n", time);
    OpenSong(ShortSong(beatmap), GameModeType::Slash, "map");
    ASSERT_NO_FATAL_FAILURE(PassSetup());
    // Time for the first four notes to come into sight. Had the notes begun to play themselves
    // before that, these would be hit too and no rule would be shown.
    person.Wait(0.3f);
    LetNotesPlayThemselves(); // but for the four that are in sight already

    const auto hintsAfter = [this](int notes) {
        person.WaitAtMost(4, [=] { return Find<GameStatsController>()->ReceivedNotesNumber() == notes; });
        // ShownHints skips a hint that is not yet, or no longer, nearly opaque, so fading needs
        // this half second.
        person.Wait(0.5f);
        return ShownHints();
    };
    EXPECT_EQ(hintsAfter(2), "");
    EXPECT_EQ(hintsAfter(4), "When a ball reaches the line, swing the way of its arrow!");
    EXPECT_EQ(hintsAfter(5), "");
}

// A tap on a ring belongs to the ring and must not bring up the buttons, or a player would uncover
// Exit by playing. A tap elsewhere does bring them up.
TEST_F(Melodrix, LightsARingThatIsPressedAndShowsItsButtonsForOtherTaps) {
    OpenSong(ShortSong(), GameModeType::Catch, "map");
    person.Wait(1);
    const Ref<TouchBar> ring = Find<TouchBar>();
    // Taps are given in screen points, so the ring's place in the world goes through the camera
    // first.
    const glm::vec2 middle = Camera::Main()->ToScreen(ring->transform().position());
    // The first tap switches the ring on and the second switches it off again.
    for (const bool isOn : {true, false}) {
        person.input.Tap(middle);
        EXPECT_EQ(ring->toggleState->IsOn(), isOn);
    }
    EXPECT_FALSE(TestPerson::FindButton("Exit"));
    person.input.Tap(glm::vec2(20, 20));
    person.Wait(0.6f);
    EXPECT_TRUE(TestPerson::FindButton("Exit"));
}

// No single result is expected of the taps. What counts is that nothing breaks and that each error
// left at the end is about a video.
TEST_F(Melodrix, SurvivesSomebodyWhoTapsOnEverything) {
    for (int i = 0; i < TestTapper::ActionCount(250); ++i) {
        // The tapping may have led out of the game, whose manager is then gone. Going back to the
        // menu keeps the remaining actions on this game.
        if (!Find<SingletonManager>())
            Load(SceneNames::menu);
        TestTapper::Act(person.input);
        WaitForWorkers();
    }
    for (const std::string& error : world.TakeErrors()) // who only tests has no videos
        EXPECT_THAT(error, testing::HasSubstr("videos/"));
}

// Runs the Catch tutorial to its end without any input. A missing video costs one error and
// nothing else, and a tutorial leaves no record.
TEST_F(Melodrix, TeachesCatchAlsoWithoutItsVideoAndGoesBackToTheMenu) {
    // Subscribed before the song is opened, so that the path is already wrong when the new scene
    // comes to play its video.
    world.scenes.activeSceneChanged.Subscribe(world.lifetime(), [](const Ref<SceneObject>& scene) {
        if (const auto video = scene->FindInChildren<InstructionVideoController>())
            video->instructionalVideoAddressablePath = "missing.mp4";
    });
    OpenSong(Content::Current().allSongs->musicInfos.front(), GameModeType::Catch, "catch-easy");
    ASSERT_NO_FATAL_FAILURE(PassSetup());
    EXPECT_THAT(world.TakeErrors(), ElementsAre(testing::HasSubstr("missing.mp4")));

    person.Wait(12);
    EXPECT_TRUE(IsShown("Try the rings on both sides"));
    person.Wait(52); // by now the tutorial has caught six notes by itself, and the player none
    EXPECT_EQ(Find<GameStatsController>()->GetGameStats()->hit, 6);
    EXPECT_TRUE(person.WaitAtMost(62, [] { return ActiveScene().name == SceneNames::menu; }));
    EXPECT_FALSE(Saved().Find<Json>("playerData"));
    EXPECT_TRUE(person.WaitAtMost(3, [] { return IsShown("Tutorial"); }));
}

// While the video is up, Return must leave the game's buttons hidden. The same key brings them up
// once the video is gone, which shows that the video alone held them back.
TEST_F(Melodrix, IsNotStoppedByKeysThatArePressedDuringItsVideo) {
    OpenSong(ShortSong(), GameModeType::Slash, "map");
    const Ref<SceneObject> video = Find<InstructionVideoController>()->instructionVideoPlayerRoot;
    const Ref<SceneObject> buttons = Find<GameControlsManager>()->autoHidingLayer->object();
    video->SetActive(true);
    Press(Key::Return, 0.2f);
    EXPECT_FALSE(buttons->IsActive());
    video->SetActive(false);
    Press(Key::Return, 0.2f);
    EXPECT_TRUE(buttons->IsActive());
}

// Follows the voice of the tutorial at chosen times: first with strokes missed, then with notes
// that play themselves.
TEST_F(Melodrix, CommentsOnTheStrokesOfItsSlashTutorial) {
    OpenSong(Content::Current().allSongs->musicInfos.front(), GameModeType::Slash, "slash-easy");
    // Short and long silences in place of praise and advice
    const auto silence = [](int seconds) {
        // The source counts as playing although nothing is heard. The clips for bad strokes hold
        // three times the samples of those for good ones, so the moment when the voice stops
        // depends on which kind was chosen.
        return std::make_shared<AudioClip>("", std::vector<float>(seconds * AudioMixer::sampleRate));
    };
    const Ref<SlashTutorialController> tutorial = Find<SlashTutorialController>();
    tutorial->goodClips = AudioClips(10, silence(1));
    tutorial->badClips = AudioClips(4, silence(3));
    ASSERT_NO_FATAL_FAILURE(PassSetup());
    world.TakeErrors(); // who only tests has no videos

    const auto speaksAt = [&](double time) {
        person.WaitAtMost(30, [&] { return tutorial->gameTimeController->currentPlayTime >= time; });
        return tutorial->audioSource->IsPlaying();
    };
    EXPECT_TRUE(speaksAt(4));
    EXPECT_FALSE(speaksAt(19.2));
    LetNotesPlayThemselves(); // from the third note on
    EXPECT_TRUE(speaksAt(20.6));
    EXPECT_TRUE(speaksAt(23.7));
    EXPECT_FALSE(speaksAt(24.6));
}

// ---- Through the camera and the network ----------------------------------------------------------------

class MelodrixDemo : public TestGameScene, public testing::WithParamInterface<const char*> {
protected:
    MelodrixDemo() : TestGameScene(AddMelodrix) { MlProcessorUtils::settings().networkThreads = 1; }
};

// Allows one miss among the first five notes, since the hits hang on recognised poses and not on
// notes that play themselves.
TEST_P(MelodrixDemo, HitsItsFirstNotes) {
    Load(GetParam());
    ASSERT_TRUE(person.WaitAtMost(8, [] { return Find<GameStatsController>()->ReceivedNotesNumber() >= 5; }));
    EXPECT_GE(Find<GameStatsController>()->GetGameStats()->hit, 4);
}

// Runs a test on a screen of the given size and puts the former size back afterwards, so that
// tests after it find the screen as it was.
struct MelodrixOnScreens : TestGameScene, testing::WithParamInterface<glm::ivec2> {
    MelodrixOnScreens() : TestGameScene(AddMelodrix) { Screen::Current().SetSize(GetParam()); }
    ~MelodrixOnScreens() override { Screen::Current().SetSize(usualSize); }

    // Member initialisers run before the constructor's body, so this holds the size from before
    // SetSize.
    const glm::ivec2 usualSize = Screen::Current().size(); // the screen outlives the test
};

// With a player who stands still, the head must fit below the upper edge of the view, and no
// resting hand may touch a ring, which would count as a touch nobody meant.
TEST_P(MelodrixOnScreens, ShowsTheFaceAndHasNoRingWhereHandsHangAtRest) {
    DemoSkill::Shared() = DemoSkill::StandingStill();
    Load("MelodrixCatchDemo");
    person.Wait(2);
    const Ref<CatchDemoPlayer> player = Find<CatchDemoPlayer>();
    EXPECT_LT(player->Head().y + 0.8f, Camera::Main()->halfHeight);

    const std::vector<Ref<TouchBar>> rings = ActiveScene().FindAllInChildren<TouchBar>();
    const auto hands = ActiveScene().FindAllInChildren<InGamePoseNodeFollower>();
    // A product of 14 also rules out an empty list, with which the loops below would pass without
    // comparing anything.
    ASSERT_EQ(rings.size() * hands.size(), 14u);
    // Two circles are apart when their middles are farther from each other than the sum of their
    // radii.
    for (const Ref<TouchBar>& ring : rings)
        for (const Ref<InGamePoseNodeFollower>& hand : hands)
            EXPECT_GT(glm::distance(hand->transform().position(), ring->transform().position()),
                ring->object().Find<CircleCollider>()->radius()
                    + hand->object().Find<CircleCollider>()->radius());
}

// The second Return picks a mode, and curInfo then holds it. The floor behind that page must reach
// two opposite corners of the screen, each taken one point inside the edge.
TEST_P(MelodrixOnScreens, HasAMenuWhoseFloorFillsTheScreen) {
    Load(SceneNames::menu);
    person.Wait(0.6f);
    for (int page = 0; page < 2; ++page) {
        person.input.Tap(Key::Return);
        person.Wait(1.3f);
    }
    const Ref<GameModeAnimationController> modes = Find<GameModeAnimationController>();
    ASSERT_TRUE(modes->curInfo());
    const Ref<UIRectangle> floor = modes->catchHalf.backgroundDim->object().Find<UIRectangle>();
    const glm::vec2 screen = Screen::Current().size();
    EXPECT_TRUE(floor->ContainsScreenPoint({1, 1}) && floor->ContainsScreenPoint(screen - 1.0f));
}

// The height stays the same and only the width changes: 960 is 4:3, 1280 is 16:9 and 1720 is wider
// still.
INSTANTIATE_TEST_SUITE_P(AllShapes, MelodrixOnScreens,
    testing::Values(glm::ivec2(960, 720), glm::ivec2(1280, 720), glm::ivec2(1720, 720)));

// Both hands in the set-up; then every way of either hand, with 0.4 s from one to the other.
TEST_F(Melodrix, IsPlayedByKeysWithoutACamera) {
    struct Stroke {
        float time;
        int column; // of the beatmap
        Key key;
    };
    // Columns 0 to 3 belong to W, S, A, D and 5 to 8 to U, J, H, K, in that order. The hands take
    // turns, so each has 0.8 s between its own strokes.
    constexpr std::array<Stroke, 8> strokes {{{1, 1, Key::S}, {1.4f, 6, Key::J}, {1.8f, 0, Key::W},
        {2.2f, 5, Key::U}, {2.6f, 2, Key::A}, {3, 8, Key::K}, {3.4f, 3, Key::D}, {3.8f, 7, Key::H}}};
    std::string beatmap = "[Difficulty]\nCircleSize:18\n[HitObjects]\n";
    // Aims at the middle of one of 18 columns over a width of 512, each about 28 wide. Column 1
    // gives 512 / 18 = 28 in whole numbers, plus 14 is 42; read back, 42 * 18 / 512 is 1.47, which
    // is column 1 again.
    for (const Stroke& stroke : strokes)
        beatmap += fmt::format("{},0,{:.0f},1,0\n", stroke.column * 512 / 18 + 14, stroke.time * 1000);

    // Put in place before the scene opens, so that the game finds this camera from the start.
    world.services.Get<Cameras>().Replace(
        {std::make_shared<VirtualCamera>(glm::ivec2(512, 288), PlayerGuide::Pointer)});
    person.frameSeconds = 1.0f / 15;
    OpenSong(ShortSong(beatmap), GameModeType::Slash, "map");
    // Here the poses have to come from camera frames, not from ShowPlayerAt or PassSetup as in the
    // tests above.
    Find<CameraFrameProvider>()->SetEnabled(true);
    ASSERT_TRUE(person.WaitAtMost(10, [] {
        return Find<GameSetupController>()->GetGameSetupStatus().actionSetupStatus
            == GameSetupStatusValue::Started;
    }));
    person.Wait(1);
    const auto press = [this](Key key, float seconds) {
        person.input.Press(key);
        person.Wait(seconds);
        person.input.Release(key);
    };
    // One downward stroke for each hand completes the action set-up, after which the music starts.
    press(Key::S, 0.5f);
    press(Key::J, 0.5f);

    const Ref<MusicController> music = Find<MusicController>();
    for (const Stroke& stroke : strokes) {
        // The music must be playing as well, because the first stroke is awaited while the set-up
        // may still be closing.
        ASSERT_TRUE(person.WaitAtMost(
            5, [&] { return music->IsPlaying() && music->CurrentPlayTime() >= stroke.time; }));
        press(stroke.key, 0); // between two frames
    }
    person.Wait(0.6f);
    // One of the eight strokes may fail, as each is seen through frames 1/15 s apart.
    EXPECT_GE(Find<GameStatsController>()->GetGameStats()->hit, 7);
}

INSTANTIATE_TEST_SUITE_P(BothModes, MelodrixDemo, testing::Values("MelodrixDemo", "MelodrixCatchDemo"));

} // namespace

} // namespace Rhythm
