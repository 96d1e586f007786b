/*
 * Makes the look of the match from shapes, sprites and particles. AddGameAssets fills the
 * GameAssets component with templates and sounds, from which the scenery and the sound manager
 * draw later; BirdTemplate supplies the flyer with its body, trigger and effects. AddNight paints
 * the sky and frames the picture. Nearly everything goes through the small Add helpers, and
 * DrawOrder decides what covers what.
 */
#include "games/jump/starbloop/art/StarbloopArt.h"

#include "engine/core/Random.h"
#include "engine/core/Rect.h"
#include "engine/core/Time.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Color.h"
#include "engine/render/Drawing.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIImage.h"
#include "games/jump/starbloop/Bird.h"
#include "games/jump/starbloop/LevelState.h"
#include "games/jump/starbloop/Pipe.h"
#include "games/jump/starbloop/art/GameAssets.h"
#include "games/jump/starbloop/art/SoundManager.h"
#include "games/jump/starbloop/art/SpriteAnimator.h"
#include "games/jump/starbloop/setup/SetupHints.h"

#include <glm/gtc/matrix_transform.hpp>

#include <array>
#include <functional>
#include <string>

namespace FlappyJump {

namespace {

// From back to front, counting up from -8 to -1 for the flyer. The ground comes after the pylons
// and so covers their feet, and the frame stands above the rest to hide what lies outside the
// picture.
enum DrawOrder {
    skyOrder = -8,
    glowOrder,
    pylonOrder,
    headOrder,
    groundOrder,
    hintOrder,
    trailOrder,
    flyerOrder,
    frameOrder = 5
};

constexpr float edge = 0.01f;
// The width reaches 16/9 to each side of the middle, the same left edge from which Scenery lays
// the ground.
constexpr glm::vec2 pictureSize(32.0f / 9, viewHeight);
constexpr Color flameColor = Color::Hex(0xFF9F1A);

// Each shape gets a child object of its own, so it can be placed or animated without moving its
// parent.
ShapeRenderer& AddShape(
    SceneObject& parent, glm::vec2 position, glm::vec2 size, int order, const ShapeLook& look) {
    return parent.Add("Shape").Add<ShapeRenderer>([&](ShapeRenderer& shape) {
        shape.transform().SetLocalPosition({position, 0});
        shape.size = size;
        shape.order = order;
        shape.look = look;
    });
}

SpriteRenderer& AddSprite(SceneObject& parent, const std::string& figure, float size, int order) {
    return parent.Add("Sprite").Add<SpriteRenderer>([&](SpriteRenderer& sprite) {
        sprite.picture = Picture("icons/" + figure);
        sprite.size = glm::vec2(size);
        sprite.order = order;
    });
}

// Leaves the size to the caller: pieces get theirs from Piece::SetSize, the flyer sets its own.
BoxCollider& AddTrigger(SceneObject& object) {
    return object.Add<BoxCollider>([](BoxCollider& collider) { collider.isTrigger = true; });
}

// ---- Pieces ------------------------------------------------------------------------------------------

// Ink with slanting bands and a white edge, as large as the piece on its object.
class PylonBody : public Renderer {
public:
    PylonBody() { order = pylonOrder; }

