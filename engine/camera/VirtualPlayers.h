#pragma once

#include "engine/camera/virtualplayer/VirtualPlayer.h"

#include <deque>
#include <optional>
#include <vector>

// Those who stand before the virtual camera. At first one player, in the middle. They are numbered as games
// number their players: from the left of the mirrored picture.
class VirtualPlayers {
public:
    static constexpr int most = 4;

    static VirtualPlayers& Current();

    VirtualPlayers() { SetCount(1); }

    int count() const { return int(players_.size()); }
    void SetCount(int count); // new players, evenly spread; nobody is possible, too

    // What a game says, as often as it likes. Players come and go when it says something new. Positions are
    // shares of the mirrored picture; who has none gets an even share.
    void Expect(int count, const std::vector<glm::vec2>& positions = {});

    void Step(float seconds);

    // For trials, in metres: all are so tall, and keep that distance from the camera whatever they are told.
    struct Build {
        std::optional<float> height = {};
        std::optional<float> distance = {};
    };
    void SetBuild(const Build& build); // new players, who have it

    // They stop what they are doing, and walk back to where they stood at first.
    void SendToPlace(int index);
    void SendToPlaces();
    float PlaceOf(int index) const; // as a share of the width of the camera's own picture

    // Their commands: Reach, Squat, Jump, StepTo, Dribble ...
    virtualplayer::VirtualPlayer& operator[](int index) { return players_.at(std::size_t(index)); }

    // What the key for a pose makes them take. A game that asks for poses sets the one that it shows.
    virtualplayer::LimbAngles offeredPose = virtualplayer::LimbAngles::Symmetric({140, 140}, {5, 5});

    // The one that follows the pointer, for a game that is played with one hand only. Else the nearer one
    // does.
    std::optional<virtualplayer::Side> playingHand;

private:
    float RoomXOf(int index) const;

    std::deque<virtualplayer::VirtualPlayer> players_;
    Build build_;
    int placeCount_ = 1; // the count, also while the players are being made
    int expectedCount_ = 1;
    std::vector<glm::vec2> expectedPositions_;
};
