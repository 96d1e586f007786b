/*
 * Builds all that is seen and heard around the rule: camera, tunnel lines, laser, planes,
 * particles, panels and clock. AddTunnel is the way in; it hangs nearly everything below one
 * inactive object and hands the parts to the DodgeFlowTunnel on it, which moves and colours them
 * during play. The score and the clock reach their panels through subscriptions made here. World
 * space is laid out so that the picture is 2 units high with its lower edge at height 0.
 */
#include "games/drills/laserdodge/TunnelScenery.h"

#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/render/components/MeshRenderer.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/PictureEdge.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/HudCanvas.h"
#include "gameframework/kit/hud/PopText.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/drills/laserdodge/BeamTrack.h"
#include "games/drills/laserdodge/DodgeFlowTunnel.h"
#include "games/drills/laserdodge/LaserDodgeLabels.h"
#include "games/drills/laserdodge/LaserDodgeLevelProgressBar.h"

namespace LaserDodge {

namespace {

constexpr float pixel = 1 / Look::pixelsPerUnit;
constexpr float cameraDistance = 1.2f; // from the plane that has arrived
constexpr Rect rim = Rect::FromCenter({0, 1}, glm::vec2(1848, 1008) * pixel);
constexpr Color pictureTint = Color::Hex(0x9690F5);

// From behind to the front
enum Order { Particles = -6, Shim, Planes, Laser, Rim, Texts, Panels = 10 };

// The arriving plane covers the camera's picture exactly.
void LookIntoDepth(ARGameCore& core) {
    core.camera->projection = Projection::Perspective;
    // Half the picture's height is 1 at a distance of 1.2, so half the angle is atan(1 / 1.2),
    // about 39.8 degrees.
    core.camera->fieldOfView = 2 * glm::degrees(std::atan(1 / cameraDistance));
    // At half the picture's height, and on the negative side of z, so that greater z is deeper in
    // the tunnel.
    core.camera->transform().SetLocalPosition({0, 1, -cameraDistance});
}

// ---- Lines -----------------------------------------------------------------------------------------

LineRenderer& AddLine(
    SceneObject& parent, std::vector<glm::vec3> points, float pixels, const Color& color, Order order) {
    LineRenderer& line = parent.Add("Line").Add<LineRenderer>();
    line.order = order;
    line.points = std::move(points);
    line.SetWidth(pixels * pixel);
    line.SetColor(color);
    return line;
}

// Clockwise, as far away as makes them so large.
std::vector<glm::vec3> CornersOfRim(float scale) {
    // All corners lie at depth 0, and only their size suggests distance: at a scale of 0.33 they
    // look like the rim seen from 1.2 / 0.33, about 3.6 units.
    const Rect seen = Rect::FromCenter(rim.center(), rim.size() * scale);
    return {{seen.min.x, seen.max.y, 0}, {seen.max, 0}, {seen.max.x, seen.min.y, 0}, {seen.min, 0}};
}

void AddFrames(DodgeFlowTunnel& tunnel) {
    const std::vector<glm::vec3> near = CornersOfRim(1), far = CornersOfRim(0.33f);
    for (std::size_t i = 0; i < near.size(); ++i) {
        // Both lists start at the upper left corner, so equal indices give the edges that run into
        // the depth.
        tunnel.shim.push_back(AddLine(tunnel.object(), {near[i], far[i]}, 6, white, Shim));

        BeamTrack& side = tunnel.object().Add("Beam").Add<BeamTrack>();
        // The remainder leads from the last corner back to the first.
        const glm::vec3 along = near[(i + 1) % near.size()] - near[i];
        side.transform().SetLocalPosition(near[i]);
        // Turns the object's x axis along the side, so that track and beam can both run from 0 to
        // its length. The upper side gets 0 degrees, the right one -90.
        side.transform().SetLocalAngle(glm::degrees(std::atan2(along.y, along.x)));
        const std::vector<glm::vec3> way {glm::vec3(0), {glm::length(along), 0, 0}};
        side.track = AddLine(side.object(), way, 20, white, Rim);
        side.track->casing = Look::casing * pixel;
        side.track->casingColor = Look::ink;
        // The same way as the track, but of a higher order, so that it covers the track where it
        // is lit.
        side.beam = AddLine(side.object(), way, 20, white, Texts);
        tunnel.frameBeams.push_back(side);
    }
    for (const float scale : {0.7f, 0.48f, 0.33f}) {
        std::vector<glm::vec3> corners = CornersOfRim(scale);
        // Closes the outline, as a line ends at its last point.
        corners.push_back(corners.front());
        // Thinner with distance, too: 11.2 pixels at 0.7 and about 5.3 at 0.33.
        tunnel.shim.push_back(AddLine(tunnel.object(), corners, 16 * scale, white, Shim));
    }
}

SceneObject& AddLaser(SceneObject& parent) {
    // The demo player finds the laser by this name, and reads its y axis as the blocked side and
    // its first child as the thing to notice. Renaming it or leaving it without lines would break
    // that.
    SceneObject& laser = parent.Add("LaserBeam");
    // Centred on the object's origin, so that it turns about its own position. At 4.6 it is longer
    // than the diagonal of a 16:9 picture 2 units high, about 4.1.
    const std::vector<glm::vec3> across {{-2.3f, 0, 0}, {2.3f, 0, 0}};
    AddLine(laser, across, 70, Look::red.WithAlpha(0.4f), Laser);
    AddLine(laser, across, 34, Color::Hex(0xFF4D66), Laser);
    AddLine(laser, across, 14, white, Laser);
    return laser;
}

// ---- Planes and particles --------------------------------------------------------------------------

// One world unit of slanting stripes, which repeats.
PictureRef PaintStripes() {
    // The size must be a multiple of the period, here five times, or the stripes would not meet
    // where the picture repeats.
    constexpr int size = 160, period = 32;
    const Color dark = Mix(Look::red, Look::ink, 0.45f);
    Image stripes(glm::ivec2 {size});
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // Adding the size keeps the sum above 0 for the remainder, even at x = 0 and y = 159.
            // The distance runs from 0 to 16: up to 5 is dark, from 7 on is red, and 6 is half of
            // each, which smooths the edge.
            const float fromMiddle = std::abs(float((x + size - y) % period) - period / 2.0f);
            const Color color = Mix(dark, Look::red, glm::smoothstep(5.f, 7.f, fromMiddle));
            stripes.SetPixel(x, y, glm::vec4(color.red, color.green, color.blue, 1) * 255.0f);
        }
    const auto texture = std::make_shared<Texture>(stripes);
    texture->SetWrap(Wrap::Repeat);
    return texture;
}

MeshRenderer& BuildPlane(SceneObject& object, const PictureRef& stripes) {
    // On a child of its own, since the rule's template asks for a particle system below the mesh.
    ParticleSystem& sparks = object.Add("Sparks").Add<ParticleSystem>();
    sparks.order = Laser;
    // The burst waits until it is played, and does not go off when the plane is made.
    sparks.playsAtStart = false;
    sparks.burst = 40;
    sparks.area = {1, 1.4f};
    sparks.speed = {0.5f, 2.2f};
    sparks.lifetime = {0.35f, 0.7f};
    sparks.size = {0.03f, 0.07f};
    sparks.colors = {Look::red, Color::Hex(0xFF4D66), white};

    MeshRenderer& mesh = object.Add<MeshRenderer>();
    mesh.order = Planes;
    mesh.picture = stripes;
    return mesh;
}

// They come from the depth, and flee outwards; the middle, where the player stands, stays clear.
ParticleSystem& AddFlight(SceneObject& parent, float rate, FloatRange size) {
    ParticleSystem& particles = parent.Add("Flight").Add<ParticleSystem>();
    particles.transform().SetLocalPosition({0, 1, 2});
    particles.order = Particles;
    particles.rate = rate;
    particles.size = size;
    particles.area = {2, 1.2f};
    particles.speed = {0.7f, 1.1f};
    // Towards the camera. In their 1.6 to 1.8 seconds they cover between 1.9 and 2.7 units, and
    // so, when nothing speeds them up, end before they reach it at z = -1.2.
    particles.forwardSpeed = {-1.5f, -1.2f};
    particles.lifetime = {1.6f, 1.8f};
    particles.endOpacity = 1;
    // Transparent at first, so that none pops up in the distance.
    particles.colorOverLife = {white.WithAlpha(0), white.WithAlpha(0), white, white};
    return particles;
}

std::vector<LaserDodgeLevelStyle> MakeStyles() {
    std::vector<LaserDodgeLevelStyle> styles;
    // One colour makes a whole style, with its opacity lowered for the shim and most of all for
    // the clouds. Two of the three star colours are white, so the level's own colour stays an
    // accent among them.
    for (const Color& color : {Color::Hex(0x29E0FF), Look::lime, Look::sun, Color::Hex(0xFF5CD3), white})
        styles.push_back({.levelBarColor = color,
            .frameTrackColor = Look::line,
            .frameBeamColor = color,
            .shimColor = color.WithAlpha(0.45f),
            .cloudColor = {color.WithAlpha(0.08f)},
            .starTrackColor = {color.WithAlpha(0.75f), white.WithAlpha(0.75f), white.WithAlpha(0.75f)}});
    return styles;
}

// ---- Panels and words ------------------------------------------------------------------------------

PopText& BuildPopText(SceneObject& object) {
    TextRenderer& text = object.Add<TextRenderer>();
    text.order = Texts;
    // The look's sizes are in pixels, while this text stands in the world and needs units.
    text.style.size = Look::popScoreText * pixel;
    text.paint = {.color = white, .outline = Look::textOutline * pixel, .outlineColor = Look::ink};
    return object.Add<PopText>([](PopText& pop) { pop.fades = true; });
}

template <class Display>
Display& AddPanelWith(Canvas& canvas, float size, const Color& color, const Place& place) {
    const Pill pill = AddPill(canvas,
        {.text = "0",
            .size = size,
            .color = color,
            .height = Hud::height,
            .inside = Hud::inside,
            .place = place});
    // Must be on the label's own object, because the displays look for their label there.
    return pill.label->object().Add<Display>();
}

// They stand a little lower than in other games, within the frame.
void AddPanels(SceneObject& game, DodgeFlowTunnel& tunnel) {
    constexpr glm::vec2 edge(Look::safeX, 76);
    Canvas& canvas = AddHudCanvas(tunnel.object(), Panels);
    tunnel.levelProgressBar = LaserDodgeLevelProgressBar::AddTo(canvas.object(), TopRight(edge, {1, 1}));
    tunnel.levelProgressBar->unitEnableDelay = 0.07f;
    // Room for seven rings at full size; further ones move closer together and shrink.
    tunnel.levelProgressBar->widestRow = 490; // clear of the clock
    // The panel keeps its own colour, and only the rings change with the level.
    tunnel.levelProgressBar->colorsBackground = false;

    // Outside the tunnel, which is gone by the time the score is saved.
    ScoreController& score = game.Add("ScoreController").Add<ScoreController>();
    score.object().tag = "ScoreController";
    auto& scoreboard = AddPanelWith<LaserDodgeScoreboard>(canvas, Look::scoreText, Look::sun, TopLeft(edge));
    // The scoreboard is below the tunnel and goes with it, while the score controller stays. It is
    // named as the listener because the function holds it by reference and must not be called
    // after it is gone.
    score.scoreUpdated.Subscribe(
        scoreboard, [&scoreboard](int total, int) { scoreboard.ScoreUpdated(total); });
    tunnel.scoreController = score;

    TimeController& clock = tunnel.object().Add("TimeController").Add<TimeController>();
    clock.object().tag = "Timer";
    clock.audioSource = clock.object().Add<AudioSource>();
    clock.fastTickEffect = Sound("last-seconds-tick");
    auto& timer = AddPanelWith<LaserDodgeTimer>(canvas, Look::clockText, white, TopCenter({0, edge.y}));
    // The panel around the label, which has to be there, as the result is used without a check.
    ShapeImage& panel = *timer.object().FindInParents<ShapeImage>();
    clock.timeUpdated.Subscribe(timer, [&timer, &panel, &clock](int seconds) {
        timer.TimeChanged(seconds);
        // From hurryPeriod downwards every update sets the hurry colours again. Nothing here sets
        // them back.
        if (seconds > clock.hurryPeriod)
            return;
        panel.color = clock.colorWhenHurry;
        timer.object().Find<Label>()->color = clock.textColorWhenHurry;
    });
    tunnel.timeController = clock;
}

} // namespace

