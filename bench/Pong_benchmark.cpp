// The pong with what is real around it: a drawn player before the camera, and a voice through the room
// server.
#include "engine/core/SteadySeconds.h"
#include "engine/testing/TestWorld.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/demo/DemoSkill.h"
#include "games/pong/SpacePong.h"
#include "games/pong/network/rooms/RealtimeClient.h"
#include "games/pong/network/rooms/RoomService.h"
#include "games/pong/network/voice/VoiceDecoder.h"
#include "games/pong/network/voice/VoiceEncoder.h"
#include "games/pong/testing/TestPong.h"

#include <benchmark/benchmark.h>

using namespace VidirIror;

static void PongDrawnPlayer(benchmark::State& state, DemoSkill skill) {
    double won = 0, points = 0, seconds = 0;
    int seed = 0;
    for (auto _ : state) {
        TestWorld world;
        TestPerson person(world);
        world.random.Seed(++seed);
        // The skill is shared and not part of the world, so each benchmark sets its own before the
        // scene loads.
        DemoSkill::Shared() = skill;
        GameDataStore::instance().enableSceneRecorder = false;
        GameCatalogue games;
        AddSpacePong(games);
        games.RegisterScenes(world.scenes);
        // Nobody awaits the load: the wait below steps the world, and so its limit covers the
        // loading as well.
        Forget(world.scenes.Load("VidirIrorPlayerVsComputerDemo", LoadMode::Single));
        person.WaitAtMost(900, [] { return TestPerson::IsIn(ARGameCore::GameState::Ending); });
        const auto& [player, computer] = MatchState().vidirIrorGame.players;
        won += player.gamePoints;
        points += player.gamePoints + computer.gamePoints;
        seconds += Now().gameSeconds();
        world.TakeErrors(); // there is no backend
    }
    state.counters["pointsWon%"] = 100 * won / points;
    state.counters["secondsOfAMatch"] = seconds / seed;
}
BENCHMARK_CAPTURE(PongDrawnPlayer, Beginner, DemoSkill::Beginner())->Iterations(4);
BENCHMARK_CAPTURE(PongDrawnPlayer, Good, DemoSkill::Good())->Iterations(4);

// All calls are repeated in each step until the client has a room, so none of them needs to know
// how far the connection is. Whoever comes first creates the room and the second finds it under
// the same name. Both need the same voice channel. The connection given back belongs to the
// client, which must outlive its use.
static RoomConnection& EnterRoom(TestWorld& world, RealtimeClient& client) {
    client.Connect("eu");
    world.StepUntil([&] {
        client.Service();
        client.ChangeLocalPlayer([](RoomPlayer& player) {
            player.voiceChannel = "Bench";
            player.isMuted = false;
        });
        client.RequestRoom({.lobby = "Bench", .name = "1", .mayCreate = true});
        return client.room().has_value();
    });
    return *client.connection();
}

// From the first sample of a beep in one microphone to its first in the other's loudspeakers.
static void PongVoiceDelay(benchmark::State& state) {
    // Twenty silent frames follow each beep, so that it has died away before the next one. A delay
    // of 25 frames or more cannot be told from a lost beep.
    constexpr int framesOfABeep = 5, framesBetweenBeeps = 25;
    constexpr double frameSeconds = double(voiceFrameLength) / voiceSampleRate;
    VoiceFrame beep;
    for (std::size_t sample = 0; sample < beep.size(); ++sample)
        beep[sample] = 0.3f * std::sin(glm::two_pi<float>() * 500 * float(sample) / voiceSampleRate);

    TestWorld world;
    VoiceDecoder decoder;
    const std::string address = RoomService::Current().EnsureAddress();
    RealtimeClient speaker(address, "zumalo"), listener(address, "zumalo");
    RoomConnection& room = EnterRoom(world, speaker);
    EnterRoom(world, listener).SetVoiceHandler([&](int, std::uint32_t frame, std::string_view packet) {
        decoder.Add(frame, packet);
    });
    VoiceEncoder encoder(
        [&](std::uint32_t frame, std::string_view packet) { room.SendVoice(frame, packet); });

    // Each frame's end is reckoned from the one before and not from the moment of waking, so late
    // wake-ups do not add up.
    double frameEnd = SteadySeconds();
    for (auto _ : state) {
        std::optional<double> delay;
        for (int frame = 0; frame < framesBetweenBeeps; ++frame) {
            frameEnd += frameSeconds;
            std::this_thread::sleep_for(std::chrono::duration<double>(frameEnd - SteadySeconds()));
            encoder.AddMicrophone(frame < framesOfABeep ? beep : VoiceFrame());
            const VoiceFrame heard = decoder.Next();
            // The threshold is a third of the beep's height of 0.3, which a clean sine of 500 Hz
            // reaches after about 0.11 ms.
            const auto loud = std::ranges::find_if(heard, [](float sample) { return sample > 0.1f; });
            // The microphone's frame is handed over when it is complete, one frame after its first
            // sample, hence the plus one. With frames of 20 ms, a beep first heard at sample 0 in
            // turn 3 is 80 ms late.
            if (loud != heard.end() && !delay)
                delay = (frame + 1) * frameSeconds + double(loud - heard.begin()) / voiceSampleRate;
        }
        // A beep that was not heard counts as the full 25 frames, so losses make the result worse
        // and not better.
        state.SetIterationTime(delay.value_or(framesBetweenBeeps * frameSeconds));
    }
}
BENCHMARK(PongVoiceDelay)->UseManualTime()->Iterations(20)->Unit(benchmark::kMillisecond);
