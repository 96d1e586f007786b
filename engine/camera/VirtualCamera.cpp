#include "engine/camera/VirtualCamera.h"

#include "engine/camera/virtualplayer/Room.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"
#include "engine/input/Pointer.h"
#include "engine/render/Screen.h"

#include <atomic>

static constexpr double pictureSeconds = 1 / 30.0;
static constexpr float longestStep = 0.1f;
static constexpr double handRestSeconds = 1.5;
static constexpr std::size_t leftShoulder = 5; // of the key points; the right one follows

void VirtualPlayers::SetCount(int count) {
    players_.clear();
    for (int i = 0; i < count; ++i)
        players_.emplace_back(
            virtualplayer::looks.at(i == 0 ? 0 : 3), 1.6f * (float(i) - 0.5f * float(count - 1)));
}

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
        for (const virtualplayer::Figure& figure : figures)
            painter_.Draw(*picture, {}, figure);
        return std::make_shared<const CameraPicture>(picture->size(), picture->bytes(), time, picture);
    }

    std::atomic<bool> isBusy = false;

private:
    glm::ivec2 pictureSize_;
    Image room_;
    virtualplayer::FigurePainter painter_;
};

VirtualCamera::VirtualCamera(glm::ivec2 pictureSize, PlayerGuide guide)
    : guide_(guide), studio_(std::make_shared<Studio>(pictureSize)) {}

void VirtualCamera::Open() {
    lastPictureSeconds_ = Now().realSeconds() - pictureSeconds;
    pointer_ = PointerPosition();
    pointerSeconds_ = -handRestSeconds;
    frames_ = Lifetime();
    World::Current().frameBeginning.Subscribe(frames_, [this] { OnFrame(); });
    mailbox()->Report(CameraState::Running);
}

void VirtualCamera::Close() { frames_.End(); }

void VirtualCamera::OnFrame() {
    const double now = Now().realSeconds();
    if (studio_->isBusy || now - lastPictureSeconds_ < pictureSeconds - 0.001)
        return;

    VirtualPlayers& players = World::Current().services.Get<VirtualPlayers>();
    if (guide_ == PlayerGuide::Pointer && players.count() > 0)
        FollowPointer(players[0]);
    Studio::Figures figures;
    for (int i = 0; i < players.count(); ++i) {
        players[i].Step(std::min(float(now - lastPictureSeconds_), longestStep));
        figures.push_back(players[i].figure());
    }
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

// People without a camera can play with the mouse.
void VirtualCamera::FollowPointer(virtualplayer::VirtualPlayer& player) {
    using virtualplayer::Side;
    if (PointerPosition() != pointer_)
        pointerSeconds_ = Now().realSeconds();
    pointer_ = PointerPosition();

    const glm::vec2 point = 1.0f - pointer_ / glm::vec2(Screen::Current().size());
    const bool isResting = Now().realSeconds() - pointerSeconds_ > handRestSeconds;
    const auto body = player.KeyPoints();
    const Side nearHand =
        point.x > (body[leftShoulder].x + body[leftShoulder + 1].x) / 2 ? Side::Left : Side::Right;
    for (const Side hand : {Side::Left, Side::Right})
        if (hand == nearHand && !isResting)
            player.Reach(hand, point);
        else
            player.Lower(hand);
    if (IsHeld(PointerButton::Right))
        player.Jump();
}
