#include "engine/video/VideoPlayer.h"

#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioVoice.h"
#include "engine/core/Log.h"
#include "engine/device/Standby.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/video/DecodedPicture.h"
#include "engine/video/VideoCache.h"
#include "engine/video/VideoDecoder.h"

#include <fmt/format.h>

#include <cmath>

struct VideoPlayer::Playback {
    std::shared_ptr<VideoDecoder> decoder;
    std::optional<VideoInfo> info; // once it is prepared
    Libav<AVFrame> picture;        // the one that is shown
    std::shared_ptr<AudioVoice> voice;
    int seek = 0;
    double seekStart = 0;
    double loopStart = 0; // by the clock of the seek
    bool isPlaying = false;
    bool hasEnded = false;

    ~Playback() {
        if (voice)
            voice->isStopped = true;
        decoder->queue.Stop();
    }

    double TimeAfterSeek() const { return voice ? Mixer().TimeOf(*voice) : seekStart; }
};

// For a video that cannot be played: gray stripes.
static Image StandInPicture() {
    Image picture({64, 36});
    for (int y = 0; y < 36; ++y)
        for (int x = 0; x < 64; ++x) {
            const std::uint8_t gray = (x + y) / 6 % 2 ? 96 : 64;
            picture.SetPixel(x, y, {gray, gray, gray, 255});
        }
    return picture;
}

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::OnStart() {
    if (!playback_ && !source.empty())
        Open(source, start);
}

void VideoPlayer::Open(std::string newSource, VideoStart newStart) {
    source = std::move(newSource);
    const auto decoder = std::make_shared<VideoDecoder>(VideoCache::Current().SourceFor(source));
    playback_ = std::make_unique<Playback>();
    playback_->decoder = decoder;
    playback_->decoder->queue.SetLooping(isLooping_);
    playback_->isPlaying = newStart == VideoStart::Playing;
}

void VideoPlayer::Close() { playback_.reset(); }

void VideoPlayer::Play() {
    if (!playback_ && !source.empty())
        return Open(source);
    if (!playback_ || playback_->isPlaying)
        return;
    playback_->isPlaying = true;
    if (playback_->hasEnded)
        BeginSeek(0);
    ApplySound();
    if (playback_->info)
        started.Raise();
}

void VideoPlayer::Pause() {
    if (!playback_)
        return;
    playback_->isPlaying = false;
    ApplySound();
}

void VideoPlayer::Stop() {
    Pause();
    SetTime(0);
}

void VideoPlayer::SetTime(double seconds) {
    if (!playback_)
        return;
    const double last = playback_->info ? playback_->info->length : std::numeric_limits<double>::max();
    BeginSeek(std::clamp(seconds, 0.0, last));
}

void VideoPlayer::SetFrame(int number) {
    if (IsPrepared())
        SetTime((number + 0.5) / playback_->info->frameRate);
}

void VideoPlayer::BeginSeek(double seconds) {
    playback_->seek = playback_->decoder->queue.SeekTo(seconds);
    playback_->seekStart = seconds;
    playback_->loopStart = 0;
    playback_->hasEnded = false;
    if (playback_->voice)
        playback_->voice->isStopped = true;
    playback_->voice.reset();
    ApplySound();
}

// The sound is the clock of the video, also where it is silent.
void VideoPlayer::ApplySound() {
    if (!playback_ || !playback_->info)
        return;
    const bool isNew = !playback_->voice;
    if (isNew) {
        playback_->voice = std::make_shared<AudioVoice>();
        playback_->voice->reader = VideoDecoder::NewSoundReader(playback_->decoder, playback_->seek);
        playback_->voice->firstSample = std::llround(playback_->seekStart * AudioMixer::sampleRate);
    }
    playback_->voice->volume = isMuted_ ? 0 : volume_;
    playback_->voice->speed = speed_;
    playback_->voice->pitchShift = 1 / speed_;
    playback_->voice->isPaused = !playback_->isPlaying || !IsEnabled() || !object().IsActiveInScene();
    if (isNew)
        Mixer().Add(playback_->voice);
}

void VideoPlayer::OnEnabled() { ApplySound(); }
void VideoPlayer::OnDisabled() { ApplySound(); }