    void Draw(Drawing& drawing) override {
        constexpr float bandSpacing = 0.2f, bandWidth = 0.075f, bandDegrees = 21;
        const glm::mat4& toWorld = transform().worldMatrix();
        // Read at every draw, so a body that is resized later gets more or fewer bands instead of
        // stretched ones.
        const glm::vec2 size = object().Find<Piece>()->size();
        const Rect seen {{-size.x / 2, 0}, size / 2.0f}; // the other half is beyond the picture
        drawing.DrawShape(toWorld, seen, {.color = Look::ink, .outline = edge, .outlineColor = white});

        // Cuts the bands at the sides until the end of Draw; they are 1.3 times as wide as the
        // piece so that they still span it when slanted.
        const Drawing::Clip clip(drawing, toWorld, seen);
        // Counting down from the top keeps the pattern fixed to that end whatever the length. A
        // body of length 1 has its top at 0.5 and gets bands at 0.3 and 0.1. The limit lies below
        // 0 because a slanting band can still reach into view from there.
        for (float height = seen.max.y - bandSpacing; height > -bandWidth; height -= bandSpacing) {
            const glm::mat4 band =
                glm::rotate(glm::translate(toWorld, {0, height, 0}), glm::radians(bandDegrees), {0, 0, 1});
            drawing.DrawShape(
                band, Rect::FromCenter({0, 0}, {1.3f * size.x, bandWidth}), {.color = Look::line});
        }
    }
};

// The fill runs before SetSize, which passes the size on to a collider only if there is one by
// then. The size and the fill are captured by value, since the template is used long after this
// call.
Template<Piece> PieceTemplate(
    const char* name, glm::vec2 size, std::function<void(SceneObject&, glm::vec2 size)> fill) {
    return {name, [size, fill](SceneObject& object) -> Piece& {
                fill(object, size);
                Piece& piece = object.Add<Piece>();
                piece.SetSize(size);
                return piece;
            }};
}

// Only the head and the body get triggers; the glow and the base are decoration and can't be hit.
void AddPylonPieces(GameAssets& assets) {
    assets.pfPipeHead = PieceTemplate("Head", {0.37f, 0.155f}, [](SceneObject& object, glm::vec2) {
        AddSprite(object, "starbloop-pylon-head", 0.4f, headOrder);
        AddTrigger(object);
    });
    assets.pfPipeBody = PieceTemplate("Body", {0.245f, 1}, [](SceneObject& object, glm::vec2) {
        object.Add<PylonBody>();
        AddTrigger(object);
    });
    assets.pfPipeHeadLight = PieceTemplate("Glow", {0.356f, 0.085f}, [](SceneObject& object, glm::vec2 size) {
        // Twice as high as the piece and centred on its lower edge, so the ellipse starts at the
        // piece's top and spills out below.
        AddShape(object, {0, -size.y / 2}, {size.x, 2 * size.y}, glowOrder,
            {.kind = ShapeKind::Ellipse, .color = Look::red.WithAlpha(0.35f)});
    });
    assets.pfPipeBase = PieceTemplate("Base", {0.37f, 0.06f}, [](SceneObject& object, glm::vec2 size) {
        // Keeps the piece's top edge but reaches half its height further down: from 0.03 to -0.06
        // for a height of 0.06.
        AddShape(object, {0, -size.y / 4}, {size.x, 1.5f * size.y}, headOrder,
            {.color = Look::line, .cornerRadius = 0.026f, .outline = edge, .outlineColor = white});
    });
}

void FillGround(SceneObject& object, glm::vec2 size) {
    constexpr int cratersInARow = 6;
    const float overlapped = size.x + edge; // leaves no seam to the next piece
    AddShape(object, {0, 0}, {overlapped, size.y}, groundOrder, {.color = Color::Hex(0xB9A6F5)});
    AddShape(object, {0, size.y / 2}, {overlapped, edge}, groundOrder, {.color = Look::ink});
    // Twelve craters alternate between a row near the surface and a lower one. On a width of 2.4
    // they run from -1.1 to 1.1 in steps of 0.2, with half a step left at each end, so the spacing
    // carries on across the seam.
    for (int i = 0; i < 2 * cratersInARow; ++i) {
        const glm::vec2 position(
            size.x * ((float(i) + 0.5f) / (2 * cratersInARow) - 0.5f), i % 2 ? -0.03f : size.y / 2 - 0.04f);
        AddShape(object, position, {0.16f, 0.034f}, groundOrder,
            {.kind = ShapeKind::Ellipse, .color = Color::Hex(0x8E78DE)});
    }
}

// Only the pointer to the figure is kept, so it must be a string literal or live as long as the
// template.
Template<Piece> CloudTemplate(const char* figure, float width) {
    return PieceTemplate(figure, glm::vec2(width), [figure](SceneObject& object, glm::vec2 size) {
        AddSprite(object, figure, size.x, skyOrder).color.alpha = 0.55f;
    });
}

// ---- Effects and hints -------------------------------------------------------------------------------

SceneObject& BuildExplosion(SceneObject& object) {
    constexpr float seconds = 0.45f;
    ShapeRenderer& burst = AddShape(object, {0, 0}, glm::vec2(0.6f), flyerOrder,
        {.kind = ShapeKind::Star,
            .color = Look::sun,
            .points = 10,
            .outline = edge,
            .outlineColor = Look::ink});
    // InBack first overshoots backwards, so the star swells a little before it shrinks to nothing.
    Animate(LocalScaleOf(burst.object()), glm::vec3(0), {.seconds = seconds, .easing = Easing::InBack});
    object.Add<ParticleSystem>([](ParticleSystem& sparks) {
        sparks.order = flyerOrder;
        sparks.burst = 24;
        sparks.colors = {white, Look::sun, flameColor};
        sparks.speed = {0.6f, 1.6f};
        sparks.drag = 2;
        sparks.size = {0.04f, 0.08f};
        sparks.lifetime = {seconds, 2 * seconds};
    });
    // Matches the longest spark lifetime, 0.9 s, so the object goes when the last spark is out.
    object.DestroyAfter(2 * seconds);
    return object;
}

GroundSetupHint& BuildGroundHint(SceneObject& object) {
    AddShape(object, {0, 0}, {0.8f, 0.8f}, hintOrder, {.kind = ShapeKind::Ellipse, .color = Look::sun});
    return object.Add<GroundSetupHint>();
}

SetupArrow& BuildArrow(SceneObject& object) {
    SetupArrow& arrow = object.Add<SetupArrow>();
    for (const float height : {-0.36f, -0.22f}) {
        SpriteRenderer& chevron = AddSprite(object, "starbloop-chevron", 0.3f, hintOrder);
        chevron.transform().SetLocalPosition({0, height, 0});
        // Only the height moves, 0.08 up and back. Both chevrons run in step, so they stay 0.14
        // apart.
        Animate(PartOf(LocalPositionOf(chevron.object()), 1), height + 0.08f,
            {.easing = Easing::InOutSine, .loops = TweenOptions::endless, .loop = Loop::BackAndForth});
        arrow.children.push_back(chevron);
    }
    return arrow;
}

// A flap is a long flame and a tilt; in flight, dots trail behind.
class FlightEffects : public Component {
public:
    Ref<Bird> bird;
    Ref<ParticleSystem> trail;
    std::array<Ref<LineRenderer>, 2> flames; // the outer one and its core

protected:
    // BuildBird sets the references after adding this component, so they are first used here and
    // not on creation.
    void OnStart() override {
        trail->colors = {CharacterExtension::GetTrailColor(bird->character())};
        bird->flapped.Subscribe(*this, [this] { thrust_ = 1; });
        WhenFirst(bird->state, Bird::State::Playing, *this, [this] { trail->Play(); });
    }

