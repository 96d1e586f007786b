/*
 * Draws white clouds over a canvas of their own and moves them between closed and open. A
 * transition animates two numbers, how far the banks cover the screen and how strong the thin
 * drifting wisps are, and Draw turns both into shapes on every call. OnFrame reads the same cover
 * to decide whether the clouds take input and whether their canvas lies above or behind the
 * others.
 */
#include "games/jump/skipnik/art/CloudScreen.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Rect.h"
#include "engine/core/Time.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/render/ShapeLook.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/UIRectangle.h"

#include <cmath>

namespace JumpRope {

constexpr float transitionSeconds = 1.5f;
constexpr float motionSeconds = 0.9f;
constexpr float discSize = 500;
constexpr int aboveAllScreens = 100;
constexpr int behindAllScreens = -1;

CloudScreen& CloudScreen::AddTo(SceneObject& parent) {
    return AddGroup(AddScreen(parent, {.name = "Clouds", .order = aboveAllScreens}))
        .object()
        .Add<CloudScreen>();
}

// The wait outlasts the motion by 0.6 s, so a caller that awaits a closing goes on behind clouds
// that already rest.
Task<void> CloudScreen::MoveTo(float cover, float wisps) {
    // An older tween that still ran would write cover_ as well and pull against the new one.
    if (coverTween_)
        coverTween_->Kill();
    coverTween_ = Animate(PropertyOf(*this, &CloudScreen::cover_), cover,
        {.seconds = motionSeconds, .easing = Easing::InOutSine});
    Animate(PropertyOf(*this, &CloudScreen::wisps_), wisps, {.seconds = motionSeconds});
    PlaySound(Sound("whoosh-long"), 0.6f);
    co_await Delay(transitionSeconds);
}

// What keeps drifting veils no text.
void CloudScreen::OnFrame() {
    takesInput = !IsOpen();
    if (const Ref<Canvas> canvas = object().FindInParents<Canvas>())
        canvas->order = IsOpen() ? behindAllScreens : aboveAllScreens;
}

// Two banks come from the sides: each is a sheet with a row of discs along its edge.
void CloudScreen::Draw(Drawing& drawing, const glm::mat4& toWorld) {
    const Rect area = rectangle().localArea();
    const double time = Now().gameSeconds();
    for (const double lane : {0.0, 0.45}) {
        // One crossing takes 40 s, and the second lane runs 18 s ahead. The path begins and ends a
        // disc's width outside the area, so the jump back from 1 to 0 is not seen.
        const float way = float(std::fmod(time / 40 + lane, 1));
        const glm::vec2 middle(std::lerp(area.min.x - discSize, area.max.x + discSize, way),
            area.max.y - float(lane) * discSize / 2);
        drawing.DrawShape(toWorld, Rect::FromCenter(middle, {discSize, discSize / 3}),
            {.color = white.WithAlpha(0.1f * wisps_), .cornerRadius = discSize});
    }
    if (IsOpen())
        return;

    // Covered, this is 0 and the banks meet in the middle. Open, they stand 350 beyond the border,
    // more than the 325 that a disc's radius and sway reach.
    const float edge = (1 - cover_) * (area.width() / 2 + 0.7f * discSize); // from the middle
    for (const float side : {-1.0f, 1.0f}) {
        const float bank = area.center().x + side * edge;
        // The two rows begin 167 apart in height, so that their discs interlock where the banks
        // meet.
        for (float y = area.min.y + side * discSize / 6; y < area.max.y + discSize / 2;
             y += 0.6f * discSize) {
            const glm::vec2 middle(bank + 0.15f * discSize * float(std::sin(time + y)), y);
            drawing.DrawShape(toWorld, Rect::FromCenter(middle, glm::vec2(discSize)),
                {.kind = ShapeKind::Ellipse, .color = white});
        }
        drawing.DrawShape(toWorld,
            Rect::FromCenter({bank + side * area.width() / 2, area.center().y}, area.size() + 4.0f),
            {.color = white});
    }
}

} // namespace JumpRope
