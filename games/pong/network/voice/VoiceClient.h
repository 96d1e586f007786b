#pragma once

#include "engine/async/Event.h"

#include <string>

namespace VidirIror {

// What a voice chat needs of its service. All events are raised within Service.
class VoiceClient {
public:
    virtual ~VoiceClient() = default;

    virtual void Service() = 0; // once a frame

    // False if it is refused; else an event follows.
    virtual bool JoinChannel(const std::string& channelName) = 0;
    virtual bool LeaveChannel() = 0;

    virtual bool EnableLocalAudio(bool isEnabled) = 0; // opens the microphone
    virtual void MuteLocalAudioStream(bool isMuted) = 0;
    virtual void MuteAllRemoteAudioStreams(bool isMuted) = 0;

    Event<std::string, int> joinedChannel; // with the own user's id
    Event<> joinFailed;
    Event<> leftChannel;
    Event<bool> connectionChanged;
    Event<int> userJoined, userOffline;
    Event<int, bool> userMutedAudio;
};

} // namespace VidirIror
