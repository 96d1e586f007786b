/*
 * Measures what talking to the backend costs, from parsing a made-up answer to whole calls and an
 * upload against a server of its own. Player logs in and keeps the world stepping until a task has
 * ended, adding up the processor time of those steps. The calls use real time, since the main
 * thread mostly sleeps while it waits.
 */
#include "backend/OwnBackend.h"
#include "backend/ParseGraphQLManager.h"
#include "backend/generated/CreateGameSession.h"
#include "backend/generated/GetUserBestAndRecentSessions.h"
#include "backend/graphql/ResultBuilder.h"
#include "bench/ProcessorTime.h"
#include "engine/core/DataFolder.h"
#include "engine/core/SteadySeconds.h"
#include "engine/core/World.h"
#include "engine/testing/TestFolder.h"
#include "foundation/configuration/GlobalConfig.h"

#include <benchmark/benchmark.h>
#include <fstream>

// Also the number of sessions that the real backend is filled with, so the made-up and the real
// answer are of comparable length.
constexpr int sessionCount = 100;

// As the backend tells of a user's best and recent sessions.
static std::string MakeAnswer() {
    std::string edges;
    for (int i = 0; i < sessionCount; ++i) {
        // Starting at 1000 keeps the numbers at four digits, 1000 to 1099, so that the ids differ
        // but have the same length.
        const std::string number = std::to_string(1000 + i);
        edges += (i ? "," : "")
            + (R"({"__typename":"GameSessionEdge","node":{"__typename":"GameSession","objectId":"Xk3vQ9)"
                + number + R"(","localId":"local_5fJq8aLw2z)" + number
                + R"(","createdBy":{"__typename":"User","objectId":"LlGHxjeW7l","id":"X1VzZXI6TGxHSHhqZVc3bA=="},)"
                  R"("gameId":"reaction","startAt":"2024-05-01T13:45:07.250Z","endAt":"2024-05-01T13:46:37.250Z",)"
                  R"("score":27.5,"battleLeftScore":null,"battleRightScore":null,"hasVideo":true,"levelPath":null,)"
                  R"("duration":null,"endCause":null,"fruits":null,"stars":null,"id":"R2FtZVNlc3Npb246)"
                + number + R"("}})");
    }
    const std::string connection = R"({"__typename":"GameSessionConnection","edges":[)";
    // The list of best sessions stays empty. The closing brackets end the recent edges, their
    // connection, data and the whole answer.
    return R"({"data":{"best":)" + connection + R"(]},"recent":)" + connection + edges + "]}}}";
}

static void ParsingAnAnswer(benchmark::State& state) {
    const std::string text = MakeAnswer();
    for (auto _ : state)
        benchmark::DoNotOptimize(ParseJson(text));
}
BENCHMARK(ParsingAnAnswer)->Unit(benchmark::kMicrosecond);

static void ReadingAnAnswer(benchmark::State& state) {
    const std::string text = MakeAnswer();
    EntityStore store;
    const ResultBuilder<GetUserBestAndRecentSessionsResult> builder(store);
    // Parsing is part of this time, so the cost of building is the difference from
    // ParsingAnAnswer.
    for (auto _ : state)
        benchmark::DoNotOptimize(builder.Build({ParseJson(text), nullptr}));
}
BENCHMARK(ReadingAnAnswer)->Unit(benchmark::kMicrosecond);

// Subtracts the calling thread, so it has to be called on the main thread to give the time of the
// others.
static double SecondsOfOtherThreads() { return ProcessSeconds() - ThreadSeconds(); }

// A player whose backend runs beside the program.
class Player {
public:
    // The members exist by now, so the server has an address and Wait has a world. The endpoint
    // must be set before the login, which already calls the server.
    Player() {
        SetDataFolder(folder.path());
        GlobalConfig::instance().parseGraphQLEndpoint = server.address() + "/graphql";
        Wait(ParseGraphQLManager::instance().GetCurrentLoginAnonymously());
    }

    // Returns at once if the task has ended, and otherwise waits without a time limit. Only the
    // steps are counted, not the sleep between them.
    template <class T> T Wait(const Task<T>& task) {
        while (task.IsRunning()) {
            const double start = ThreadSeconds();
            world.Step(0.004f);
            mainThreadSeconds += ThreadSeconds() - start;
            std::this_thread::sleep_for(std::chrono::milliseconds(4));
        }
        return task.result();
    }

    double mainThreadSeconds = 0;

    // Members are destroyed in reverse order, so the server and the world go before the folder.
    const TestFolder folder;
    World world;
    const OwnBackend server;
};

// The whole call, with an answer of 100 sessions.
static void AskingTheBackend(benchmark::State& state) {
    Player player;
    auto& backend = ParseGraphQLManager::instance();
    for (int i = 0; i < sessionCount; ++i)
        player.Wait(First(backend.CreateSession("local_" + std::to_string(i), "reaction", DateTime::UtcNow(),
            DateTime::UtcNow(), true, float(i))));
    // Forgets the login and the creation of the sessions, which are not to be measured.
    player.mainThreadSeconds = 0;
    const double startOfAll = SteadySeconds(), startOfOthers = SecondsOfOtherThreads();
    for (auto _ : state) {
        const double start = ThreadSeconds();
        const auto sessions = First(backend.GetUserBestAndRecentSessions("reaction"));
        // Starting the call happens outside Wait, so its time is added here.
        player.mainThreadSeconds += ThreadSeconds() - start;
        if (player.Wait(sessions).data->recent.nodes().size() != sessionCount)
            state.SkipWithError("Sessions are missing");
    }
    const double clientSeconds = player.mainThreadSeconds + SecondsOfOtherThreads() - startOfOthers;
    // Relative to one processor: 0.05 seconds of work within 2 seconds give 2.5. Several busy
    // threads can bring it above 100.
    state.counters["client_percent"] = 100 * clientSeconds / (SteadySeconds() - startOfAll);
    state.counters["main_thread_us"] = 1e6 * player.mainThreadSeconds / double(state.iterations());
}
BENCHMARK(AskingTheBackend)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(200);

// The name includes the colon, as the file is read word by word. The number after it is in
// kilobytes, so 2048 gives 2; without such an entry the result is 0.
static double Megabytes(const std::string& name) {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (double kilobytes; word == name && status >> kilobytes)
            return kilobytes / 1024;
    return 0;
}

static void UploadingAVideo(benchmark::State& state) {
    Player player;
    std::ofstream video(player.folder / "video.mp4");
    for (int i = 0; i < 100; ++i)
        video << std::string(1'000'000, 'v');
    // Writes out what is still buffered, so that the upload finds all 100 million bytes.
    video.close();
    std::ofstream("/proc/self/clear_refs") << 5; // the peak begins anew
    const double before = Megabytes("VmRSS:");
    for (auto _ : state)
        player.Wait(ParseGraphQLManager::instance().UploadFile(player.folder / "video.mp4"));
    // The peak since the reset less the memory in use before. The file alone is about 95 of these
    // megabytes, so a value far below that means it was not held in memory whole.
    state.counters["more_megabytes"] = Megabytes("VmHWM:") - before;
}
BENCHMARK(UploadingAVideo)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);
