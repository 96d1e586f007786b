#pragma once

#include "games/pong/network/rooms/RealtimeClient.h"
#include "games/pong/network/voice/VoiceClient.h"

#include <atomic>

class AudioTap;
class AudioVoice;
class Microphone;

namespace VidirIror {

class VoiceDecoder;
class VoiceEncoder;

// Voices go through the room, on the match's own socket: nobody outside can listen, and nobody learns the
// other's address. No sample passes the main thread.
class RoomVoiceClient final : public VoiceClient {
public:
    using FindClient = std::function<std::shared_ptr<RealtimeClient>()>; // the present one, if any

    explicit RoomVoiceClient(FindClient findClient);
    ~RoomVoiceClient() override;

    void Service() override;
    bool JoinChannel(const std::string& channelName) override;
    bool LeaveChannel() override;
    bool EnableLocalAudio(bool isEnabled) override;
    void MuteLocalAudioStream(bool isMuted) override;
    void MuteAllRemoteAudioStreams(bool isMuted) override;

private:
    enum class Stage { Outside, Joining, Inside, Leaving };

    struct Speaker {
        std::shared_ptr<VoiceDecoder> decoder;
        std::shared_ptr<AudioVoice> voice;
        bool isMuted = false;
    };

    void FollowSpeakers(const std::vector<RoomPlayer>& players);
    void AddSpeaker(int id);
    void PassPacketsToSpeakers();
    void Hush();
    void ChangePlayer(const std::function<void(RoomPlayer&)>& change);

    const FindClient findClient_;
    std::shared_ptr<RealtimeClient> client_; // in whose room the channel is
    Stage stage_ = Stage::Outside;
    std::string channelName_;
    std::map<int, Speaker> speakers_;
    bool areSpeakersMuted_ = true;

    std::atomic<bool> isMuted_ = true;
    std::unique_ptr<VoiceEncoder> encoder_;
    std::unique_ptr<AudioTap> loudspeakers_;
    std::unique_ptr<Microphone> microphone_;
};

} // namespace VidirIror