DodgeFlowTunnel& AddTunnel(SceneObject& game, ARGameCore& core) {
    LookIntoDepth(core);
    SceneObject& object = game.Add("Tunnel");
    // Before the rule is added: it starts its first level when it is enabled, which must wait
    // until the core activates the object for play.
    object.SetActive(false);
    core.enableDuringPlay.push_back(object);
    core.videoBackground->CrossFadeColor(pictureTint, 0);

    DodgeFlowTunnel& tunnel = object.Add<DodgeFlowTunnel>();
    tunnel.gameCore = core;
    // The stripes are painted once, while binding, and every plane shares that texture.
    tunnel.planeTemplate = {"Plane", std::bind(BuildPlane, std::placeholders::_1, PaintStripes())};
    tunnel.popText = {"PopText", BuildPopText};
    tunnel.laserBeam = AddLaser(object);
    tunnel.levelStyles = MakeStyles();
    // With lives of about 1.7 seconds, a rate of 40 keeps some 68 stars in flight, and the 3.5 of
    // the clouds about six.
    tunnel.stars = AddFlight(object, 40, {0.012f, 0.018f});
    tunnel.stars->streakSeconds = 0.09f;
    tunnel.cloud = AddFlight(object, 3.5f, {0.5f, 0.8f});
    AddFrames(tunnel);
    // Lines and planes may reach past the picture's edge, and would show outside it.
    HideBeyondPicture(object);
    AddPanels(game, tunnel);
    return tunnel;
}

} // namespace LaserDodge