    void OnFrame() override {
        constexpr float flameSeconds = 0.25f, flapDegrees = 10, nozzle = -0.13f;
        // Thrust falls from 1 to 0 in 0.5 s, and doubling it with a cap at 1 holds full power for
        // the first 0.25 s before it fades. After 0.375 s thrust is 0.25, power 0.5 and the flame
        // 0.12 long.
        thrust_ = std::max(0.0f, thrust_ - Now().frameSeconds() / (2 * flameSeconds));
        const float power = std::min(1.0f, 2 * thrust_);
        // Relies on the order of Bird::State: states from StartReadyAnimation on count as aloft,
        // so a new enumerator must go on the proper side of it.
        const bool isAloft = bird->state.value() >= Bird::State::StartReadyAnimation;
        const float length = isAloft ? 0.05f + 0.14f * power : 0;
        flames[0]->points = {{0, nozzle, 0}, {0, nozzle - length, 0}};
        flames[1]->points = {{0, nozzle, 0}, {0, nozzle - 0.6f * length, 0}};
        for (const Ref<LineRenderer>& flame : flames)
            flame->SetEnabled(isAloft);
        // A flap tilts the nose up by as much as 10 degrees, and falling tilts it down: without
        // power, a speed of -0.5 gives -5 degrees. Rising adds nothing.
        transform().SetLocalAngle(flapDegrees * (power + std::min(0.0f, bird->body->velocity().y)));
    }

private:
    float thrust_ = 0;
};

LineRenderer& AddFlame(SceneObject& parent, const Color& color, float width) {
    return parent.Add<LineRenderer>([&](LineRenderer& flame) {
        flame.order = trailOrder;
        flame.SetColor(color);
        flame.startWidth = width;
        flame.endWidth = width / 3;
    });
}

ParticleSystem& AddTrail(SceneObject& parent) {
    return parent.Add<ParticleSystem>([](ParticleSystem& dots) {
        dots.order = trailOrder;
        dots.playsAtStart = false;
        dots.rate = 7;
        // Equal limits leave no randomness, so the dots form an even line: 7 a second at speed 0.6
        // are about 0.09 apart, and 1.1 s of life makes the trail about 0.66 long.
        dots.direction = {180, 180};
        dots.speed = {0.6f, 0.6f};
        dots.size = {0.07f, 0.07f};
        dots.lifetime = {1.1f, 1.1f};
        dots.endSize = 0.2f;
        dots.endOpacity = 1;
    });
}

Bird& BuildBird(SceneObject& object) {
    constexpr float gravity = 0.6f; // a jump in 1.3 s holds the height
    Bird& bird = object.Add<Bird>();
    bird.size = glm::vec2(0.38f);
    bird.gentleGravityShare = 1 / 3.0f; // beginners have time to find the rhythm
    bird.gentleSeconds = 20;
    bird.body = object.Add<RigidBody>([](RigidBody& body) {
        body.canTurn = false;
        // Dividing by the world's gravity makes the flyer fall at 0.6 whatever that is set to; the
        // demo player multiplies the two again for its forecast.
        body.gravityScale = gravity / -Physics::Current().gravity().y;
    });
    // Smaller than the 0.38 picture, so brushing past with its rim is no crash.
    AddTrigger(object).SetSize({0.26f, 0.2f});

    // The tilt of the effects turns this child alone; the trigger and the trail sit on the outer
    // object and stay level.
    SceneObject& model = object.Add("Model");
    bird.spriteRenderer = AddSprite(model, "flyer-ufo", bird.size.x, flyerOrder);
    bird.spriteAnimator = model.Add<SpriteAnimator>();
    // Set by hand because the sprite is on a child of the model, not on the animator's own object.
    bird.spriteAnimator->spriteRenderer = bird.spriteRenderer;
    FlightEffects& effects = model.Add<FlightEffects>();
    effects.bird = bird;
    effects.trail = AddTrail(object);
    effects.flames = {AddFlame(model, flameColor, 0.09f), AddFlame(model, white, 0.05f)};
    return bird;
}

} // namespace

Template<Bird> BirdTemplate() { return {"Bird", BuildBird}; }

void AddGameAssets(SceneObject& parent) {
    using enum SoundManager::Sound;
    // Creating the component also registers it as the instance that GetInstance returns.
    GameAssets& assets = parent.Add("GameAssets").Add<GameAssets>();
    AddPylonPieces(assets);
    // Scenery makes one piece per entry. Three are needed: when the first is about to leave at -3,
    // the others end at 3.0, well beyond the right edge, whereas two would end at 0.6.
    assets.pfGrounds.assign(3, PieceTemplate("Ground", {2.4f, 0.3f}, FillGround));
    assets.pfClouds = {CloudTemplate("ringed-planet", 0.41f), CloudTemplate("full-moon", 0.26f),
        CloudTemplate("comet", 0.3f)};
    assets.pfBirdExplosion = {"Explosion", BuildExplosion};
    assets.pfGroundSetupHint = {"GroundHint", BuildGroundHint};
    assets.pfSetupArrow = {"Arrow", BuildArrow};
    // Needs an entry for every enumerator of Sound; one left out would only log an error and stay
    // silent.
    assets.soundAudioClipArray = {{BirdJump, Sound("jump-1")}, {Score, Sound("coin")},
        {Lose, Sound("hit-avoid")}, {Go, Sound("countdown-go")}, {FlyTogether, Sound("whoosh-long")}};
}

void AddNight(SceneObject& parent, ARGameCore& core) {
    constexpr int starCount = 34;
    SceneObject& night = parent.Add("Night");
    // A fade of no length sets the colour at once. It needs the stage's video background, so the
    // stage must be there already.
    core.videoBackground->CrossFadeColor(Color::Hex(0x8C82EE), 0);

    Random stars(7); // the same sky every night
    for (int i = 0; i < starCount; ++i) {
        const glm::vec2 position(
            stars.Between(-0.5f, 0.5f) * pictureSize.x, stars.Between(0.35f, viewHeight));
        AddShape(night, position, glm::vec2(stars.Between(0.025f, 0.07f)), skyOrder,
            {.kind = ShapeKind::Star,
                .color = (i % 4 ? white : Look::sun).WithAlpha(0.85f),
                .points = 4,
                .inner = 0.36f});
    }

    const glm::vec2 middle(0, viewHeight / 2);
    const glm::vec2 coverSize(8);
    // Four covers surround the picture and hide clouds, ground and pylons that wait or leave
    // outside it. The left one is centred at -5.78 and ends half an edge width beyond the
    // picture's side.
    for (const glm::vec2 side : {glm::vec2(-1, 0), {1, 0}, {0, -1}, {0, 1}})
        AddShape(night, middle + side * (pictureSize + coverSize + edge) / 2.0f, coverSize, frameOrder,
            {.color = Look::ink});
}

} // namespace FlappyJump
