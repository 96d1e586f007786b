/*
 * Builds the wall, the words at the top and the coach, along with the animations that keep the
 * time of a round. The show's animator goes from Await to Approach by itself, then stays until a
 * trigger names a verdict, whose state leads back to Await. On the way, Await, BeginTurn and
 * EndTurn call the Stage::AnimationListener of the show, which tells the game when to go on.
 * AddWallShow does not add that listener, so its caller must. The coach has an animator of his
 * own, driven by poseIndex and two triggers.
 */
#include "games/drills/holeinawall/WallShow.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/render/ScreenEffects.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "gameframework/kit/PictureEdge.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/HudCanvas.h"
#include "gameframework/toys/Toy.h"
#include "games/drills/holeinawall/Stage.h"
#include "games/drills/holeinawall/Wall.h"
#include "games/drills/holeinawall/WallShapes.h"

namespace Tarn::HoleInAWall {

namespace {

using Verdict = Stage::PlayerVerdict;

// A round, in seconds at the first speed
constexpr float awaitSeconds = 0.6f; // the coach poses
// The turn thus begins at 2.4 s, and a whole round takes 0.6 + 4 + 1.4 = 6 s.
constexpr float approachSeconds = 4; // the last of which are
constexpr float turnSeconds = 1.6f;
constexpr float verdictSeconds = 1.4f;

constexpr float floorY = 0.11f;
constexpr glm::vec3 coachPlace(-1.4f, 0.17f, 0);

// ---- The words at the top --------------------------------------------------------------------------

struct Banner : Component {
    Ref<ShapeImage> timeBar;
};

// Banner and verdict share one place at the top, so they must not show together. Both start
// hidden: BeginTurn and EndTurn switch the banner, Announce shows the verdict and Await hides it.
void AddBanner(SceneObject& show) {
    Canvas& canvas = AddHudCanvas(show, 10);
    ShapeImage& panel =
        AddPanel(canvas, {.place = TopCenter({0, Look::safeY}, {600, Hud::height}), .name = "Banner"});
    AddLabel(panel,
        {.text = Localized("pose_your_turn"), .size = 60, .place = TopStrip(84, 10), .name = "YourTurn"});
    panel.object().Add<Banner>().timeBar =
        AddProgressBar(panel, {.color = Look::lime, .place = BottomCenter({0, 20}, {460, 22})});
    panel.object().SetActive(false);

    const Pill verdict = AddPill(canvas,
        {.text = Localized("pose_cool"),
            .size = Look::clockText,
            .height = Hud::height,
            .inside = Hud::inside,
            .place = TopCenter({0, Look::safeY}),
            .name = "Verdict"});
    verdict.surface->object().SetActive(false);
}

// Must look among inactive objects too, as the banner and the verdict are hidden most of the time.
// The name has to be one that AddBanner gives, since the result is used unchecked.
SceneObject& Named(SceneObject& show, const char* name) { return *show.FindNamed(name, Search::InactiveToo); }

Property<float> TimeBarOf(SceneObject& show) {
    return PropertyOf(*show.FindInChildren<Banner>(Search::InactiveToo)->timeBar, &ShapeImage::fillAmount);
}

// ---- The wall --------------------------------------------------------------------------------------

AnimationTrack WallTrack(float Wall::*field, std::vector<TrackKey<float>> keys) {
    // The track keeps only which field it moves, and finds the wall in the show that it is given.
    return KeyTrack<float>(
        [field](SceneObject& show) { return PropertyOf(*show.FindInChildren<Wall>(), field); },
        std::move(keys));
}

// The old verdict goes before nextRound is raised, so that nothing of the last round is left when
// the listeners run.
void Await(SceneObject& show) {
    Named(show, "Verdict").SetActive(false);
    show.Find<Stage::AnimationListener>()->HandleAwait();
}

void BeginTurn(SceneObject& show) {
    Named(show, "Banner").SetActive(true);
    show.Find<Stage::AnimationListener>()->HandleYourTurn("Begin");
}

void EndTurn(SceneObject& show) {
    Named(show, "Banner").SetActive(false);
    show.Find<Stage::AnimationListener>()->HandleYourTurn("End");
}

// Single keys undo what a verdict leaves behind: a nearness of 3.5 or a collapse of 1. Opacity
// needs no key here, because a wall with a nearness of 0 is not drawn and Approach fades it in
// from 0.
AnimatorState AwaitState() {
    return {.clip = {.name = "Await",
                .seconds = awaitSeconds,
                .tracks = {WallTrack(&Wall::nearness, {{0, 0}}), WallTrack(&Wall::collapse, {{0, 0}})}},
        .transitions = {{.to = "Approach", .waitsForEnd = true}},
        .onEnter = Await};
}

// It is nearly there when the turn begins, so that the player can fit in.
AnimatorState ApproachState() {
    constexpr float turnStart = approachSeconds - turnSeconds;
    // There is no transition out of this state: after EndTurn the wall waits at a nearness of 1
    // until a verdict's trigger comes. The time bar runs from full to empty between the two
    // events.
    return {.clip = {.name = "Approach",
                .seconds = approachSeconds,
                .tracks = {WallTrack(&Wall::nearness,
                               {{0, 0.15f}, {turnStart, 0.88f, Easing::InSine},
                                   {approachSeconds, 1, Easing::OutCubic}}),
                    WallTrack(&Wall::opacity, {{0, 0}, {0.3f, 1}}),
                    KeyTrack<float>(TimeBarOf, {{turnStart, 1}, {approachSeconds, 0, Easing::Linear}})},
                .events = {{turnStart, BeginTurn}, {approachSeconds, EndTurn}}},
        .onEnter = [](SceneObject&) { PlaySound(Sound("wall-appears")); }};
}

// The three tables are indexed by the verdict, so they must keep the order of the enum, from Bad
// to Perfect, and grow with it.
void Announce(SceneObject& show, Verdict verdict) {
    static constexpr const char* words[] = {"pose_not_quite", "pose_cool", "pose_great", "pose_perfect"};
    static constexpr const char* sounds[] = {"hit-avoid", "hit-light-3", "hit-firm-5", "hit-bonus"};
    static constexpr Color colors[] = {white, white, Look::sun, Look::lime};
    SceneObject& pill = Named(show, "Verdict");
    pill.SetActive(true);
    pill.Find<ShapeImage>()->color = verdict == Verdict::Bad ? Look::red : Look::panel;
    Label& label = *pill.FindInChildren<Label>();
    label.Follow(Localized(words[int(verdict)]));
    label.color = colors[int(verdict)];

    PlaySound(Sound(sounds[int(verdict)]));
    if (verdict != Verdict::Bad)
        PlaySound(Sound("whoosh-short"));
    if (verdict == Verdict::Perfect)
        ScreenEffects::Current().Flash(Look::sun.WithAlpha(0.5f), 0.3f);
}

// The wall rushes by, or tumbles down.
AnimatorState VerdictState(Verdict verdict) {
    // The state takes its name from the trigger that calls it, which AddWallShow relies on when it
    // adds the transitions.
    AnimationClip clip {.name = Stage::PlayerComment::HashFor(verdict), .seconds = verdictSeconds};
    // Collapse runs evenly because Wall squares the time itself; easing here would speed up the
    // fall twice. It is over after 1.1 of the 1.4 s. A good pose sends the wall past in 0.45 s,
    // and the rest is left for the words.
    if (verdict == Verdict::Bad)
        clip.tracks = {WallTrack(&Wall::collapse, {{0, 0}, {1.1f, 1, Easing::Linear}})};
    else
        clip.tracks = {WallTrack(&Wall::nearness, {{0, 1}, {0.45f, 3.5f, Easing::InCubic}}),
            WallTrack(&Wall::opacity, {{0.2f, 1}, {0.45f, 0}})};
    return {.clip = clip,
        .transitions = {{.to = "Await", .waitsForEnd = true}},
        .onEnter = [verdict](SceneObject& show) { Announce(show, verdict); }};
}

// ---- The coach -------------------------------------------------------------------------------------

AnimationClip CheerClip() {
    // Two jumps, highest at 0.3 and 0.9 s. Slowing on the way up and speeding up on the way down
    // looks like gravity, and the body is squashed a little at each landing.
    ToyPose up = ToyPose::Both("arm", {0, 0, 150}) + ToyPose::Both("thigh", {0, 0, 20});
    ToyPose down = ToyPoses::Standing();
    up.lift = 0.35f;
    down.stretch = 0.9f;
    return {.name = Stage::PlayerCelebration::cheer,
        .seconds = verdictSeconds + 0.1f,
        .tracks = {PoseTrack({{0, down}, {0.3f, up, Easing::OutQuadratic}, {0.6f, down, Easing::InQuadratic},
            {0.9f, up, Easing::OutQuadratic}, {1.2f, down, Easing::InQuadratic},
            {1.4f, ToyPoses::Standing()}})}};
}

// One key holds the drooping pose for the whole clip, which is as long as the cheer.
AnimationClip BooClip() {
    const ToyPose sad = ToyPoses::Standing() + ToyPose {{{"head", {35, 0, 0}}, {"chest", {18, 0, 0}}}};
    return {.name = Stage::PlayerCelebration::boo,
        .seconds = verdictSeconds + 0.1f,
        .tracks = {PoseTrack({{0, sad}})}};
}

// From standing, cheering and booing, he goes into the pose that is asked for by then.
void AddCoachMoves(Animator& animator) {
    // Cheer and boo last 0.1 s longer than the wall's verdict, so the next round can set poseIndex
    // before these transitions are tried. If both start together, the blend of 0.45 s ends 0.55 s
    // into the wall's Await, just before it appears at 0.6.
    std::vector<AnimatorTransition> toPoses;
    std::vector<AnimatorState> poses;
    // Counts from 1 like WallShapeOf, so a poseIndex of 0 matches no transition and he keeps
    // standing. The poses themselves have no way out but the two triggers.
    for (int index = 1; index <= int(WallShapes().size()); ++index) {
        const std::string name = "Pose" + std::to_string(index);
        toPoses.push_back({.to = name,
            .conditions = {{"poseIndex", AnimatorCondition::Test::Equals, float(index)}},
            .waitsForEnd = true,
            .blendSeconds = 0.45f});
        poses.push_back(
            {{.name = name, .tracks = {PoseTrack({{0, CoachPoseOf(WallShapeOf(index).angles)}})}}});
    }
    const AnimationClip stand {
        .name = "Stand", .seconds = 0.1f, .tracks = {PoseTrack({{0, ToyPoses::Standing()}})}};
    animator.states = {{stand, toPoses}, {CheerClip(), toPoses}, {BooClip(), toPoses}};
    animator.states.insert(animator.states.end(), poses.begin(), poses.end());
    // One string is the trigger, the name of the clip and the state to go to.
    for (const char* trigger : {Stage::PlayerCelebration::cheer, Stage::PlayerCelebration::boo})
        animator.fromAnyState.push_back({.to = trigger, .conditions = {{trigger}}, .blendSeconds = 0.15f});
}

void AddPedestal(SceneObject& show) {
    // The dark disc lies 0.03 lower than the white one and shows below it as the pedestal's side.
    // The order of 1 keeps both behind the coach, who has 2.
    for (const auto& [depth, color] : {std::pair(0.045f, Color::Hex(0x4A27A8)), std::pair(0.015f, white)}) {
        ShapeRenderer& disc = show.Add("Pedestal").Add<ShapeRenderer>();
        disc.transform().SetLocalPosition(coachPlace - glm::vec3(0, depth, 0));
        disc.order = 1;
        disc.size = {0.52f, 0.15f};
        disc.look = {.kind = ShapeKind::Ellipse, .color = color, .outline = 0.01f, .outlineColor = Look::ink};
    }
}

} // namespace

SceneObject& AddWallShow(SceneObject& game) {
    SceneObject& show = game.Add("WallShow");
    // Stays off until play begins, so that Await does not call for a round before that.
    show.SetActive(false);
    show.Add("Wall").Add<Wall>().transform().SetLocalPosition({0, floorY, 0});
    // A wall that rushes by grows to 3.5 times its size, far wider than the camera's picture, and
    // would cover the strips beside it on other screens.
    HideBeyondPicture(show);
    AddBanner(show);

    Animator& animator = show.Add<Animator>();
    animator.states = {AwaitState(), ApproachState()};
    for (const Verdict verdict : {Verdict::Bad, Verdict::Cool, Verdict::Great, Verdict::Perfect}) {
        const char* trigger = Stage::PlayerComment::HashFor(verdict);
        animator.states.push_back(VerdictState(verdict));
        // Leads in from whatever state is playing and without waiting for its end, which is the
        // one way out of Approach.
        animator.fromAnyState.push_back({.to = trigger, .conditions = {{trigger}}});
    }
    return show;
}

// Pedestal and coach belong to the show and so appear and vanish with it. The returned object
// carries the Animator that Stage::coach needs.
SceneObject& AddCoach(SceneObject& show) {
    AddPedestal(show);
    Toy& coach = AddToy(show, {.model = "coach", .position = coachPlace, .scale = 0.39f, .order = 2});
    coach.shadowRadius = 0;
    AddCoachMoves(coach.object().Add<Animator>());
    return coach.object();
}

} // namespace Tarn::HoleInAWall
