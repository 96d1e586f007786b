#pragma once

#include "engine/camera/Control.h"
#include "engine/camera/VirtualPlayers.h"

#include <bitset>

// Lets people without a camera play with mouse and keys. The drawn player whose place is nearest to the
// pointer reaches for it, and the others mirror that one. Commands from elsewhere last for as long as the
// control for the same thing is left alone.
class ManualControl {
public:
    ManualControl();

    void Update(VirtualPlayers& players); // in every frame

private:
    using Controls = std::bitset<std::size_t(Control::Count)>;

    // What one player is told.
    struct Orders {
        bool IsHeld(Control control) const { return held[std::size_t(control)]; }
        bool Begins(Control control) const { return IsHeld(control) && !heldBefore[std::size_t(control)]; }
        bool Ends(Control control) const { return !IsHeld(control) && heldBefore[std::size_t(control)]; }
        bool Concerns(Control control) const { return IsHeld(control) || Ends(control); }

        Controls held, heldBefore;
        glm::vec2 point {0};
        std::optional<virtualplayer::Side> hand; // the nearer one without it
    };

    Controls ReadControls(bool isOneHandPlaying);
    static void MoveLimbs(virtualplayer::VirtualPlayer& player, const Orders& orders);
    static void MoveBody(virtualplayer::VirtualPlayer& player, const Orders& orders);
    static void HandleBall(virtualplayer::VirtualPlayer& player, const Orders& orders);

    glm::vec2 pointer_;
    double handUpUntil_ = 0; // in real seconds
    std::array<double, std::size_t(Control::Count)> earliestEnds_ {};
    std::array<Orders, VirtualPlayers::most> orders_;
};
