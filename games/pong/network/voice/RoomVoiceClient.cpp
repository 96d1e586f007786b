/*
 * Runs a voice chat through the match's room. To join is to write the channel's name into the own
 * player's entry, and the join counts once the room's view shows it there. Service moves the stage
 * on and raises the events, and once inside it compares the room's players with speakers_. Each
 * speaker has a decoder, filled by the connection's voice handler and emptied by a reader in the
 * mixer. The microphone and the loudspeakers feed one encoder, whose packets go out on the same
 * connection.
 */
#include "games/pong/network/voice/RoomVoiceClient.h"

#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioTap.h"
#include "engine/audio/AudioVoice.h"
#include "engine/audio/Microphone.h"
#include "games/pong/network/voice/VoiceDecoder.h"
#include "games/pong/network/voice/VoiceEncoder.h"

namespace VidirIror {

namespace {

// Gives the mixer one speaker's voice, on both sides.
class VoiceReader : public SampleReader {
public:
    explicit VoiceReader(std::shared_ptr<VoiceDecoder> decoder) : decoder_(std::move(decoder)) {}

    // Here count means pairs, so 3 fills six floats, and pair 1 goes to samples[2] and samples[3].
    // A read may end within a frame, and the next goes on from there. The sound has no end of its
    // own; isStopped ends it.
    Part Read(float* samples, std::size_t count, Blocking) override {
        for (std::size_t pair = 0; pair < count; ++pair) {
            if (next_ == frame_.size()) {
                frame_ = decoder_->Next();
                next_ = 0;
            }
            samples[2 * pair] = samples[2 * pair + 1] = frame_[next_++];
        }
        return {count};
    }

private:
    const std::shared_ptr<VoiceDecoder> decoder_;
    VoiceFrame frame_ {};
    // Starts as used up, so that the first Read fetches a frame instead of playing the zeros in
    // frame_.
    std::size_t next_ = frame_.size();
};

} // namespace

RoomVoiceClient::RoomVoiceClient(FindClient findClient) : findClient_(std::move(findClient)) {}

RoomVoiceClient::~RoomVoiceClient() { Hush(); }

bool RoomVoiceClient::JoinChannel(const std::string& channelName) {
    const std::shared_ptr<RealtimeClient> client = findClient_();
    if (stage_ != Stage::Outside || !client || !client->room())
        return false;
    // Kept until Hush, so the whole stay uses one client even if findClient_ would by then give
    // another.
    client_ = client;
    channelName_ = channelName;
    stage_ = Stage::Joining;
    ChangePlayer([&](RoomPlayer& player) { player.voiceChannel = channelName; });
    return true;
}

bool RoomVoiceClient::LeaveChannel() {
    // Has to come before Hush, which drops client_ and would turn this change into nothing.
    ChangePlayer([](RoomPlayer& player) {
        player.voiceChannel.clear();
        player.isMuted = true;
    });
    Hush();
    stage_ = Stage::Leaving;
    return true;
}

void RoomVoiceClient::Service() {
    // Asked before client_, which Hush has already dropped by now; the other way round leftChannel
    // would not be raised.
    if (stage_ == Stage::Leaving) {
        // Set before the event, so that a handler can join again at once: JoinChannel refuses in
        // any stage but Outside.
        stage_ = Stage::Outside;
        leftChannel.Raise();
        return;
    }
    if (!client_)
        return;

    const std::optional<RoomView>& room = client_->room();
    if (!room) {
        // This drops client_, so the loss is reported once and later calls return above. A stay
        // that was Inside keeps its stage until LeaveChannel.
        Hush();
        connectionChanged.Raise(false);
        if (stage_ == Stage::Joining) {
            stage_ = Stage::Outside;
            joinFailed.Raise();
        }
    } else if (stage_ == Stage::Inside) {
        FollowSpeakers(client_->RemotePlayers());
    } else if (const RoomPlayer* own = room->FindPlayer(room->ownNumber);
               own && own->voiceChannel == channelName_) {
        // Speakers are first looked for in the next Service, when the handlers of joinedChannel
        // have run and can take userJoined.
        stage_ = Stage::Inside;
        connectionChanged.Raise(true);
        joinedChannel.Raise(channelName_, own->number);
    }
}

void RoomVoiceClient::FollowSpeakers(const std::vector<RoomPlayer>& players) {
    constexpr std::size_t mostSpeakers = 5; // whatever a server says
    std::map<int, bool> isMutedById;
    for (const RoomPlayer& player : players) {
        if (player.voiceChannel == channelName_ && isMutedById.size() < mostSpeakers)
            isMutedById[player.number] = player.isMuted;
    }
    // Goes over a copy, because the loop erases from speakers_.
    for (const auto& [id, speaker] : std::map(speakers_)) {
        if (isMutedById.contains(id))
            continue;
        speaker.voice->isStopped = true;
        speakers_.erase(id);
        PassPacketsToSpeakers();
        userOffline.Raise(id);
    }
    for (const auto& [id, isMuted] : isMutedById) {
        if (!speakers_.contains(id))
            AddSpeaker(id);
        // Looked up anew, since a handler of userJoined could leave the channel and so empty
        // speakers_. A new speaker starts as not muted, so the event comes only for one who is.
        if (const auto speaker = speakers_.find(id);
            speaker != speakers_.end() && speaker->second.isMuted != isMuted) {
            speaker->second.isMuted = isMuted;
            userMutedAudio.Raise(id, isMuted);
        }
    }
}

void RoomVoiceClient::AddSpeaker(int id) {
    const Speaker speaker {std::make_shared<VoiceDecoder>(), std::make_shared<AudioVoice>()};
    speaker.voice->reader = std::make_unique<VoiceReader>(speaker.decoder);
    speaker.voice->isPrivate = true;
    // MuteAllRemoteAudioStreams reaches only the speakers already there, so a new one takes the
    // present setting here.
    speaker.voice->volume = areSpeakersMuted_ ? 0 : 1;
    Mixer().Add(speaker.voice);
    speakers_[id] = speaker;
    PassPacketsToSpeakers();
    userJoined.Raise(id);
}

// The socket's thread gets a list of its own.
void RoomVoiceClient::PassPacketsToSpeakers() {
    if (!client_ || !client_->connection())
        return;
    // The copy shares the decoders but not the map, so every change of speakers_ has to be
    // followed by this call. Packets of an unknown id are dropped.
    client_->connection()->SetVoiceHandler(
        [speakers = speakers_](int id, std::uint32_t frame, std::string_view packet) {
            if (const auto speaker = speakers.find(id); speaker != speakers.end())
                speaker->second.decoder->Add(frame, packet);
        });
}

// The encoder goes on while the player is muted, so that its echo canceller stays tuned.
bool RoomVoiceClient::EnableLocalAudio(bool isEnabled) {
    if (!isEnabled) {
        // The microphone and the tap call into encoder_, so both go before it; for the same reason
        // it is made first below.
        microphone_.reset();
        loudspeakers_.reset();
        encoder_.reset();
        return true;
    }
    if (microphone_)
        return true;
    if (!client_ || !client_->connection())
        return false;

    encoder_ = std::make_unique<VoiceEncoder>(
        [this, room = client_->connection()](std::uint32_t frame, std::string_view packet) {
            // The encoder numbers its frames even when they are dropped here. If 10 to 12 are
            // muted, the listener gets 9 and then 13, and the pause keeps its length.
            if (!isMuted_)
                room->SendVoice(frame, packet);
        });
    microphone_ = std::make_unique<Microphone>();
    microphone_->Start([this](std::span<const float> samples, double) { encoder_->AddMicrophone(samples); });
    loudspeakers_ = std::make_unique<AudioTap>(
        [this](std::span<const float> samples, double) { encoder_->AddLoudspeakers(samples); },
        AudioTap::Hears::Everything);
    return true;
}

void RoomVoiceClient::MuteLocalAudioStream(bool isMuted) {
    isMuted_ = isMuted;
    ChangePlayer([isMuted](RoomPlayer& player) { player.isMuted = isMuted; });
}

void RoomVoiceClient::MuteAllRemoteAudioStreams(bool isMuted) {
    areSpeakersMuted_ = isMuted;
    for (const auto& [id, speaker] : speakers_)
        speaker.voice->volume = isMuted ? 0 : 1;
}

// client_ goes last, because PassPacketsToSpeakers needs it to replace the handler with one that
// knows no speakers. No userOffline is raised.
void RoomVoiceClient::Hush() {
    EnableLocalAudio(false);
    for (const auto& [id, speaker] : speakers_)
        speaker.voice->isStopped = true;
    speakers_.clear();
    PassPacketsToSpeakers();
    client_.reset();
}

void RoomVoiceClient::ChangePlayer(const std::function<void(RoomPlayer&)>& change) {
    if (client_)
        client_->ChangeLocalPlayer(change);
}

} // namespace VidirIror
