/*
 * Builds the moles and their holes from code, as templates that can be instantiated again and
 * again. A MoleKind chooses the picture and the numbers of a MoleCharacter; a MoleFigure draws it,
 * and an Animator moves the figure through its height and squash. The conditions Hit, HitPoints
 * and Expire choose the state, and entering a state starts the sounds and stars. So the look of a
 * hit is decided in the animator's table, not where the hit is counted.
 */
#include "games/drills/whackamole/MoleTemplates.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Look.h"
#include "games/drills/whackamole/Garden.h"
#include "games/drills/whackamole/MoleCharacter.h"
#include "games/drills/whackamole/MoleFigure.h"
#include "games/drills/whackamole/Mole_Camera_Shake.h"

namespace WhackAMole {

namespace {

using Test = AnimatorCondition::Test;

// Measured from the foot of the mole. The collider and the impact both use it, so stars appear
// where the head can be hit.
constexpr glm::vec3 headPlace(0, 0.3f, 0);
constexpr float headRadius = 0.2f;

std::shared_ptr<AudioClip> AnyOfThree(const std::string& name) {
    // Below(3) gives 0, 1 or 2, so the sound files must end in -1, -2 and -3.
    return Sound(name + "-" + std::to_string(1 + Rng().Below(3)));
}

// ---- Effects ---------------------------------------------------------------------------------------

SceneObject& AddStar(SceneObject& parent, float size, const Color& color, int points) {
    ShapeRenderer& star = parent.Add("Star").Add<ShapeRenderer>();
    star.order = Order::effects;
    star.size = glm::vec2(size);
    star.look = {.kind = ShapeKind::Star,
        .color = color,
        .points = points,
        .inner = 0.56f,
        .outline = InWorld(Look::casing),
        .outlineColor = Look::ink};
    return star.object();
}

// A white star where the hand came down, and three small ones that fly off.
void ShowImpact(SceneObject& mole) {
    // The small stars fly for as long as the impact lives. A longer animation would be cut off, as
    // the stars are destroyed along with their parent.
    constexpr float seconds = 0.45f;
    SceneObject& impact = mole.Add("Impact");
    impact.transform().SetLocalPosition(headPlace + glm::vec3(0, 0.15f, 0));
    impact.Add<Mole_Camera_Shake>();
    impact.DestroyAfter(seconds);
    // InBack first goes a little the wrong way, so the star swells before it shrinks to nothing.
    Animate(LocalScaleOf(AddStar(impact, 0.44f, white, 9)), glm::vec3(0),
        {.seconds = 0.3f, .easing = Easing::InBack});
    for (const glm::vec3& way :
        {glm::vec3(-0.36f, 0.02f, 0), glm::vec3(0.33f, 0.16f, 0), glm::vec3(0.3f, -0.2f, 0)}) {
        SceneObject& star = AddStar(impact, 0.14f, Look::sun, 5);
        Animate(LocalPositionOf(star), way, {.seconds = seconds, .easing = Easing::OutCubic});
        Animate(LocalAngleOf(star), 200, {.seconds = seconds});
        // InQuartic keeps a star near its full size for most of the flight: after half the time
        // only a sixteenth of the shrinking is done.
        Animate(LocalScaleOf(star), glm::vec3(0), {.seconds = seconds, .easing = Easing::InQuartic});
    }
}

void ShowKnockout(SceneObject& mole) {
    mole.Find<MoleFigure>()->picture = Picture("icons/mole-dizzy");
    ShowImpact(mole);
    PlaySoundAt(mole.transform().position(), AnyOfThree("mole-hit"));
    // Comes on top of the usual hit sound. SetNature gives one to the gold mole only, so it may be
    // null.
    if (const auto& sound = mole.Find<MoleCharacter>()->killSound)
        PlaySound(sound);
}

// It was hit, and is still there: either it hurts, or it has lost its helmet.
void ShowSurvival(SceneObject& mole) {
    // An invincible mole keeps its picture and shows no stars; the red flash tells the player that
    // the touch was a mistake.
    if (mole.Find<MoleCharacter>()->invincible) {
        ScreenEffects::Current().Flash(Look::red.WithAlpha(0.5f), 0.3f);
        PlaySound(Sound("hit-avoid"));
        return;
    }
    // Any other survivor turns into a plain mole. That suits the helmet mole, the one kind that
    // SetNature gives a second hit point; another tough kind would need its own picture here.
    mole.Find<MoleFigure>()->picture = Picture("icons/mole-plain");
    ShowImpact(mole);
    PlaySoundAt(mole.transform().position(), AnyOfThree("nail-hit"));
}

// ---- Moves -----------------------------------------------------------------------------------------

AnimationTrack TrackOf(float MoleFigure::*field, std::vector<TrackKey<float>> keys) {
    // The figure is looked up from the mole that is passed in, so a track is not tied to one
    // object. The mole must have a MoleFigure, as the result of Find is used unchecked.
    return KeyTrack<float>(
        [field](SceneObject& mole) { return PropertyOf(*mole.Find<MoleFigure>(), field); }, std::move(keys));
}

void AddMoves(Animator& animator) {
    const AnimationClip rise {.name = "Rise",
        .seconds = 0.18f,
        .tracks = {TrackOf(&MoleFigure::height, {{0, 0}, {0.18f, 1, Easing::OutBack}})}};
    const AnimationClip flinch {.name = "Flinch",
        .seconds = 0.22f,
        .tracks = {TrackOf(&MoleFigure::squash, {{0, 0.8f}, {0.22f, 1, Easing::OutBack}})}};
    // The mole is squashed to 0.65, springs back to 0.75 by 0.15 seconds and stays so until 0.35.
    // Only then does it sink, so the dizzy face can be seen for a moment.
    const AnimationClip knockout {.name = "Knockout",
        .seconds = 0.55f,
        .tracks = {TrackOf(&MoleFigure::squash, {{0, 0.65f}, {0.15f, 0.75f, Easing::OutBack}}),
            TrackOf(&MoleFigure::height, {{0.35f, 1}, {0.55f, 0, Easing::InCubic}})}};
    const AnimationClip sink {.name = "Sink",
        .seconds = 0.2f,
        .tracks = {TrackOf(&MoleFigure::height, {{0, 1}, {0.2f, 0, Easing::InCubic}})}};

    // A state goes by the name of its clip, so renaming a clip means changing the transitions as
    // well. Wait has no tracks and leaves the figure as it is. Knockout and Sink lead nowhere by
    // themselves and end with height 0.
    animator.states = {
        {.clip = rise,
            .onEnter =
                [](SceneObject& mole) { PlaySoundAt(mole.transform().position(), AnyOfThree("mole-up")); }},
        {.clip = {.name = "Wait"}},
        {.clip = flinch, .transitions = {{.to = "Wait", .waitsForEnd = true}}, .onEnter = ShowSurvival},
        {.clip = knockout, .onEnter = ShowKnockout},
        {.clip = sink},
    };
    // The two tests on HitPoints exclude each other for whole numbers: a hit that leaves 1 point
    // makes the mole flinch, and one that leaves 0 knocks it out.
    animator.fromAnyState = {
        {"Knockout", {{"Hit"}, {"HitPoints", Test::IsBelow, 1}}},
        {"Flinch", {{"Hit"}, {"HitPoints", Test::IsAbove, 0}}},
        {"Sink", {{"Expire"}}},
    };
}

// ---- Moles -----------------------------------------------------------------------------------------

TextRenderer& AddScoreText(SceneObject& mole) {
    TextRenderer& text = mole.Add("Score").Add<TextRenderer>();
    text.transform().SetLocalPosition({0, 0.8f, 0});
    text.order = Order::effects;
    text.style.size = InWorld(Look::popScoreText);
    text.paint = {.color = white, .outline = InWorld(Look::textOutline), .outlineColor = Look::ink};
    return text;
}

void SetNature(MoleCharacter& mole, MoleKind kind) {
    // These three values hold for all kinds unless a case below replaces them. What is set neither
    // here nor there, such as the expiry of a thief, keeps the default of MoleCharacter.
    mole.hitDamage = 0;
    mole.hitDelay = 0.15f; // as soon as it is out
    mole.strokeLength = 0.12f;
    switch (kind) {
    case MoleKind::Plain:
        mole.expiry = 2.6f;
        break;
    case MoleKind::Gold:
        mole.expiry = 1.4f;
        mole.killScore = 5;
        mole.killSound = Sound("hit-bonus");
        break;
    case MoleKind::Spiky:
        mole.expiry = 2.4f;
        mole.invincible = true;
        mole.hitDamage = 1;
        mole.hitDebounce = 1;
        mole.hitDelay = 0.5f;  // a hand that was on its way can't stop at once,
        mole.strokeLength = 0; // and one that is there may leave
        break;
    case MoleKind::Thief:
        mole.killScore = 2;
        mole.expireDamage = 1;
        break;
    case MoleKind::Helmet:
        mole.expiry = 3.6f;
        mole.killScore = 3;
        mole.hitPoints = 2;
        // Keeps one blow from counting twice and taking both hit points at once.
        mole.hitDebounce = 0.25f;
        break;
    }
}

MoleCharacter& BuildMole(SceneObject& object, MoleKind kind, float weight) {
    CircleCollider& head = object.Add<CircleCollider>();
    head.isTrigger = true;
    head.SetRadius(headRadius);
    head.SetOffset(headPlace);

    MoleCharacter& mole = object.Add<MoleCharacter>();
    mole.weight = weight;
    mole.scoreText = AddScoreText(object);
    mole.scoreTextDelay = 0;
    mole.scoreTextDuration = 0.8f;
    SetNature(mole, kind);

    MoleFigure& figure = object.Add<MoleFigure>();
    figure.order = Order::moles;
    figure.character = mole;
    // The name of the template is also the name of the icon, so "mole-gold" shows
    // "icons/mole-gold". Renaming one needs the other renamed too.
    figure.picture = Picture("icons/" + object.name);
    // Comes after the character and the figure, as the moves and effects look both up on this
    // object.
    AddMoves(object.Add<Animator>());
    return mole;
}

SceneObject& BuildHole(SceneObject& hole) {
    AddOval(hole, {0, 0}, holeRadii, earthColor, Order::holes);
    AddOval(hole, {0, 4}, {128, 32}, Look::ink, Order::holes);
    // The z of a clod is its size, not a depth: it scales the common shape, while x and y give the
    // place. Clods have the order of hills, apart from the hole itself.
    for (const glm::vec3& clod : clods)
        AddOval(hole, clod, clod.z * clodShape, clodColor, Order::hills);
    return hole;
}

} // namespace

Template<MoleCharacter> MoleTemplate(MoleKind kind, float weight) {
    // Indexed by MoleKind, so the names must stay in the order of that enum, and a new kind needs
    // a name here.
    static constexpr const char* figures[] = {
        "mole-plain", "mole-gold", "mole-spiky", "mole-thief", "mole-helmet"};
    // Kind and weight are captured by value because the template is used long after this call has
    // returned.
    return {figures[int(kind)],
        [=](SceneObject& object) -> MoleCharacter& { return BuildMole(object, kind, weight); }};
}

Template<SceneObject> HoleTemplate() { return {"Hole", BuildHole}; }

} // namespace WhackAMole
