#include "engine/video/VideoWriter.h"

#include "engine/core/Log.h"
#include "engine/core/Threads.h"
#include "engine/video/Mp4File.h"

#include <fmt/format.h>

#include <condition_variable>
#include <cstring>
#include <deque>
#include <fcntl.h>
#include <mutex>
#include <sys/resource.h>
#include <thread>
#include <unistd.h>

static constexpr std::size_t mostPicturesWaiting = 24; // a second of a game, 90 MB at 1280 x 720

// A picture or a piece of sound on its way to the writer's thread.
struct MediaPiece {
    std::shared_ptr<const VideoPicture> picture;
    std::vector<float> samples;
    std::int64_t nanoseconds = 0;
};

class VideoWriter::Work {
public:
    Work(std::filesystem::path file, const VideoFormat& format);
    ~Work();

    void Add(MediaPiece piece);
    void TakeNoMore();
    void Finish(); // waits for the encoders
    void Abandon();

    const std::filesystem::path file;
    const VideoFormat format;

private:
    void Run();
    void WriteAll();
    std::optional<MediaPiece> NextPiece();

    const std::filesystem::path unfinishedFile_;

    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<MediaPiece> pieces_;
    std::size_t picturesWaiting_ = 0;
    int lostPictures_ = 0;
    bool isEnding_ = false;
    std::atomic<bool> isAbandoned_ = false;
    std::exception_ptr error_;
    std::thread thread_;
};

static void EnsureFileCanBeWritten(const std::filesystem::path& file) {
    const int descriptor = open(file.c_str(), O_CREAT | O_WRONLY | O_TRUNC | O_CLOEXEC, 0644);
    if (descriptor < 0)
        throw std::runtime_error(fmt::format("Cannot write {}: {}", file.string(), std::strerror(errno)));
    close(descriptor);
}

VideoWriter::Work::Work(std::filesystem::path finalFile, const VideoFormat& videoFormat)
    : file(std::move(finalFile)), format(videoFormat), unfinishedFile_(file.string() + ".unfinished") {
    EnsureFileCanBeWritten(unfinishedFile_);
    thread_ = std::thread([this] { Run(); });
}

VideoWriter::Work::~Work() {
    if (thread_.joinable()) // the World has ended before a worker could do it
        Abandon();
}

void VideoWriter::Work::Run() {
    setpriority(PRIO_PROCESS, 0, 5); // of this thread and those of its encoders: the game goes first
    try {
        WriteAll();
    } catch (...) {
        std::lock_guard lock(mutex_);
        error_ = std::current_exception();
        pieces_.clear();
        changed_.notify_all();
    }
}

void VideoWriter::Work::WriteAll() {
    Mp4File video(unfinishedFile_, format);
    while (const std::optional<MediaPiece> piece = NextPiece())
        if (piece->picture)
            video.Add(piece->picture, piece->nanoseconds);
        else
            video.Add(piece->samples, piece->nanoseconds);
    if (!isAbandoned_)
        video.Finish();
}

// None at the end.
std::optional<MediaPiece> VideoWriter::Work::NextPiece() {
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [this] { return !pieces_.empty() || isEnding_; });
    if (pieces_.empty() || isAbandoned_)
        return {};
    MediaPiece piece = std::move(pieces_.front());
    pieces_.pop_front();
    picturesWaiting_ -= piece.picture != nullptr;
    changed_.notify_all();
    return piece;
}

void VideoWriter::Work::Add(MediaPiece piece) {
    std::unique_lock lock(mutex_);
    const auto hasRoom = [this] { return picturesWaiting_ < mostPicturesWaiting || error_; };
    if (piece.picture && format.whenBusy == WhenBusy::Wait)
        changed_.wait(lock, hasRoom);
    if (error_ || isEnding_)
        return;
    if (piece.picture && !hasRoom()) {
        ++lostPictures_;
        return;
    }
    picturesWaiting_ += piece.picture != nullptr;
    pieces_.push_back(std::move(piece));
    changed_.notify_all();
}

void VideoWriter::Work::TakeNoMore() {
    std::lock_guard lock(mutex_);
    isEnding_ = true;
    changed_.notify_all();
}

void VideoWriter::Work::Finish() {
    thread_.join();
    if (lostPictures_ > 0)
        Log(LogLevel::Warning,
            fmt::format(
                "{}: {} pictures are missing, as the processor was too busy", file.string(), lostPictures_));
    try {
        if (error_)
            std::rethrow_exception(error_);
        std::filesystem::rename(unfinishedFile_, file);
    } catch (const std::exception& error) {
        std::error_code ignored;
        std::filesystem::remove(unfinishedFile_, ignored);
        throw std::runtime_error(fmt::format("{} was not recorded: {}", file.string(), error.what()));
    }
}

void VideoWriter::Work::Abandon() {
    isAbandoned_ = true;
    TakeNoMore();
    thread_.join();
    std::error_code ignored;
    std::filesystem::remove(unfinishedFile_, ignored);
}

VideoWriter::VideoWriter(std::filesystem::path file, const VideoFormat& format)
    : work_(std::make_shared<Work>(std::move(file), format)) {}

VideoWriter::~VideoWriter() {
    if (!isFinishing_)
        RunOnWorker([work = work_] { work->Abandon(); });
}

glm::ivec2 VideoWriter::pictureSize() const { return work_->format.size; }

void VideoWriter::AddPicture(std::shared_ptr<const VideoPicture> picture, std::int64_t nanoseconds) {
    work_->Add({.picture = std::move(picture), .nanoseconds = nanoseconds});
}

void VideoWriter::AddSamples(std::span<const float> samples, std::int64_t nanoseconds) {
    work_->Add({.samples = {samples.begin(), samples.end()}, .nanoseconds = nanoseconds});
}

static Task<std::filesystem::path> FinishOnWorker(std::function<void()> finish, std::filesystem::path file) {
    co_await OnWorker();
    finish();
    co_return file;
}

Task<std::filesystem::path> VideoWriter::Finish() {
    if (std::exchange(isFinishing_, true))
        throw std::logic_error("A video can be finished only once");
    work_->TakeNoMore();
    return FinishOnWorker([work = work_] { work->Finish(); }, work_->file);
}
