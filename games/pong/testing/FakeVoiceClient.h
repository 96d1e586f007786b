#pragma once

#include "games/pong/network/voice/VoiceClient.h"

namespace VidirIror {

// The test raises its events.
struct FakeVoiceClient : VoiceClient {
    void Service() override {}
    bool JoinChannel(const std::string&) override {
        ++joinCount;
        return true;
    }
    bool LeaveChannel() override { return mayLeave; }
    bool EnableLocalAudio(bool isEnabled) override {
        switches[0] = isEnabled ? 'M' : '-';
        return true;
    }
    void MuteLocalAudioStream(bool isMuted) override { switches[1] = isMuted ? '-' : 'T'; }
    void MuteAllRemoteAudioStreams(bool isMuted) override { switches[2] = isMuted ? '-' : 'H'; }

    int joinCount = 0;
    bool mayLeave = true;
    std::string switches = "???"; // microphone, talking, hearing
};

} // namespace VidirIror
