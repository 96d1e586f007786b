#include "engine/video/VideoPlayer.h"

#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioVoice.h"
#include "engine/core/Log.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/video/DecodedPicture.h"
#include "engine/video/FilmDecoder.h"
#include "engine/video/VideoCache.h"

#include <fmt/format.h>

#include <cmath>

struct VideoPlayer::Film {
    std::shared_ptr<FilmDecoder> decoder;
    std::optional<FilmInfo> info; // once it is prepared
    Libav<AVFrame> picture;       // the one that is shown
    std::shared_ptr<AudioVoice> voice;
    int run = 0;
    double runStart = 0;
    double roundStart = 0; // by the clock of the run
    bool isPlaying = false;
    bool hasEnded = false;

    ~Film() {
        if (voice)
            voice->isStopped = true;
        decoder->Stop();
    }

    double RunTime() const { return voice ? Mixer().TimeOf(*voice) : runStart; }
};

// For a film that cannot be played: gray stripes.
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
    if (!film_ && !source.empty())
        Open(source, start);
}

void VideoPlayer::Open(std::string newSource, VideoStart newStart) {
    source = std::move(newSource);
    film_ = std::make_unique<Film>();
    film_->decoder = std::make_shared<FilmDecoder>(VideoCache::Current().SourceFor(source));
    film_->decoder->SetLooping(isLooping_);
    film_->isPlaying = newStart == VideoStart::Playing;
}

void VideoPlayer::Close() { film_.reset(); }

void VideoPlayer::Play() {
    if (!film_ && !source.empty())
        return Open(source);
    if (!film_ || film_->isPlaying)
        return;
    film_->isPlaying = true;
    if (film_->hasEnded)
        BeginRun(0);
    ApplySound();
    if (film_->info)
        started.Raise();
}

void VideoPlayer::Pause() {
    if (!film_)
        return;
    film_->isPlaying = false;
    ApplySound();
}

void VideoPlayer::Stop() {
    Pause();
    SetTime(0);
}

void VideoPlayer::SetTime(double seconds) {
    if (!film_)
        return;
    const double last = film_->info ? film_->info->length : std::numeric_limits<double>::max();
    BeginRun(std::clamp(seconds, 0.0, last));
}

void VideoPlayer::SetFrame(int number) {
    if (IsPrepared())
        SetTime((number + 0.5) / film_->info->frameRate);
}

void VideoPlayer::BeginRun(double seconds) {
    film_->run = film_->decoder->JumpTo(seconds);
    film_->runStart = seconds;
    film_->roundStart = 0;
    film_->hasEnded = false;
    if (film_->voice)
        film_->voice->isStopped = true;
    film_->voice.reset();
    ApplySound();
}

// The sound is the clock of the film, also where it is silent.
void VideoPlayer::ApplySound() {
    if (!film_ || !film_->info)
        return;
    const bool isNew = !film_->voice;
    if (isNew) {
        film_->voice = std::make_shared<AudioVoice>();
        film_->voice->reader = FilmDecoder::NewSoundReader(film_->decoder, film_->run);
        film_->voice->firstSample = std::llround(film_->runStart * AudioMixer::sampleRate);
    }
    film_->voice->volume = isMuted_ ? 0 : volume_;
    film_->voice->speed = speed_;
    film_->voice->heightShift = 1 / speed_;
    film_->voice->isPaused = !film_->isPlaying || !IsEnabled() || !object().IsActiveInScene();
    if (isNew)
        Mixer().Add(film_->voice);
}

void VideoPlayer::OnEnabled() { ApplySound(); }
void VideoPlayer::OnDisabled() { ApplySound(); }

void VideoPlayer::SetLooping(bool isLooping) {
    isLooping_ = isLooping;
    if (film_)
        film_->decoder->SetLooping(isLooping);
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
    if (!film_)
        return;
    if (const std::string error = film_->decoder->error(); !error.empty())
        return Fail(error);
    if (!Prepare() || film_->hasEnded)
        return;
    static constexpr double moment = 0.0005; // pictures come at rounded times
    const double time = film_->RunTime();
    const std::optional<double> newRound = film_->decoder->TakeNewRound(time);
    const bool hasEnded = newRound || film_->voice->HasEnded();
    ShowPicture(newRound && !isLooping_ ? *newRound - moment : time + moment);
    if (hasEnded) {
        EndRound(newRound);
        finished.Raise();
    }
}

// False as long as there is nothing to see. A listener may open another film.
bool VideoPlayer::Prepare() {
    if (film_->info)
        return true;
    film_->info = film_->decoder->info();
    if (!film_->info)
        return false;
    ApplySound();
    prepared.Raise();
    if (IsPlaying())
        started.Raise();
    return IsPrepared();
}

void VideoPlayer::Fail(const std::string& reason) {
    Log(LogLevel::Error, fmt::format("{} cannot be played: {}", source, reason));
    film_.reset();
    if (texture_)
        texture_->Upload(StandInPicture());
    failed.Raise(reason);
}

void VideoPlayer::EndRound(std::optional<double> newRound) {
    if (!isLooping_) {
        film_->isPlaying = false;
        film_->hasEnded = true;
    } else if (newRound) {
        film_->roundStart = *newRound;
    } else {
        BeginRun(0); // was told to loop when all had been decoded
    }
}

void VideoPlayer::ShowPicture(double runTime) {
    Libav<AVFrame> picture = film_->decoder->TakePicture(film_->run, runTime, Mixer().patience());
    if (!picture)
        return;
    film_->picture = std::move(picture);
    if (texture_)
        texture_->Upload(*ViewOf(*film_->picture));
}

const std::shared_ptr<Texture>& VideoPlayer::texture() {
    if (!texture_) {
        texture_ = std::make_shared<Texture>(glm::ivec2(16, 9));
        if (film_ && film_->picture)
            texture_->Upload(*ViewOf(*film_->picture));
    }
    return texture_;
}

Image VideoPlayer::CopyPicture() const {
    return film_ && film_->picture ? ImageOf(*film_->picture) : Image();
}

bool VideoPlayer::IsPrepared() const { return film_ && film_->info; }
bool VideoPlayer::IsPlaying() const { return IsPrepared() && film_->isPlaying; }

glm::ivec2 VideoPlayer::size() const { return IsPrepared() ? film_->info->size : glm::ivec2(0); }
double VideoPlayer::length() const { return IsPrepared() ? film_->info->length : 0; }

int VideoPlayer::lastFrame() const {
    return IsPrepared() ? std::max(int(std::lround(length() * film_->info->frameRate)) - 1, 0) : 0;
}

double VideoPlayer::time() const {
    if (!film_)
        return 0;
    return film_->hasEnded ? length() : std::max(film_->RunTime() - film_->roundStart, 0.0);
}

int VideoPlayer::frame() const {
    return IsPrepared() ? std::min(int(time() * film_->info->frameRate), lastFrame()) : 0;
}
