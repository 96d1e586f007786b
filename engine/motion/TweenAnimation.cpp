#include "engine/motion/TweenAnimation.h"

Tween& TweenAnimation::EnsureTween() {
    if (!tween_) {
        tween_ = make();
        tween_->Pause();
    }
    return *tween_;
}

void TweenAnimation::OnCreated() {
    if (playsWhenCreated)
        EnsureTween().Play();
    else
        EnsureTween();
}