void VideoPlayer::SetLooping(bool isLooping) {
    isLooping_ = isLooping;
    if (playback_)
        playback_->decoder->queue.SetLooping(isLooping);
}

void VideoPlayer::SetSpeed(float speed) {
    speed_ = std::max(speed, 0.05f);
    ApplySound();
}

void VideoPlayer::SetMuted(bool isMuted) {
    isMuted_ = isMuted;
    ApplySound();
}

void VideoPlayer::SetVolume(float volume) {
    volume_ = std::clamp(volume, 0.0f, 1.0f);
    ApplySound();
}

void VideoPlayer::OnFrame() {
    if (!playback_)
        return;
    if (const std::string error = playback_->decoder->queue.error(); !error.empty())
        return Fail(error);
    if (!Prepare() || playback_->hasEnded)
        return;
    static constexpr double moment = 0.0005; // pictures come at rounded times
    const double time = playback_->TimeAfterSeek();
    const std::optional<double> newLoop = playback_->decoder->queue.TakeNewLoop(time);
    const bool hasEnded = newLoop || playback_->voice->HasEnded();
    ShowPicture(newLoop && !isLooping_ ? *newLoop - moment : time + moment);
    if (hasEnded) {
        EndLoop(newLoop);
        finished.Raise();
    }
}

// False as long as there is nothing to see. A listener may open another video.
bool VideoPlayer::Prepare() {
    if (playback_->info)
        return true;
    playback_->info = playback_->decoder->queue.info();
    if (!playback_->info)
        return false;
    ApplySound();
    prepared.Raise();
    if (IsPlaying())
        started.Raise();
    return IsPrepared();
}

void VideoPlayer::Fail(const std::string& reason) {
    Log(LogLevel::Error, fmt::format("{} cannot be played: {}", source, reason));
    playback_.reset();
    if (texture_)
        texture_->Upload(StandInPicture());
    failed.Raise(reason);
}

void VideoPlayer::EndLoop(std::optional<double> newLoop) {
    if (!isLooping_) {
        playback_->isPlaying = false;
        playback_->hasEnded = true;
    } else if (newLoop) {
        playback_->loopStart = *newLoop;
    } else {
        BeginSeek(0); // was told to loop when all had been decoded
    }
}

void VideoPlayer::ShowPicture(double timeAfterSeek) {
    Libav<AVFrame> picture =
        playback_->decoder->queue.TakePicture(playback_->seek, timeAfterSeek, Mixer().blocking());
    if (!picture)
        return;
    playback_->picture = std::move(picture);
    UploadPicture();
}

void VideoPlayer::UploadPicture() {
    if (texture_ && playback_ && playback_->picture)
        texture_->Upload(*ViewOf(*playback_->picture));
}

const std::shared_ptr<Texture>& VideoPlayer::texture() {
    if (!texture_) {
        texture_ = std::make_shared<Texture>(glm::ivec2(16, 9));
        UploadPicture();
        Standby::Current().ended.Subscribe(*this, [this] { UploadPicture(); }); // no other may follow
    }
    return texture_;
}

Image VideoPlayer::CopyPicture() const {
    return playback_ && playback_->picture ? ImageOf(*playback_->picture) : Image();
}

bool VideoPlayer::IsPrepared() const { return playback_ && playback_->info; }
bool VideoPlayer::IsPlaying() const { return IsPrepared() && playback_->isPlaying; }

glm::ivec2 VideoPlayer::size() const { return IsPrepared() ? playback_->info->size : glm::ivec2(0); }
double VideoPlayer::length() const { return IsPrepared() ? playback_->info->length : 0; }

int VideoPlayer::lastFrame() const {
    return IsPrepared() ? std::max(int(std::lround(length() * playback_->info->frameRate)) - 1, 0) : 0;
}

double VideoPlayer::time() const {
    if (!playback_)
        return 0;
    return playback_->hasEnded ? length() : std::max(playback_->TimeAfterSeek() - playback_->loopStart, 0.0);
}

int VideoPlayer::frame() const {
    return IsPrepared() ? std::min(int(time() * playback_->info->frameRate), lastFrame()) : 0;
}
