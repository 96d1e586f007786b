#pragma once

#include "engine/motion/Tween.h"

// A tween that belongs to the scene: it can be found, and told what to do, before it ever plays.
//
//     object.Add<TweenAnimation>([&](TweenAnimation& animation) {
//         animation.make = [&object] { return Animate(LocalAngleOf(object), -360, {.id = "turn"}); };
//     });
class TweenAnimation : public Component {
public:
    std::function<std::shared_ptr<Tween>()> make;
    bool playsWhenCreated = true; // else it waits for a command

    Tween& EnsureTween();

    void Do(TweenCommand command) { EnsureTween().Do(command); }

protected:
    void OnCreated() override;

private:
    std::shared_ptr<Tween> tween_;
};
