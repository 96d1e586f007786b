#include "engine/ui/widgets/DropDown.h"

#include "engine/input/Keys.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/Selection.h"

#include <algorithm>
#include <cmath>

static constexpr float optionHeight = 84;

void DropDown::SetOptions(std::vector<std::string> options) {
    options_ = std::move(options);
    SetSilently(0);
}

void DropDown::SetSilently(int value) {
    value_ = std::clamp(value, 0, std::max(0, int(options_.size()) - 1));
    if (label)
        label->SetText(options_.empty() ? "" : options_[std::size_t(value_)]);
}

void DropDown::Set(int value) {
    const int previous = value_;
    SetSilently(value);
    if (value_ != previous)
        changed.Raise(value_);
}

void DropDown::Choose(int value) {
    Close();
    Set(value);
}

// Below our own rectangle, or above it where there is more room. A list that is too long ends in the middle
// of an option, which shows that there are more.
static Place ListPlace(const UIRectangle& box, const UIRectangle& screen, int optionCount) {
    constexpr float gap = Look::gap / 2; // to the box, the edge of the screen, and around the options
    const Rect area = screen.localArea();
    const auto corners = box.worldCorners();
    const glm::vec2 lowerLeft(screen.transform().ToLocal(corners[0]));
    const glm::vec2 upperRight(screen.transform().ToLocal(corners[2]));
    const float below = lowerLeft.y - area.min.y - 2 * gap;
    const float above = area.max.y - upperRight.y - 2 * gap;
    const float wanted = float(optionCount) * optionHeight + 2 * gap;
    const bool opensDown = below >= wanted || below >= above;

    const float room = opensDown ? below : above;
    const float height = wanted <= room
        ? wanted
        : (std::floor((room - gap) / optionHeight - 0.5f) + 0.5f) * optionHeight + gap;
    const float y = (opensDown ? lowerLeft.y - gap - height : upperRight.y + gap) - area.min.y;
    return BottomLeft({lowerLeft.x - area.min.x, y}, {upperRight.x - lowerLeft.x, height});
}

void DropDown::Open() {
    const Ref<Canvas> canvas = object().FindInParents<Canvas>();
    if (IsOpen() || options_.empty() || !canvas)
        return;
    Canvas& screen = canvas->root();
    ShapeImage& cover = AddPanel(screen, {.color = transparent, .name = "Options"});
    cover.object().Add<LayoutElement>().isIgnored = true;
    cover.object().Add<Canvas>([&](Canvas& canvas) { canvas.order = screen.order; });
    cover.object().Add<FocusScope>();
    cover.object().Add<ArrowNavigation>();
    cover.object().Add<PointerTarget>().tapped.Subscribe(*this, [this](const PointerEvent&) { Close(); });
    list_ = cover.object();

    ShapeImage& panel = AddPanel(cover,
        {.color = white,
            .cornerRadius = Look::tileRadius,
            .hasShadow = true,
            .place = ListPlace(rectangle(), screen.rectangle(), int(options_.size()))});
    ScrollView& list = AddScrollView(panel, {.spacing = 0, .place = Stretched(Look::gap / 2)});
    for (int i = 0; i < int(options_.size()); ++i) {
        Button& option = AddOption(*list.content,
            {.label = options_[std::size_t(i)],
                .isChosen = i == value_,
                .height = optionHeight,
                .onClick = [this, i] { Choose(i); }});
        if (label)
            option.label->style.size = label->style.size;
        if (i == value_)
            Select(option.object());
    }
    LayOut(cover.object());
    if (const Ref<SceneObject> chosen = SelectedObject())
        list.ScrollTo(UIRectangle::On(*chosen), 0, 0);
}

void DropDown::Close() {
    if (!IsOpen())
        return;
    std::exchange(list_, {})->Destroy();
    Select(object());
}

// Not before the frame's end: the screen that then has the keys again would close by the same press.
void DropDown::OnLateFrame() {
    Selectable::OnLateFrame();
    if (IsOpen() && WentDown(Key::Escape))
        Close();
}

void DropDown::OnDisabled() {
    if (IsOpen())
        std::exchange(list_, {})->Destroy();
    Selectable::OnDisabled();
}
