#include "games/pong/testing/SimulatedMatch.h"

#include "engine/core/Random.h"
#include "games/pong/simulation/testing/ScriptedHand.h"

#include <cmath>

namespace VidirIror {

namespace {

constexpr int patienceTicks = 6;
constexpr double secondsBetweenGaps = 8;

// Delivers in order, as TCP does.
class Wire {
public:
    Wire(const double& now, LineQuality quality, int seed) : now_(now), quality_(quality), random_(seed) {}

    void Send(std::function<void()> arrive) {
        double time = now_ + quality_.roundTrip / 2 + quality_.jitter * random_.Between(-0.5f, 0.5f);
        const double untilLineIsBack = secondsBetweenGaps - std::fmod(time, secondsBetweenGaps);
        time += untilLineIsBack < quality_.gap ? untilLineIsBack : 0;
        underWay_.emplace_back(time, std::move(arrive));
    }

    void Deliver() {
        for (; !underWay_.empty() && underWay_.front().first <= now_; underWay_.pop_front())
            underWay_.front().second();
    }

private:
    const double& now_;
    const LineQuality quality_;
    Random random_;
    std::deque<std::pair<double, std::function<void()>>> underWay_;
};

// One player's line, with what the server keeps of that player.
struct Seat : MatchLine {
    Seat(const double& clock, LineQuality quality, int seed)
        : now(clock), up(clock, quality, seed), down(clock, quality, seed + 1) {}

    void SendInput(std::uint32_t tick, const InputBytes& input) override {
        up.Send([=, this] { inputs[newestTick = tick] = input; });
    }
    void SendCommand(std::string_view command) override {
        up.Send([this, bytes = std::string(command)] { commands.push_back(bytes); });
    }
    void SendChecksum(std::uint32_t, std::uint64_t) override {}
    void AskForClock() override {
        up.Send([this, asked = now] { AnswerPing(asked); });
    }
    void AnswerPing(double asked) {
        down.Send([this, asked, ticks = now * ticksPerSecond] {
            run->Receive(ClockSample {asked, now, ticks});
        });
    }

    PlayerTick Take(std::uint32_t tick) {
        for (; !inputs.empty() && inputs.begin()->first <= tick; inputs.erase(inputs.begin()))
            lastInput = inputs.begin()->second;
        PlayerTick taken {lastInput};
        if (!commands.empty()) {
            taken.command = commands.front();
            commands.pop_front();
        }
        return taken;
    }

    const double& now;
    Wire up, down;
    OnlineRun* run = nullptr;
    std::map<std::uint32_t, InputBytes> inputs;
    std::uint32_t newestTick = 0;
    InputBytes lastInput = {};
    std::deque<std::string> commands;
};

class Table {
public:
    Table(LineQuality secondLine, int seed, int pointsToWin) : confirmed_(MatchUpTo(pointsToWin, seed)) {
        for (const int player : {0, 1}) {
            seats_[player] = std::make_shared<Seat>(now_, player == 0 ? LineQuality() : secondLine, seed);
            OnlineRun& run = runs_.emplace_back(seats_[player], MatchStarted {player, 2, ""}, confirmed_);
            seats_[player]->run = &run;
            run.SendCommand(player, VidirIrorRuntimePlayer());
            run.onEvent = [this, player](const SimulationEvent& event) {
                if (IsSynced(event))
                    result_.syncedEvents[player].push_back(event);
            };
            hands_.emplace_back(player, ScriptedHand::average, seed + player);
        }
    }

    SimulatedMatchResult Play() {
        while (runs_[0].confirmed().state().vidirIrorGame.state != VidirIrorGameState::Ended)
            PlayFrame();
        now_ += secondsBetweenGaps; // for the last ticks to arrive
        for (const int player : {0, 1}) {
            seats_[player]->down.Deliver();
            std::ranges::sort(predictions_[player]);
            result_.checksums[player] = runs_[player].confirmed().state().Checksum();
            result_.medianPrediction[player] = predictions_[player][predictions_[player].size() / 2];
            result_.longestPrediction[player] = predictions_[player].back();
        }
        result_.checksumWithoutPrediction = confirmed_.state().Checksum();
        result_.game = runs_[0].confirmed().state().vidirIrorGame;
        return result_;
    }

private:
    static Simulation MatchUpTo(int points, int seed) {
        SimulationRules rules;
        rules.gameSpec.gamePlaySpec.numberOfGamePointsToEnd = points;
        return Simulation({seed, VidirIrorGameMode::PlayerVsPlayer}, rules);
    }

    void PlayFrame() {
        for (const int player : {0, 1}) {
            OnlineRun& run = runs_[player];
            run.Advance(now_, [&](int) { return hands_[player].Play(run.newest()); });
            predictions_[player].push_back(
                run.newest().state().tickNumber - run.confirmed().state().tickNumber);
        }
        constexpr int momentsInAFrame = 8;
        for (int moment = 0; moment < momentsInAFrame; ++moment) {
            now_ += 1.0 / ticksPerSecond / momentsInAFrame;
            seats_[0]->up.Deliver();
            seats_[1]->up.Deliver();
            ConfirmTicks();
            seats_[0]->down.Deliver();
            seats_[1]->down.Deliver();
        }
    }

    void ConfirmTicks() {
        const double lastTick = std::max<double>(
            std::min(seats_[0]->newestTick, seats_[1]->newestTick), now_ * ticksPerSecond - patienceTicks);
        while (confirmedTick_ + 1 <= lastTick) {
            ++confirmedTick_;
            const ConfirmedTick tick {
                confirmedTick_, {seats_[0]->Take(confirmedTick_), seats_[1]->Take(confirmedTick_)}};
            confirmed_.Step(tick.players);
            for (const std::shared_ptr<Seat>& seat : seats_)
                seat->down.Send([run = seat->run, tick] { run->Receive(tick); });
        }
    }

    double now_ = 0;
    std::uint32_t confirmedTick_ = 0;
    Simulation confirmed_;
    std::array<std::shared_ptr<Seat>, 2> seats_;
    std::deque<OnlineRun> runs_;
    std::vector<ScriptedHand> hands_;
    std::array<std::vector<int>, 2> predictions_;
    SimulatedMatchResult result_;
};

} // namespace

SimulatedMatchResult PlaySimulatedMatch(LineQuality secondLine, int seed, int pointsToWin) {
    return Table(secondLine, seed, pointsToWin).Play();
}

} // namespace VidirIror
