#pragma once

#include "engine/scene/Component.h"
#include "games/pong/GuardedState.h"
#include "games/pong/network/voice/VoiceClient.h"

#include <set>

namespace VidirIror {

// The voice chat of two friends: joins and leaves their channel, knows who is in it, and switches microphone
// and loudspeakers by the player's wish and by whether the application is in front.
class AgoraManager : public Component {
public:
    enum class State { Pending, EngineReady, JoiningChannel, Started, LeavingChannel };

    std::function<std::unique_ptr<VoiceClient>()> makeClient; // set by the scene

    const ReactiveProperty<State>& state() const { return state_; }
    const ReactiveProperty<int>& numberOfActiveRemoteUsers() const { return numberOfActiveRemoteUsers_; }
    bool IsMuted(int userId) const { return mutedUserIds_.contains(userId); }

    Task<bool> JoinChannel(std::string channelName); // true once the service has taken the request
    Task<bool> Shutdown();                           // true once it has left
    void SetPreferEnableLocalAudio(bool isPreferred);

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override { client_.reset(); }

private:
    void SetupEngine();
    void FollowUsers();
    void OnJoinChannelSuccess(const std::string& channelName, int userId);
    bool Leave(State from);
    void UpdateAudioSettings();
    void CountRemoteUsers();
    bool TransitState(State from, State to) { return state_.ExpectToTransit(from, to) && state_.Change(to); }
    Task<void> UntilSettled(); // neither joining nor leaving

    std::unique_ptr<VoiceClient> client_;
    GuardedState<State> state_ {"AgoraManager"};
    ReactiveProperty<int> numberOfActiveRemoteUsers_;
    std::string channelName_;
    bool preferEnableLocalAudio_ = false;
    bool hasEnableLocalAudio_ = false; // since the last join
    bool isConnected_ = false;
    std::set<int> remoteUserIds_, mutedUserIds_;
};

} // namespace VidirIror
