/*
 * Shows a player's lives as a row of dots on a pill. SetTotalNumberOfLives builds or trims the row
 * and lets new dots grow in one after another; SetNumberOfLives then paints them as lit or dim.
 * The player id has to be set before painting, since it picks the colour.
 */
#include "games/pong/match/VidirIrorLifeManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "games/pong/court/CourtLook.h"

#include <algorithm>

namespace VidirIror {

static constexpr float dotSpacing = 2.5f, dotSize = 2;
static constexpr float secondsForEachDot = 1.0f / 6;

// Magenta needs a white edge on ink.
void VidirIrorLifeDot::SetDotIsActive(int playerId, bool isActive) {
    isActive_ = isActive;
    ShapeLook& look = object().Find<ShapeRenderer>()->look;
    look.color = isActive ? CourtLook::OfPlayer(playerId) : Look::line;
    look.outline = isActive && playerId != 0 ? 0.06f : 0;
}

void VidirIrorLifeManager::SetTotalNumberOfLives(int total, AnimationDirection direction) {
    if (!pill_)
        pill_ = object().Add<ShapeRenderer>();
    pill_->order = CourtLook::displays;
    // For 5 lives the pill is 2.5 * 5 + 1.4 = 13.9 wide, before the object's own scale.
    pill_->size = {dotSpacing * float(total) + 1.4f, 3.3f};
    pill_->look = {
        .color = Look::ink, .cornerRadius = Look::fullRound, .outline = 0.2f, .outlineColor = Look::line};

    // Dots from an earlier call are kept, so the same total again adds none.
    while (std::ssize(dots_) < total) {
        SceneObject& dot = object().Add("Dot");
        dot.transform().SetLocalPosition({float(std::ssize(dots_) - (total - 1) / 2) * dotSpacing, 0, 0});
        // The zero scale also marks the dot as new: AnimateDotsAppear passes over those whose x
        // scale isn't 0.
        dot.transform().SetLocalScale(glm::vec3(0));
        ShapeRenderer& disc = dot.Add<ShapeRenderer>();
        disc.order = CourtLook::displays + 1;
        disc.look = {.kind = ShapeKind::Ellipse, .outlineColor = white};
        dots_.push_back(dot.Add<VidirIrorLifeDot>());
    }
    // The pop is the loop's step, so it comes after Destroy, which still needs back() to reach the
    // object.
    for (; std::ssize(dots_) > total; dots_.pop_back())
        dots_.back()->object().Destroy();
    AnimateDotsAppear(direction);
}

void VidirIrorLifeManager::AnimateDotsAppear(AnimationDirection direction) {
    // A copy, because reversing dots_ itself would change which dots SetNumberOfLives lights.
    std::vector<Ref<VidirIrorLifeDot>> dots = dots_;
    if (direction == AnimationDirection::RightToLeft)
        std::ranges::reverse(dots);
    float delay = 0;
    for (const Ref<VidirIrorLifeDot>& dot : dots) {
        if (dot->transform().localScale().x != 0)
            continue;
        Animate(LocalScaleOf(dot->object()), {dotSize, dotSize, 1},
            {.seconds = secondsForEachDot, .easing = Easing::InOutQuadratic, .delay = delay});
        // The sound falls in the middle of a dot's growth: after 1/12 second for the first, 3/12
        // for the second.
        CallAfter(delay + secondsForEachDot / 2,
            [this] { audioSourceManager->soundEffect->PlayOnce(Sound("pop-1")); });
        // Only dots that grow add to the delay. Five new ones start at 0, 1/6, 2/6, 3/6 and 4/6
        // second, and the last is full after 5/6.
        delay += secondsForEachDot;
    }
}

void VidirIrorLifeManager::SetNumberOfLives(int numberOfLives) {
    // With 3 lives of 5, dots 0 to 2 are lit and 3 and 4 are dim. Zero or less dims the whole row,
    // and a number above its length lights it all.
    for (int index = 0; index < std::ssize(dots_); ++index)
        dots_[index]->SetDotIsActive(playerId_, index < numberOfLives);
}

} // namespace VidirIror
