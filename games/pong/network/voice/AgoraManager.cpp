/*
 * Keeps a voice client in step with a guarded state that runs from Pending over EngineReady and
 * JoiningChannel to Started, and over LeavingChannel back to EngineReady. JoinChannel and Shutdown
 * make a request and wait on the state, while the client's events, raised within Service, carry it
 * on. A change of state applies the audio settings anew and recounts the others. The client is
 * made at the first join, so it is null as long as the state is Pending.
 */
#include "games/pong/network/voice/AgoraManager.h"

#include "engine/async/Stream.h"
#include "engine/core/World.h"

namespace VidirIror {

void AgoraManager::OnCreated() {
    state_.Subscribe(*this, [this](State) {
        UpdateAudioSettings();
        CountRemoteUsers();
    });
    World::Current().application.pauseChanged.Subscribe(*this, [this](bool) { UpdateAudioSettings(); });
}

void AgoraManager::OnFrame() {
    // The client's events come out of this call, so a join or a leave is settled only while frames
    // go on.
    if (client_)
        client_->Service();
}

void AgoraManager::SetupEngine() {
    client_ = makeClient();
    client_->joinedChannel.Subscribe(
        *this, [this](const std::string& name, int id) { OnJoinChannelSuccess(name, id); });
    client_->joinFailed.Subscribe(*this, [this] {
        Logger::Log("AgoraManager: OnConnectionLost");
        TransitState(State::JoiningChannel, State::EngineReady);
    });
    client_->leftChannel.Subscribe(*this, [this] {
        Logger::Log("AgoraManager: OnLeaveChannel");
        TransitState(State::LeavingChannel, State::EngineReady);
    });
    client_->connectionChanged.Subscribe(*this, [this](bool isConnected) {
        Logger::Log(fmt::format(
            "AgoraManager: OnConnectionStateChanged (state={})", isConnected ? "Connected" : "Disconnected"));
        isConnected_ = isConnected;
        CountRemoteUsers();
    });
    FollowUsers();
    // Leaving Pending keeps a later join from making a second client.
    TransitState(State::Pending, State::EngineReady);
}

void AgoraManager::FollowUsers() {
    client_->userJoined.Subscribe(*this, [this](int id) {
        Logger::Log(fmt::format("AgoraManager: OnUserJoined (uid={})", id));
        if (state_.Expect(State::Started))
            remoteUserIds_.insert(id);
        CountRemoteUsers();
    });
    client_->userOffline.Subscribe(*this, [this](int id) {
        Logger::Log(fmt::format("AgoraManager: OnUserOffline (uid={})", id));
        if (state_.Expect(State::Started))
            remoteUserIds_.erase(id);
        CountRemoteUsers();
    });
    client_->userMutedAudio.Subscribe(*this, [this](int id, bool isMuted) {
        Logger::Log(fmt::format("AgoraManager: OnUserMutedAudio (uid={}, muted={})", id, isMuted));
        if (isMuted)
            mutedUserIds_.insert(id);
        else
            mutedUserIds_.erase(id);
    });
}

// It gives no state back, so callers read state_ again: a join can end in Started or, after
// joinFailed, in EngineReady.
Task<void> AgoraManager::UntilSettled() {
    co_await First(Values(state_).Where(
        [](State state) { return state != State::JoiningChannel && state != State::LeavingChannel; }));
}

// Asked for "b" while in "a", it passes through LeavingChannel and EngineReady and returns in
// JoiningChannel. Whether the join then succeeds shows only in the state.
Task<bool> AgoraManager::JoinChannel(std::string channelName) {
    if (channelName.empty()) {
        Logger::LogError("AgoraManager: Failed to join channel because channel name is empty");
        co_return false;
    }
    if (state_.value() == State::Pending)
        SetupEngine();
    // A join under way is decided first, so that a second request for the same channel finds it
    // Started and has nothing to do.
    co_await UntilSettled();
    if (state_.value() == State::Started && channelName == channelName_)
        co_return true;
    // Shutdown also gives true when there was nothing to leave, whatever the state, so EngineReady
    // is checked on its own.
    if (!co_await Shutdown() || !state_.Expect(State::EngineReady))
        co_return false;

    // Must come before the change to JoiningChannel below, which runs UpdateAudioSettings: a true
    // left from the last channel would open the microphone before this one is joined.
    hasEnableLocalAudio_ = false;
    if (!client_->JoinChannel(channelName)) {
        Logger::LogError("AgoraManager: JoinChannel failed");
        co_return false;
    }
    // Set only once the request is taken. That is early enough for OnJoinChannelSuccess, as the
    // event waits for Service.
    channelName_ = channelName;
    Logger::Log("AgoraManager: Joining channel (channel=" + channelName + ")");
    remoteUserIds_.clear();
    co_return TransitState(State::EngineReady, State::JoiningChannel);
}

void AgoraManager::OnJoinChannelSuccess(const std::string& channelName, int userId) {
    Logger::Log(
        fmt::format("AgoraManager: OnJoinChannelSuccess (channelName={}, uid={})", channelName, userId));
    if (channelName == channelName_) {
        TransitState(State::JoiningChannel, State::Started);
        return;
    }
    Logger::Log(fmt::format("AgoraManager: Expected channelName={} but got channelName={}. Shutting down.",
        channelName_, channelName));
    Leave(State::JoiningChannel);
}

// Nothing to leave counts as success. This covers Pending too, where there is no client to ask.
Task<bool> AgoraManager::Shutdown() {
    co_await UntilSettled();
    if (state_.value() != State::Started)
        co_return true;
    if (!Leave(State::Started))
        co_return false;
    co_await UntilSettled();
    co_return state_.value() == State::EngineReady;
}

// After a refusal it is still in the channel, and may try again.
bool AgoraManager::Leave(State from) {
    if (!client_->LeaveChannel()) {
        Logger::LogError("AgoraManager: LeaveChannel failed");
        // Without this step whoever waits in UntilSettled would go on waiting. From Started the
        // state is settled already and stays.
        if (from == State::JoiningChannel) // which stays muted
            TransitState(from, State::EngineReady);
        return false;
    }
    remoteUserIds_.clear();
    return TransitState(from, State::LeavingChannel);
}

// Outside a channel the wish is only stored, and the change to Started applies it.
void AgoraManager::SetPreferEnableLocalAudio(bool isPreferred) {
    preferEnableLocalAudio_ = isPreferred;
    UpdateAudioSettings();
}

// Once the microphone is open it stays so, and silence comes from muting. Without one the others are still
// heard.
void AgoraManager::UpdateAudioSettings() {
    const State state = state_.value();
    if (state != State::JoiningChannel && state != State::Started)
        return;
    const bool isApplicationActive = !World::Current().application.IsPaused();
    const bool enableLocalAudio = state == State::Started && preferEnableLocalAudio_;
    // In front, Started and without the wish to speak, muteRemote is false and muteLocal true: the
    // player listens in silence. In the background both are true, whatever the wish.
    const bool muteRemote = state != State::Started || !isApplicationActive;
    const bool muteLocal = muteRemote || !preferEnableLocalAudio_;

    // With the wish on and then off, enableLocalAudio goes from true to false, but this stays true
    // until the next JoinChannel.
    hasEnableLocalAudio_ |= enableLocalAudio;
    if (!client_->EnableLocalAudio(hasEnableLocalAudio_))
        Log(LogLevel::Warning, "AgoraManager: EnableLocalAudio failed");
    client_->MuteLocalAudioStream(muteLocal);
    client_->MuteAllRemoteAudioStreams(muteRemote);
    Logger::Log(fmt::format("AgoraManager: state={}, preferEnableLocalAudio={}, isApplicationActive={}, "
                            "enableLocalAudio ={}, muteLocalAudioStream={}, muteAllRemoteAudioStreams={}",
        NameOf(state), preferEnableLocalAudio_, isApplicationActive, enableLocalAudio, muteLocal,
        muteRemote));
}

// With one friend in the channel the count is 1. If the connection drops it becomes 0, though the
// id stays in the set.
void AgoraManager::CountRemoteUsers() {
    const int count = state_.value() == State::Started && isConnected_ ? int(remoteUserIds_.size()) : 0;
    if (count != numberOfActiveRemoteUsers_.value())
        numberOfActiveRemoteUsers_.Set(count);
}

} // namespace VidirIror
