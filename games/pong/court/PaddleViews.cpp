/*
 * Gives each paddle of the newest simulation state a scene object, and moves these objects
 * whenever the runner reports an updated view. The local player's paddles take their place from
 * freshly polled input where it has one, and the others take it from the state. What is visible
 * sits on a child object, so that smoothing and the pop of a hit can shift and scale it without
 * disturbing the parent that is being placed. A paddle's index in the state is also its index in
 * views_, and ties hit events to the right view.
 */
#include "games/pong/court/PaddleViews.h"

#include "engine/render/components/ShapeRenderer.h"
#include "engine/scene/SceneObject.h"
#include "games/pong/court/CourtLook.h"
#include "games/pong/court/VidirIrorPaddleHitAnimation.h"
#include "games/pong/court/VidirIrorPaddleSmoothPositionManager.h"
#include "games/pong/input/VidirIrorPaddleUtils.h"
#include "games/pong/run/QuantumRunnerManager.h"
#include "games/pong/simulation/systems/VidirIrorPaddleSystem.h"

namespace VidirIror {

// A rounded frame with an ink edge, through which the ball shows. The ring marks the sweet spot.
static void DrawPaddle(
    SceneObject& object, const VidirIrorGameSpec::PaddleSpec& tuning, const Color& color, int order) {
    constexpr float edge = 0.3f, casing = 0.06f, cornerRadius = 0.5f;
    const auto add = [&](glm::vec2 size, const ShapeLook& look) {
        ShapeRenderer& shape = object.Add<ShapeRenderer>();
        shape.order = order;
        shape.size = size;
        shape.look = look;
    };
    const glm::vec2 inside = ToVector(tuning.paddleSize) - edge;
    add(inside,
        {.color = color.WithAlpha(0.3f),
            .cornerRadius = cornerRadius,
            .outline = edge,
            .outlineColor = Look::ink});
    // This outline is narrower than the ink one, 0.18 against 0.3, and its shape is 0.06 larger to
    // each side, so ink is left uncovered beside the colour. The fill is transparent to let the
    // tint below show.
    add(inside + 2 * casing,
        {.color = transparent,
            .cornerRadius = cornerRadius + casing,
            .outline = edge - 2 * casing,
            .outlineColor = color});
    add(glm::vec2(2 * ToFloat(tuning.highAccuracyRadius)),
        {.kind = ShapeKind::Arc, .color = white, .thickness = 0.09f});
}

void PaddleViews::OnCreated() {
    quantumRunnerManager->viewUpdated.Subscribe(*this, [this] { Follow(); });
}

// The own paddle is where the hand is now, even while the picture waits for the server.
void PaddleViews::Follow() {
    const SimulationRun& run = *quantumRunnerManager->run();
    const Simulation& simulation = run.newest();
    // The input goes through its byte form and back, so the paddle follows what that form keeps
    // and not the raw poll.
    const InputBytes ownBytes =
        quantumRunnerManager->pollInput(run.localPlayer(), simulation.GetGameMode()).ToBytes();
    const VidirIrorInput ownInput = VidirIrorInput::FromBytes(ownBytes);

    const std::span<const VidirIrorPaddle> paddles = simulation.state().paddles();
    for (std::size_t entity = 0; entity < paddles.size(); ++entity) {
        const VidirIrorPaddle& paddle = paddles[entity];
        // Views are added in index order and never removed, so a paddle without one is always
        // exactly one past the end.
        if (entity == views_.size())
            views_.push_back(AddView(paddle));
        Fixed3 position = paddle.position;
        // Without a hand for this paddle, the simulated position stays in use, as it does for the
        // other player's paddles.
        if (const std::optional<Fixed2> hand = ownInput.Get(paddle.index);
            hand && paddle.player == run.localPlayer())
            position =
                VidirIrorPaddleSystem::ComputePaddlePosition(*hand, simulation.GetGameSpec(), paddle.player);
        views_[entity]->transform().SetLocalPosition(ToVector(position));
    }
}

SceneObject& PaddleViews::AddView(const VidirIrorPaddle& paddle) {
    const SimulationRun& run = *quantumRunnerManager->run();
    const bool isOwn = paddle.player == run.localPlayer();
    SceneObject& view = object().Add(isOwn ? "OwnPaddle" : "OtherPaddle");
    SceneObject& drawn = view.Add("Drawn");
    drawn.Add<VidirIrorPaddleSmoothPositionManager>();
    // The size is the index this view is about to get, since Follow appends it only after this
    // method returns. Appending earlier would make the paddle pop for another one's hits.
    drawn.Add<VidirIrorPaddleHitAnimation>().Initialize(*quantumRunnerManager, views_.size());
    DrawPaddle(drawn, run.newest().GetGameSpec().paddleSpec, CourtLook::OfPlayer(paddle.player),
        isOwn ? CourtLook::play : CourtLook::farPaddle);
    return view;
}

} // namespace VidirIror
