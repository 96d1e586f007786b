/*
 * Sends made-up sound through encoder and decoder, and drives the voice channel's state machine
 * through a fake client. For sound, Transmit joins the two directly, so that a test gives the
 * microphone a frame, takes one from the decoder and compares powers at the end. For the channel,
 * the VoiceChat fixture has already asked to join "ours"; its tests raise the client's events by
 * hand, in the order they choose, and look at the manager's state and the client's switches.
 */
#include "engine/core/Random.h"
#include "engine/testing/TestWorld.h"
#include "games/pong/network/voice/AgoraManager.h"
#include "games/pong/network/voice/VoiceDecoder.h"
#include "games/pong/network/voice/VoiceEncoder.h"
#include "games/pong/testing/FakeVoiceClient.h"

#include <gmock/gmock.h>

#include <numeric>

namespace VidirIror {
namespace {

// The mean of the squares. The span must not be empty, or this divides zero by zero.
float Power(std::span<const float> samples) {
    return std::inner_product(samples.begin(), samples.end(), samples.begin(), 0.0f) / float(samples.size());
}

// The power of what the friend hears in the last of some seconds.
float Transmit(int frameCount, const std::function<VoiceFrame(VoiceEncoder&, int frame)>& speak) {
    // Stands before the encoder, whose handler holds a reference to it, so it is also destroyed
    // after it.
    VoiceDecoder decoder;
    VoiceEncoder encoder([&](std::uint32_t frame, std::string_view packet) { decoder.Add(frame, packet); });
    std::vector<float> heard;
    for (int frame = 0; frame < frameCount; ++frame) {
        encoder.AddMicrophone(speak(encoder, frame));
        std::ranges::copy(decoder.Next(), std::back_inserter(heard));
    }
    // Needs at least 48,000 samples, or `last` reaches before the beginning. The first seconds are
    // left out, as an echo canceller has to adapt first.
    return Power(std::span(heard).last(voiceSampleRate));
}

TEST(Voice, ArrivesButItsEchoDoesNot) {
    constexpr int echoDelay = 5; // frames
    Random random(1);
    std::vector<VoiceFrame> sound(500);
    float rumble = 0;
    // Each sample keeps 0.9 of the one before, which bounds the noise at 0.1 / (1 - 0.9) = 1. Of
    // every 20 frames 14 are loud and 6 are at a twentieth, so the sound comes and goes as speech
    // does.
    for (std::size_t frame = 0; frame < sound.size(); ++frame) {
        for (float& sample : sound[frame])
            sample = (rumble = 0.9f * rumble + random.Between(-0.1f, 0.1f)) * (frame % 20 < 14 ? 1 : 0.05f);
    }
    // The loudspeakers are 5 frames ahead: in frame 10 they get sound[15] while the microphone
    // hears sound[10], which they got in frame 5. Stopping 5 frames early keeps the index within
    // `sound`. Without echo they get silence of the same length, so the microphone's input is the
    // same both times.
    const auto inRoom = [&](bool isEcho) {
        return Transmit(int(sound.size()) - echoDelay, [&](VoiceEncoder& encoder, int frame) {
            std::vector<float> stereo;
            for (const float sample : sound[frame + echoDelay])
                stereo.insert(stereo.end(), 2, isEcho ? sample : 0);
            encoder.AddLoudspeakers(stereo);
            return sound[frame];
        });
    };
    const float voice = inRoom(false), echo = inRoom(true);
    EXPECT_GT(voice, Power(sound[0]) / 4);
    // In decibels: 15 means that the echo has less than about a thirtieth of the voice's power.
    EXPECT_GT(10 * std::log10(voice / echo), 15);
}

TEST(Voice, OfAHostilePeerStaysWithinFullScale) {
    Random random(2);
    VoiceDecoder decoder;
    for (std::uint32_t frame = 0; frame < 300; ++frame) {
        std::string packet(random.Below(500), ' ');
        std::ranges::generate(packet, [&] { return char(random.Below(256)); });
        // Every 50th number leaps to near the top of the range, frame 49 to UINT32_MAX - 49, and
        // the next one falls back.
        decoder.Add(frame % 50 == 49 ? UINT32_MAX - frame : frame, packet);
        // A NaN would fail as well, since it compares false with both bounds.
        ASSERT_THAT(decoder.Next(), testing::Each(testing::AllOf(testing::Ge(-1), testing::Le(1))));
    }
}

struct VoiceChat : testing::Test {
    using State = AgoraManager::State;

    VoiceChat() {
        // The manager owns the client; `service` only looks at it.
        chat.makeClient = [this] { return std::unique_ptr<VoiceClient>(service = new FakeVoiceClient); };
        Forget(chat.JoinChannel("ours"));
    }

    TestWorld world;
    AgoraManager& chat = ActiveScene().Add<AgoraManager>();
    FakeVoiceClient* service = nullptr;
};

TEST_F(VoiceChat, FollowsTheWishAndTheWindow) {
    EXPECT_EQ(service->switches, "---");
    service->connectionChanged.Raise(true);
    service->joinedChannel.Raise("ours", 1);
    // Joining alone turns on just the third switch; the other two wait for the wish to speak.
    EXPECT_EQ(service->switches, "--H");
    chat.SetPreferEnableLocalAudio(true);
    EXPECT_EQ(service->switches, "MTH");
    world.application.SetPaused(true);
    EXPECT_EQ(service->switches, "M--");
    world.application.SetPaused(false);
    chat.SetPreferEnableLocalAudio(false);
    // The first switch stays on once it has been used, through the pause and after the wish is
    // withdrawn.
    EXPECT_EQ(service->switches, "M-H");

    service->userJoined.Raise(2);
    EXPECT_EQ(chat.numberOfActiveRemoteUsers().value(), 1);
    service->connectionChanged.Raise(false);
    EXPECT_EQ(chat.numberOfActiveRemoteUsers().value(), 0);
    // Already in that channel, so the answer is yes without a second join.
    EXPECT_TRUE(chat.JoinChannel("ours").result());
    EXPECT_EQ(service->joinCount, 1);
}

TEST_F(VoiceChat, IsNeverStranded) {
    service->joinedChannel.Raise("a stranger's", 1);
    EXPECT_EQ(chat.state().value(), State::LeavingChannel);
    // Asked for while still leaving, so the task can finish only after leftChannel.
    const Task<bool> again = chat.JoinChannel("ours");
    service->leftChannel.Raise();
    EXPECT_TRUE(again.result());
    service->joinFailed.Raise();
    EXPECT_EQ(chat.state().value(), State::EngineReady);

    Forget(chat.JoinChannel("ours"));
    service->joinedChannel.Raise("ours", 1);
    service->mayLeave = false;
    EXPECT_FALSE(chat.Shutdown().result());
    EXPECT_EQ(chat.state().value(), State::Started);
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre("AgoraManager: LeaveChannel failed"));
}

} // namespace
} // namespace VidirIror
