/*
 * Runs each caption request as a coroutine that fades the old caption out, changes the text unseen
 * and fades the new one in. Requests share currentRequestId_ and the states of the two elements:
 * each takes a number at its start and, after waiting for running fades, gives up if the number is
 * no longer the newest. Clearing is itself a request, with empty text, so it also outdates those
 * before it.
 */
#include "games/pong/match/VidirIrorOverlayTextManager.h"

#include "engine/async/TaskGroups.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Elements.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"

namespace VidirIror {

static constexpr glm::vec2 canvasSize(1280, 720);
static constexpr int belowTheGameScreens = 5;
static constexpr float smallFontSize = 36, largeFontSize = 82;

VidirIrorOverlayTextManager& VidirIrorOverlayTextManager::AddTo(SceneObject& parent) {
    Canvas& screen = AddScreen(parent, {.name = "Captions", .order = belowTheGameScreens});
    screen.object().Add<WholeScreenScaler>(
        [](WholeScreenScaler& scaler) { scaler.landscape = scaler.portrait = canvasSize; });
    const Place band {.anchorMin = {0, 0.5f}, .anchorMax = {1, 0.5f}, .size = {0, 150}};

    auto& manager = screen.object().Add<VidirIrorOverlayTextManager>();
    manager.background_ = {
        AddPanel(screen, {.color = Look::ink, .cornerRadius = 0, .place = band}), Look::panelOpacity};
    manager.text_ = AddLabel(screen, {.text = "", .place = band, .name = "Caption"});
    manager.label_ = {manager.text_};
    // Transparent and inactive matches State::Hidden, in which both elements begin; Show relies on
    // the two agreeing.
    for (const Ref<Graphic>& graphic : {manager.background_.graphic, manager.label_.graphic}) {
        graphic->color.alpha = 0;
        graphic->takesInput = false;
        graphic->object().SetActive(false);
    }
    return manager;
}

int VidirIrorOverlayTextManager::SetText(const Caption& caption) {
    // SetTextAsync raises the counter by one before its first wait, so this is the number it will
    // take: after request 4, both come to 5.
    const int requestId = currentRequestId_ + 1;
    Forget(SetTextAsync(caption));
    return requestId;
}

void VidirIrorOverlayTextManager::ClearTextForRequestId(int requestId) {
    if (requestId == currentRequestId_)
        ClearText();
}

// The background stays up between two captions that both have one.
Task<void> VidirIrorOverlayTextManager::SetTextAsync(Caption caption) {
    // Taken before any wait, so that an older request still waiting finds itself outdated when it
    // next compares.
    const int requestId = ++currentRequestId_;
    if (!co_await IsStillNewest(requestId))
        co_return;
    // The background is asked for only if it is already up, so it never fades in ahead of the new
    // text. A hidden one gets false, which Show ignores.
    co_await All(
        {ShowLabel(false), ShowBackground(caption.enableBackground && background_.state == State::Shown)});
    if (!co_await IsStillNewest(requestId))
        co_return;

    text_->SetText(caption.text);
    text_->style.size = caption.textSize == TextSize::Small ? smallFontSize : largeFontSize;
    co_await All({ShowLabel(!caption.text.empty()), ShowBackground(caption.enableBackground)});
    if (!caption.duration || !co_await IsStillNewest(requestId))
        co_return;

    // The duration includes both fades: 1 second with fades of 0.25 leaves a wait of 0.5. A
    // duration of 0.1 would leave -0.4, which becomes 0.
    co_await Delay(std::max(0.0f, *caption.duration - showAnimationDuration - hideAnimationDuration));
    if (co_await IsStillNewest(requestId))
        co_await ClearTextAsync();
}

Task<bool> VidirIrorOverlayTextManager::IsStillNewest(int requestId) {
    // The wait comes before the comparison, since a newer request can arrive during a fade.
    co_await WaitForAnimation();
    co_return requestId == currentRequestId_;
}

Task<void> VidirIrorOverlayTextManager::WaitForAnimation() {
    while (label_.state == State::Animating || background_.state == State::Animating)
        co_await NextFrame();
}

Task<void> VidirIrorOverlayTextManager::Show(Element* element, bool shouldShow) {
    // Only the opposite resting state leads to a fade. An element in mid-fade is left alone, which
    // is why requests wait for the animation before they call this.
    if (element->state != (shouldShow ? State::Hidden : State::Shown))
        co_return;
    element->state = State::Animating;
    // An element must be active to be seen fading, in either direction; it is switched off only
    // once it has faded out.
    element->graphic->object().SetActive(true);
    const float seconds = shouldShow ? showAnimationDuration : hideAnimationDuration;
    co_await Animate(AlphaOf(*element->graphic), shouldShow ? element->opacity : 0,
        {.seconds = seconds, .easing = Easing::InOutQuadratic})
        ->Finished();
    element->graphic->object().SetActive(shouldShow);
    element->state = shouldShow ? State::Shown : State::Hidden;
}

std::string VidirIrorOverlayTextManager::shownText() const {
    // A caption counts as shown while it fades, in or out.
    return label_.state == State::Hidden ? "" : text_->text();
}

} // namespace VidirIror
