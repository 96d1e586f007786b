#include "engine/camera/VirtualCamera.h"

#include "engine/camera/Cameras.h"
#include "engine/camera/ManualControl.h"
#include "engine/camera/virtualplayer/Room.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"

#include <atomic>

static constexpr float longestStep = 0.1f;

// Draws one picture at a time.
class VirtualCamera::Studio {
public:
    using Figures = std::vector<virtualplayer::Figure>;

    explicit Studio(glm::ivec2 pictureSize) : pictureSize_(pictureSize) {}

    std::shared_ptr<const CameraPicture> Draw(const Figures& figures) {
        if (room_.IsEmpty())
            room_ = virtualplayer::PaintRoom({}, pictureSize_);
        const auto time = CameraPicture::Clock::now();
        const auto picture = std::make_shared<Image>(room_);
        painter_.Draw(*picture, {}, figures);
        return std::make_shared<const CameraPicture>(picture->size(), picture->bytes(), time, picture);
    }

    std::atomic<bool> isBusy = false;

private:
    glm::ivec2 pictureSize_;
    Image room_;
    virtualplayer::FigurePainter painter_;
};

VirtualCamera::VirtualCamera(glm::ivec2 pictureSize, PlayerGuide guide, double picturesPerSecond)
    : guide_(guide), pictureSeconds_(1 / picturesPerSecond), studio_(std::make_shared<Studio>(pictureSize)) {}

VirtualCamera::~VirtualCamera() { Stop(); }

PlayerGuide VirtualCamera::guide() const {
    return World::Current().services.Get<Cameras>().isDemo() ? PlayerGuide::Commands : guide_;
}

void VirtualCamera::Open() {
    lastPictureSeconds_ = Now().realSeconds() - pictureSeconds_;
    manualControl_ = std::make_unique<ManualControl>();
    if (guide() == PlayerGuide::Pointer)
        VirtualPlayers::Current().SendToPlaces(); // from wherever the last game has left them
    frames_ = Lifetime();
    World::Current().frameBeginning.Subscribe(frames_, [this] { OnFrame(); });
    mailbox()->Report(CameraState::Running);
}

void VirtualCamera::Close() { frames_.End(); }

void VirtualCamera::OnFrame() {
    VirtualPlayers& players = VirtualPlayers::Current();
    if (guide() == PlayerGuide::Pointer)
        manualControl_->Update(players);

    const double now = Now().realSeconds();
    if (studio_->isBusy || now - lastPictureSeconds_ < pictureSeconds_ - 0.001)
        return;

    players.Step(std::min(float(now - lastPictureSeconds_), longestStep));
    Studio::Figures figures;
    for (int i = 0; i < players.count(); ++i)
        figures.push_back(players[i].figure());
    std::ranges::stable_sort(figures, {}, &virtualplayer::Figure::nearer); // back to front
    lastPictureSeconds_ = now;

    if (Now().source() == ClockSource::Frames) {
        mailbox()->Deliver(studio_->Draw(figures));
        return;
    }
    studio_->isBusy = true;
    RunOnWorker([studio = studio_, figures = std::move(figures), mailbox = mailbox()] {
        mailbox->Deliver(studio->Draw(figures));
        studio->isBusy = false;
    });
}
