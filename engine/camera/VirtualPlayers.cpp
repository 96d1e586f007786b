#include "engine/camera/VirtualPlayers.h"

#include "engine/core/World.h"

static constexpr std::array<std::size_t, VirtualPlayers::most> lookOfPlayer {0, 3, 2, 1};

static virtualplayer::Look LookOf(int player, std::optional<float> height) {
    virtualplayer::Look look = virtualplayer::looks[lookOfPlayer[std::size_t(player)]];
    if (!height)
        return look;
    using virtualplayer::BodyShape;
    const float scale = *height / look.shape.height;
    for (float BodyShape::*length : {&BodyShape::height, &BodyShape::shoulders, &BodyShape::chest,
             &BodyShape::waist, &BodyShape::hips, &BodyShape::bust})
        look.shape.*length *= scale;
    return look;
}

VirtualPlayers& VirtualPlayers::Current() { return World::Current().services.Get<VirtualPlayers>(); }

void VirtualPlayers::SetCount(int count) {
    players_.clear();
    placeCount_ = std::clamp(count, 0, most);
    for (int i = 0; i < placeCount_; ++i)
        players_.emplace_back(LookOf(i, build_.height), RoomXOf(i));
    for (int i = 0; i < 30 && build_.distance; ++i)
        Step(0.1f); // lets them get there
}

void VirtualPlayers::SetBuild(const Build& build) {
    build_ = build;
    SetCount(count());
}

void VirtualPlayers::Step(float seconds) {
    for (virtualplayer::VirtualPlayer& player : players_) {
        if (build_.distance)
            player.ComeNearer(virtualplayer::CameraView().distance - *build_.distance);
        player.Step(seconds);
    }
}

void VirtualPlayers::Expect(int count, const std::vector<glm::vec2>& positions) {
    if (count == expectedCount_ && positions == expectedPositions_)
        return;
    const bool hasOtherPlaces = positions != expectedPositions_;
    expectedCount_ = count;
    expectedPositions_ = positions;
    if (count != this->count())
        SetCount(count);
    else if (hasOtherPlaces)
        SendToPlaces();
}

void VirtualPlayers::SendToPlace(int index) {
    virtualplayer::VirtualPlayer& player = (*this)[index];
    player.Relax();
    player.StopDribbling();
    player.SetQuickness(1);
    player.ComeNearer(0);
    player.StepTo(RoomXOf(index));
}

void VirtualPlayers::SendToPlaces() {
    for (int i = 0; i < count(); ++i)
        SendToPlace(i);
}

float VirtualPlayers::PlaceOf(int index) const {
    const bool isGiven = placeCount_ == expectedCount_ && index < std::ssize(expectedPositions_);
    return 1
        - (isGiven ? expectedPositions_[std::size_t(index)].x : (float(index) + 0.5f) / float(placeCount_));
}

float VirtualPlayers::RoomXOf(int index) const {
    virtualplayer::CameraView view;
    view.distance = build_.distance.value_or(view.distance);
    return view.WorldPoint({PlaceOf(index), 0}, 0).x;
}
