/*
 * Builds the splash scene and the initial scene, and the two clips that move the splash. AddSplash
 * makes the elements "Mark", "Burst" and "Name" below one object that also holds the Animator, and
 * the tracks find them there by these names. "Show" brings in the mark and the name; the trigger
 * "FadeOut", set by SplashVideo, starts the second clip, whose event goes on to InitialScene.
 */
#include "foundation/startup/StartupScenes.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/ui/GroupOpacity.h"
#include "foundation/startup/AppStateManager.h"
#include "foundation/startup/DeepLinkManager.h"
#include "foundation/startup/InitialScene.h"
#include "foundation/startup/SingletonRoot.h"
#include "foundation/startup/SplashVideo.h"
#include "foundation/ui/widgets/CourtFloor.h"

constexpr float markSize = 300;
constexpr float markLeft = -458; // when the name stands beside it
constexpr float nameLeft = 180;

// ---- What moves: the mark pops up like a target, is hit, and makes room for the name -----------------

constexpr float popSeconds = 0.2f;
// The mark has its full size at 0.2 + 0.3 = 0.5 s, so it stands for 0.25 s before the hit.
constexpr float hitSeconds = 0.75f;
constexpr float slideSeconds = 0.35f;

// The lambda keeps only the pointer, so the name must outlive the clip, as a literal does. An
// element of that name has to exist below the splash, since the result of FindNamed is
// dereferenced.
static AnimationTrack Scale(const char* name, std::vector<TrackKey<glm::vec3>> keys) {
    return KeyTrack<glm::vec3>(
        [name](SceneObject& splash) { return LocalScaleOf(*splash.FindNamed(name)); }, std::move(keys));
}

// Moves part 0 of the position, x, and leaves the others alone.
static AnimationTrack Left(const char* name, std::vector<TrackKey<float>> keys) {
    return KeyTrack<float>(
        [name](SceneObject& splash) { return PartOf(LocalPositionOf(*splash.FindNamed(name)), 0); },
        std::move(keys));
}

// Element is the component whose alpha changes: ShapeImage for the burst, Label for the name.
template <class Element> static AnimationTrack Alpha(const char* name, std::vector<TrackKey<float>> keys) {
    return KeyTrack<float>(
        [name](SceneObject& splash) { return AlphaOf(*splash.FindNamed(name)->Find<Element>()); },
        std::move(keys));
}

static AnimationClip ShowClip() {
    constexpr float burstEnd = hitSeconds + Look::burstSeconds;
    constexpr float slideEnd = hitSeconds + slideSeconds;
    // With the hit at 0.75 s, the slide ends at 1.1 s. Mark and burst have the same keys, from 0
    // to -458, so they stay together, while the name comes from 100 to 180. The burst's alpha
    // jumps from 0 to 1 within 0.01 s, then fades until the clip ends.
    return {.name = "Show",
        .seconds = burstEnd,
        .tracks = {Scale("Mark",
                       {{popSeconds, glm::vec3(0)}, {popSeconds + 0.3f, glm::vec3(1), Easing::OutBack}}),
            Left("Mark", {{hitSeconds, 0}, {slideEnd, markLeft, Easing::InOutCubic}}),
            Left("Burst", {{hitSeconds, 0}, {slideEnd, markLeft, Easing::InOutCubic}}),
            Scale("Burst", {{hitSeconds, glm::vec3(0.5f)}, {burstEnd, glm::vec3(1), Easing::OutCubic}}),
            Alpha<ShapeImage>("Burst", {{hitSeconds - 0.01f, 0}, {hitSeconds, 1}, {burstEnd, 0}}),
            Left("Name", {{hitSeconds, nameLeft - 80}, {slideEnd, nameLeft, Easing::InOutCubic}}),
            Alpha<Label>("Name", {{hitSeconds + 0.1f, 0}, {slideEnd, 1}})},
        .events = {{hitSeconds, [](SceneObject&) { PlaySound(Sound("hit-bonus")); }}}};
}

static AnimationClip FadeOutClip() {
    const auto opacity = [](SceneObject& splash) {
        return PropertyOf(*splash.Find<GroupOpacity>(), &GroupOpacity::alpha);
    };
    // The event lies at the very end, when the opacity has reached 0; without it nothing here
    // would load the next scene.
    return {.name = "FadeOut",
        .seconds = Look::screenFadeSeconds,
        .tracks = {KeyTrack<float>(opacity, {{0, 1}, {Look::screenFadeSeconds, 0, Easing::InCubic}})},
        .events = {{Look::screenFadeSeconds, [](SceneObject&) { SplashVideo::OnFadeOutComplete(); }}}};
}

// ---- The scenes --------------------------------------------------------------------------------------

static void AddSplash(const Canvas& screen) {
    SceneObject& splash = AddGroup(screen, {.name = "Splash"}).object();
    // Transparent until the clip shows it; at 600 it is twice as wide as the mark.
    AddPanel(splash,
        {.color = Look::sun.WithAlpha(0), .place = Center({}, glm::vec2(2 * markSize)), .name = "Burst"})
        .look = {.kind = ShapeKind::Arc, .thickness = 40};
    AddLabel(splash,
        {.text = "Zumalo", .size = 240, .color = white.WithAlpha(0), .place = Center(), .name = "Name"});
    AddPicture(splash,
        {.picture = Picture("icons/zumalo"), .place = Center({}, glm::vec2(markSize)), .name = "Mark"})
        .transform()
        .SetLocalScale(glm::vec3(0));

    splash.Add<GroupOpacity>();
    Animator& animator = splash.Add<Animator>([](Animator& a) {
        a.states = {{.clip = ShowClip()}, {.clip = FadeOutClip()}};
        a.fromAnyState = {{.to = "FadeOut", .conditions = {{.parameter = "FadeOut"}}}};
    });
    splash.Add<SplashVideo>([&](SplashVideo& video) { video.animator = animator; });
}

void BuildSplashScene(SceneObject& scene) {
    scene.Add("AppStateManager").Add<AppStateManager>();
    scene.Add("SingletonRoot", [](SceneObject& root) {
        root.Add<SingletonRoot>();
        // Below the root, which SingletonRoot keeps through loads, so it stays along with it.
        root.Add("DeepLinkManager").Add<DeepLinkManager>();
    });
    const Canvas& screen = AddScreen(scene);
    AddCourtFloor(screen);
    AddSplash(screen);
}

void BuildInitialScene(SceneObject& scene) {
    AddCourtFloor(AddScreen(scene));
    scene.Add("InitialScene").Add<InitialScene>();
}
