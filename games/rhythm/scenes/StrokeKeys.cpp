/*
 * Moves the arms of the first virtual player by keys, next to the pointer that normally leads it.
 * Each frame checks that such a player is there, sets up the signs once, notes whether the pointer
 * is in use and then moves both arms. The two inputs share pointerLeadsUntil_: as long as it lies
 * ahead, the keys send no arm positions, and a held stroke key sets it to 0 and takes over at
 * once.
 */
#include "games/rhythm/scenes/StrokeKeys.h"

#include "engine/camera/VirtualCamera.h"
#include "engine/camera/VirtualPlayers.h"
#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Look.h"
#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/demo/SlashDemoPlayer.h"
#include "pose/frames/CameraFrameProvider.h"

#include <array>
#include <memory>

namespace Rhythm {

using virtualplayer::Side;

// Up, left, down, right
static constexpr std::array<std::array<Key, 4>, 2> strokeKeys {
    {{Key::W, Key::A, Key::S, Key::D}, {Key::U, Key::H, Key::J, Key::K}}};
static constexpr std::array<glm::vec2, 4> keyDirections {{{0, 1}, {-1, 0}, {0, -1}, {1, 0}}};
static constexpr std::array stationTexts {"W\nA S D", "C", "U\nH J K"};
static constexpr std::array practiceTexts {"S", "J"};

static constexpr double shortestStroke = 0.3; // seconds, however short the key was pressed
static constexpr float returnRate = 1.2f;     // a second; so slow that it is no stroke itself
static constexpr float strokeSize = 1.3f;     // of a demo player's swing, who winds up for it
static constexpr double pointerRest = 1.6;    // a little longer than the hand follows it

void StrokeKeys::OnFrame() {
    if (!IsStandInLed())
        return;
    if (!isReady_) {
        VirtualPlayers::Current()[0].ComeNearer(SlashDemoPlayer::stepsNearer);
        NameKeys();
        isReady_ = true;
    }

    if (PointerPosition() != pointer_ || IsHeld(PointerButton::Left))
        pointerLeadsUntil_ = Now().realSeconds() + pointerRest;
    pointer_ = PointerPosition();
    for (const int side : {0, 1})
        MoveArm(side);
}

bool StrokeKeys::IsStandInLed() {
    // A missing camera or one of another kind gives null and so false. The count is checked
    // because the callers use player 0.
    const auto* camera = dynamic_cast<const VirtualCamera*>(detection->cameraFrameProvider->camera().get());
    return camera && camera->guide() == PlayerGuide::Pointer && VirtualPlayers::Current().count() > 0;
}

void StrokeKeys::NameKeys() const {
    for (std::size_t i = 0; i < stations.size(); ++i) {
        // Hides the old signs before the label is added, or the label would be hidden with them.
        for (const std::unique_ptr<SceneObject>& sign : stations[i]->object().children())
            sign->SetActive(false);
        AddLabel(*stations[i], {.text = stationTexts[i], .size = 42});
    }
    for (std::size_t i = 0; i < practiceNotes.size(); ++i) {
        auto& name = practiceNotes[i]->Add("Key").Add<TextRenderer>();
        name.transform().SetLocalPosition({0, -1.5f, 0});
        name.text = practiceTexts[i];
        name.style.size = 1;
        name.paint = {.outline = 0.14f, .outlineColor = Look::ink};
        name.order = MelodrixLook::effectOrder;
    }
}

void StrokeKeys::MoveArm(int side) {
    Arm& arm = arms_[side];
    const double now = Now().realSeconds();
    for (std::size_t i = 0; i < keyDirections.size(); ++i) {
        if (!IsHeld(strokeKeys[side][i]))
            continue;
        // Matters for short taps: a key pressed at 10.0 and released at 10.1 keeps its swing until
        // 10.3.
        if (WentDown(strokeKeys[side][i]))
            arm.strokeUntil = now + shortestStroke;
        // With several keys held, the last in the list wins, so up and right together strike to
        // the right.
        arm.swing = keyDirections[i];
        pointerLeadsUntil_ = 0;
    }
    // At 60 frames a second this takes away 2% per frame. The limit of 1 keeps a very long frame
    // from swinging past the middle.
    if (now > arm.strokeUntil)
        arm.swing -= arm.swing * std::min(returnRate * Now().frameSeconds(), 1.0f);
    if (now > pointerLeadsUntil_)
        VirtualPlayers::Current()[0].Reach(
            Side(side), SlashDemoPlayer::SwingPoint(Side(side), strokeSize * arm.swing));
}

} // namespace Rhythm
