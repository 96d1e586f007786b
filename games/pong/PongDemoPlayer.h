#pragma once

#include "gameframework/demo/DemoPlayerBase.h"

#include <deque>

namespace VidirIror {

class BallRenderer;

// Raises a hand when it is asked to, swings through a ball that waits for its serve, and meets the others
// where their flight seems to lead.
class PongDemoPlayer : public DemoPlayerBase {
private:
    // In the court, as this player sees it: x to the right, z away.
    struct Sight {
        glm::vec3 ball;
        double seconds;
    };

    void GetReady() override;
    void Play() override;

    void Serve(glm::vec2 ball);
    glm::vec2 ExpectedArrival() const;
    void HoldPaddleAt(glm::vec2 place);

    std::deque<Sight> sights_; // the oldest is what the player has just taken in
    std::optional<double> serveStart_;
    glm::vec2 bat_ {0}; // from the wrist to the paddle, in the camera's picture
};

} // namespace VidirIror
