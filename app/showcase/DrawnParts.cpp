/*
 * Draws samples of the game's interface from shapes, sprites and texts: buttons in their states,
 * targets, and panels with numbers, levels and hearts. Three functions place them at fixed
 * coordinates on one Paper, with helpers for the parts that repeat. Where a background has to fit
 * its text, the text is measured first with a TextBlock and then drawn at the same size. Within a
 * part the order of calls matters, as later shapes are meant to lie over earlier ones.
 */
#include "app/showcase/DrawnParts.h"

#include "app/showcase/Paper.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ShapeRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TextRenderer.h"
#include "engine/ui/Look.h"

// ---- Buttons -----------------------------------------------------------------------------------------

namespace {

// AddButtons turns the numbers 0 to 3 into these values and names them from a list of its own, so
// both must keep the same order.
enum class State { Normal, Focused, Pressed, Disabled };

struct Button {
    std::string text;
    // Name of a picture in "signs/"; empty for a button with text alone.
    std::string sign;
    Color color;
    Color textColor = Look::ink;
    State state = State::Normal;
    // The whole width including the space at both ends. Above 0 it replaces the measured one.
    float width = 0; // as its content needs
};

// The last factor is 1, so the opacity stays as it was.
Color Darker(const Color& color) { return color * Color {0.86f, 0.86f, 0.86f, 1}; }

// Only focus adds anything here, a ring with a gap and a shadow. The pressed and disabled looks
// come from the colour, opacity and scale that AddButton chooses.
ShapeLook ButtonLook(const Color& color, State state) {
    ShapeLook look {.color = color, .cornerRadius = Look::fullRound};
    if (state == State::Focused) {
        look.outline = Look::focusRingWidth;
        look.outlineColor = white;
        look.outlineGap = Look::focusGap;
        look.gapColor = Look::ink;
        look.shadow = Look::shadow;
    }
    return look;
}

float ScaleOf(State state) { return state == State::Focused ? 1.06f : state == State::Pressed ? 0.94f : 1; }

// Placed by the middle of its left edge, so that buttons of different widths line up. The group
// sits half a width further on and is scaled about its own middle: a focused button 200 wide grows
// to 212, by 6 at each end.
void AddButton(const Paper& paper, glm::vec2 leftMiddle, const Button& button) {
    constexpr float signGap = 18;
    const float opacity = button.state == State::Disabled ? Look::disabledOpacity : 1;
    const Color color = button.state == State::Pressed ? Darker(button.color) : button.color;
    const Color textColor = button.textColor.WithAlpha(opacity);

    TextBlock text;
    // Has to be the size at which the text is drawn below, or sign and text would no longer sit in
    // the middle.
    text.Set(button.text, {.size = Look::buttonText});
    const float signWidth = button.sign.empty() ? 0 : Look::signSize + signGap;
    const float contentWidth = signWidth + text.size().x;
    const float width = button.width > 0 ? button.width : contentWidth + 2 * Look::buttonInside;

    const Paper place =
        paper.AddGroup(button.text, leftMiddle + glm::vec2(width / 2, 0), ScaleOf(button.state));
    place.AddShape({0, 0}, {width, Look::buttonHeight},
        ButtonLook(color.WithAlpha(color.alpha * opacity), button.state));
    // Sign and text are centred as one piece. If the content is 200 wide and the sign 40, the
    // sign's middle is at -80 and it ends at -60; the text, 142 wide, has its middle at 29 and so
    // starts at -42, after the gap of 18.
    if (!button.sign.empty())
        place.AddSprite(
            {(Look::signSize - contentWidth) / 2, 0}, Look::signSize, "signs/" + button.sign, textColor);
    place.AddText(
        {(contentWidth - text.size().x) / 2, 0}, Look::buttonText, button.text, {.color = textColor});
}

void AddRoundButton(const Paper& paper, glm::vec2 middle, const std::string& sign, State state) {
    const Paper place = paper.AddGroup(sign, middle, ScaleOf(state));
    place.AddShape({0, 0}, glm::vec2(Look::roundButtonSize), ButtonLook(Look::panel, state));
    place.AddSprite({0, 0}, Look::signSize, "signs/" + sign);
}

void AddButtons(const Paper& paper) {
    const std::string names[] = {"normal", "focused", "pressed", "disabled"};
    // The number is at once the column, the index of the name and the state. The columns start at
    // 96, 508, 920 and 1332.
    for (const int i : {0, 1, 2, 3}) {
        const float left = 96 + float(i) * 412;
        const State state = State(i);
        paper.AddText({left, 59}, Look::smallText, names[i], {.color = Look::ink}, HorizontalAlignment::Left);
        AddButton(paper, {left, 170}, {.text = "Play", .sign = "play", .color = Look::sun, .state = state});
        AddButton(paper, {left, 348}, {.text = "Share", .sign = "share", .color = white, .state = state});
    }
    AddRoundButton(paper, {1772, 170}, "help", State::Normal);
    AddRoundButton(paper, {1772, 348}, "close", State::Focused);
    // The given width makes this button and the next equally wide, whatever their texts measure.
    AddButton(paper, {1572, 830}, {.text = "再玩一次", .sign = "", .color = Look::sun, .width = 252});
    AddButton(paper, {1572, 986},
        {.text = "躲开炸弹", .sign = "", .color = Look::panel, .textColor = white, .width = 252});
}

// ---- Targets -----------------------------------------------------------------------------------------

ShapeLook Disc(const Color& color) { return {.kind = ShapeKind::Ellipse, .color = color}; }

// length is the share of the full turn that is drawn: 1 closes the ring, 0.7 leaves three tenths
// of it open.
ShapeLook Ring(float width, const Color& color, float length = 1) {
    return {.kind = ShapeKind::Arc, .color = color, .thickness = width, .length = length};
}

// The name goes on the paper itself, 146 from the middle, while the returned group has its origin
// in the target's middle for the shapes that follow.
Paper AddTarget(const Paper& paper, glm::vec2 place, const std::string& name) {
    paper.AddText(place + glm::vec2(0, 146), Look::smallText, name, {.color = Look::ink});
    return paper.AddGroup(name, place);
}

// Has to come before the target's own shapes, because the ink disc would cover them. It is 12
// wider than the ring, which leaves a dark rim of 6 all round.
void AddTimeRing(const Paper& target, float left) {
    target.AddShape({0, 0}, glm::vec2(246), Disc(Look::ink));
    target.AddShape({0, 0}, glm::vec2(234), Ring(18, white, left));
}

void AddDisc(const Paper& target, const Color& color) {
    target.AddShape({0, 0}, glm::vec2(Look::targetSize), Disc(color));
    target.AddShape({0, 0}, glm::vec2(128), Ring(12, white));
}

void AddTargets(const Paper& paper) {
    // One share of time for the four targets that have a ring.
    constexpr float row = 568, left = 0.7f;
    const Paper hit = AddTarget(paper, {212, row}, "hit");
    AddTimeRing(hit, left);
    AddDisc(hit, Look::sun);
    hit.AddShape({0, 0}, glm::vec2(53), Disc(Look::ink));

    const Paper inOrder = AddTarget(paper, {474, row}, "hit in order");
    AddTimeRing(inOrder, left);
    AddDisc(inOrder, Look::sun);
    inOrder.AddText({0, 0}, 92, "7", {.color = Look::ink});

    const Paper second = AddTarget(paper, {736, row}, "player two");
    AddTimeRing(second, left);
    AddDisc(second, Look::magenta);
    second.AddText({0, 0}, 92, "8", {.color = white});

    const Paper bonus = AddTarget(paper, {998, row}, "bonus");
    AddTimeRing(bonus, left);
    bonus.AddShape({0, 0}, glm::vec2(196),
        {.kind = ShapeKind::Star, .color = Look::lime, .cornerRadius = 8, .points = 8, .inner = 0.75f});
    bonus.AddText({0, 0}, 76, "×2", {.color = Look::ink});

    // The only target without a time ring. Its shape is a star with twelve points, under a red
    // disc with a cross made of two lines.
    const Paper avoid = AddTarget(paper, {1260, row}, "avoid");
    avoid.AddShape({0, 0}, glm::vec2(242),
        {.kind = ShapeKind::Star,
            .color = Look::ink,
            .points = 12,
            .inner = 0.695f,
            .outline = 6,
            .outlineColor = white});
    avoid.AddShape({0, 0}, glm::vec2(141), Disc(Look::red));
    avoid.AddLine({{-34, -34}, {34, 34}}, 24, white);
    avoid.AddLine({{34, -34}, {-34, 34}}, 24, white);

    paper.AddText({1520, row}, Look::popScoreText, "+12",
        {.color = white, .outline = Look::textOutline, .outlineColor = Look::ink});
    paper.AddText({1740, row}, Look::popScoreText, "−3",
        {.color = Look::red, .outline = Look::textOutline, .outlineColor = white});
}

// ---- Panels ------------------------------------------------------------------------------------------

constexpr float panelInside = 48;

// Takes the left edge and turns it into the middle that AddShape needs, so panels of different
// widths can start at a chosen place.
void AddPanel(const Paper& paper, float left, float middle, float width, const Color& color) {
    paper.AddShape({left + width / 2, middle}, {width, Look::hudHeight},
        {.color = color, .cornerRadius = Look::fullRound});
}

void AddNumber(const Paper& paper, float left, float size, const std::string& number, const Color& panel,
    const Color& color) {
    TextBlock text;
    text.Set(number, {.size = size});
    // A number that measures 100 gets a panel of 196. The text is then centred in it, so left is
    // the edge of the panel and not of the number.
    const float width = text.size().x + 2 * panelInside;
    AddPanel(paper, left, 830, width, panel);
    paper.AddText({left + width / 2, 830}, size, number, {.color = color});
}

// From the left come the inner space of 48, the level's name, a gap of 24, the bar and 48 again.
// For a name 90 wide at left 96 the bar starts at 96 + 48 + 90 + 24 = 258.
void AddLevelBar(
    const Paper& paper, float left, const std::string& level, float progress, const Color& color) {
    constexpr float row = 986, gap = 24;
    TextBlock text;
    text.Set(level, {.size = Look::tileText});
    AddPanel(paper, left, row, 2 * panelInside + text.size().x + gap + Look::levelBarWidth, Look::panel);
    paper.AddText(
        {left + panelInside, row}, Look::tileText, level, {.color = white}, HorizontalAlignment::Left);
    const float bar = left + panelInside + text.size().x + gap;
    // Places a bar by its left end, so the track and the coloured part start at the same point
    // whatever their widths.
    const auto addBar = [&](float width, const Color& barColor) {
        paper.AddShape({bar + width / 2, row}, {width, Look::levelBarHeight},
            {.color = barColor, .cornerRadius = Look::fullRound});
    };
    addBar(Look::levelBarWidth, Look::line);
    // Drawn over the track. progress has to lie between 0 and 1 for the bar to stay within it; at
    // 1 it covers the track entirely.
    addBar(Look::levelBarWidth * progress, color);
}

void AddPanels(const Paper& paper) {
    AddNumber(paper, 96, Look::scoreText, "46", Look::panel, Look::sun);
    AddNumber(paper, 372, Look::scoreText, "129", Look::record, white);
    AddNumber(paper, 736, Look::clockText, "00:24", Look::panel, white);
    AddNumber(paper, 1139, Look::clockText, "00:09", Look::lime, black);
    AddLevelBar(paper, 96, "LV1", 0.3f, Look::levels[0]);
    AddLevelBar(paper, 620, "MAX", 1, Look::levels[3]);

    // The hearts stand 106 apart, and the outer two are 82 from the panel's ends: 1242 - 1160 and
    // 1536 - 1454. A change of the panel's width means moving them too.
    AddPanel(paper, 1160, 986, 376, Look::panel);
    paper.AddSprite({1242, 986}, Look::heartSize, "icons/red-heart");
    paper.AddSprite({1348, 986}, Look::heartSize, "icons/red-heart");
    // The third differs on purpose from the other two: a plain sign in faint white, at 0.8 of
    // their size.
    paper.AddSprite({1454, 986}, Look::heartSize * 0.8f, "signs/heart", white.WithAlpha(0.18f));
}

} // namespace

void AddDrawnParts(SceneObject& scene) {
    const Paper paper(scene);
    AddButtons(paper);
    AddTargets(paper);
    AddPanels(paper);
}
