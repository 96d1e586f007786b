/*
 * Builds the floor, cards, figures, bars and coins of the reward screens from plain UI elements.
 * What moves is left to small components that the functions put on an object: one pops in, one
 * shrinks to the parent's width, and one flies a coin and destroys it at the end. All three write
 * the local scale of their object, so two of them on the same object would get in each other's
 * way. BurstCoins uses ThrowCoin, which uses AddFigure, so coins have the same ink edge as other
 * figures.
 */
#include "gameframework/rewards/RewardArt.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/Tween.h"
#include "engine/render/Drawing.h"

#include <glm/gtc/constants.hpp>
#include <glm/gtc/matrix_transform.hpp>

namespace RewardArt {

namespace {

constexpr float coinSize = 88;
constexpr float cardRadius = 40;
constexpr float cardInside = 18;

// Takes whole turns and not radians: 0.25 gives (0, 1).
glm::vec2 Direction(float turns) {
    return {std::cos(turns * glm::two_pi<float>()), std::sin(turns * glm::two_pi<float>())};
}

// They follow the clock, so that those of two screens lie on each other.
class Rays : public Graphic {
public:
    void Draw(Drawing& drawing, const glm::mat4& toWorld) override {
        constexpr int count = 12;
        constexpr double secondsPerTurn = 40;
        constexpr std::uint16_t corners[] {0, 1, 2};
        // The diagonal is long enough to reach past the corners from the middle.
        const float length = glm::length(rectangle().size());
        // The remainder is taken before the cast to float, so the rays still turn smoothly after a
        // long time. At 10 s it is 0.25, a quarter turn.
        const auto turned = float(std::fmod(Now().seconds(Clock::Unscaled) / secondsPerTurn, 1));
        for (int i = 0; i < count; ++i) {
            const float start = turned + float(i) / count;
            const Vertex triangle[] {{}, {.position = {Direction(start) * length, 0}},
                {.position = {Direction(start + 0.5f / count) * length, 0}}};
            drawing.DrawMesh(toWorld, triangle, corners, {}, shownColor());
        }
    }
};

// Eight copies in ink lie under the picture.
class EdgedImage : public UIImage {
public:
    void Draw(Drawing& drawing, const glm::mat4& toWorld) override {
        constexpr int copyCount = 8;
        const Color ownColor = color;
        // Multiplying by the image's own colour lets the edge fade along with the picture. The
        // colour is put back below, before the picture itself is drawn on top.
        color = Look::ink * ownColor;
        for (int i = 0; i < copyCount; ++i)
            UIImage::Draw(
                drawing, glm::translate(toWorld, {Direction(float(i) / copyCount) * Look::casing, 0}));
        color = ownColor;
        UIImage::Draw(drawing, toWorld);
    }
};

class PopsIn : public Component {
public:
    float delay = 0;
    std::string sound;

protected:
    // Only marks the start. The animation begins in the next OnFrame, when PopIn has filled in
    // delay and sound.
    void OnEnabled() override { isDue_ = true; }

    void OnFrame() override {
        constexpr float seconds = 0.35f;
        if (!isDue_)
            return;
        isDue_ = false;
        // Needed each time the object is enabled again, as the last run left the scale at 1.
        transform().SetLocalScale(glm::vec3(0));
        Animate(LocalScaleOf(object()), glm::vec3(1),
            {.seconds = seconds, .easing = Easing::OutBack, .delay = delay});
        if (!sound.empty())
            CallAfter(delay, [this] { PlaySound(Sound(sound)); });
    }

private:
    bool isDue_ = false;
};

class ShrinksToFit : public Component {
protected:
    // Measured anew in each frame, so it follows a change of the window. An element 800 wide in a
    // room of 600 gets a scale of 0.75; with more room than it needs it stays at 1.
    void OnFrame() override {
        const float room = UIRectangle::On(*object().parent()).size().x;
        transform().SetLocalScale(glm::vec3(std::min(room / UIRectangle::On(object()).size().x, 1.0f)));
    }
};

// Flies along a parabola, and is gone at its end.
class FlyingCoin : public Component {
public:
    CoinFlight flight;

protected:
    void OnFrame() override {
        seconds_ += Now().frameSeconds();
        // Runs from 0 to 1 during the flight and is negative during the delay, when the clamped
        // scale below keeps the coin unseen.
        const float way = (seconds_ - flight.delay) / flight.seconds;
        // The factor 4 makes the arc reach exactly arcHeight halfway, where way * (1 - way) is
        // 0.25.
        const glm::vec2 arc(0, 4 * flight.arcHeight * way * (1 - way));
        UIRectangle::On(object()).SetAnchoredPosition(glm::mix(flight.from, flight.to, way) + arc);
        // The coin reaches full size after an eighth of the way and shrinks again over the last
        // eighth.
        transform().SetLocalScale(glm::vec3(std::clamp(8 * std::min(way, 1 - way), 0.0f, 1.0f)));
        if (way < 1)
            return;
        if (flight.ringsOnArrival)
            PlaySound(Sound("coin"));
        object().Destroy();
    }

private:
    float seconds_ = 0;
};

void GiveEdge(ShapeImage& shape) {
    shape.look.outline = edge;
    shape.look.outlineColor = Look::ink;
}

} // namespace

void AddRays(ElementParent parent) {
    ShapeImage& floor = AddPanel(parent, {.color = Look::mat, .cornerRadius = 0, .name = "Floor"});
    AddGroup(floor, {.name = "Rays"}).object().Add<Rays>().color = white.WithAlpha(0.1f);
}

UIImage& AddFigure(ElementParent parent, const PictureRef& picture, const Place& place) {
    UIImage& image = AddGroup(parent, {.place = place, .name = "Figure"}).object().Add<EdgedImage>();
    image.picture = picture;
    image.fit = ImageFit::Inside;
    return image;
}

ShapeImage& AddDisc(ElementParent parent, const Color& color, const Place& place) {
    ShapeImage& disc = AddPanel(parent, {.color = color, .place = place, .name = "Disc"});
    GiveEdge(disc);
    return disc;
}

Label& AddLine(
    ElementParent parent, const TextSource& text, float size, const Color& color, const Place& place) {
    Label& label = AddLabel(parent, {.text = text, .size = size, .color = color, .place = place});
    label.isWrapped = false;
    label.shrinksToFit = true;
    return label;
}

ShapeImage& MakeCard(SceneObject& object, glm::vec2 size) {
    Center({}, size).ApplyTo(UIRectangle::On(object));
    ShapeImage& surface = object.Add<ShapeImage>();
    surface.look.cornerRadius = cardRadius;
    GiveEdge(surface);
    return surface;
}

ShapeImage& AddCardGround(ElementParent card, const Color& color, float height) {
    ShapeImage& ground = AddPanel(card,
        {.color = color,
            .cornerRadius = cardRadius - cardInside / 2,
            .place = TopStrip(height, cardInside, cardInside),
            .name = "Ground"});
    AddPanel(ground, {.color = white.WithAlpha(0.22f), .place = Center({}, glm::vec2(0.85f * height))});
    return ground;
}

Slider& AddBar(ElementParent parent, const Color& color, const Color& trackColor, const Place& place) {
    ShapeImage& track = AddPanel(parent, {.color = trackColor, .place = place, .name = "Bar"});
    Slider& slider = track.object().Add<Slider>();
    // Players can't drag the bar; its value is set by code alone. It starts empty.
    slider.isInteractable = false;
    slider.transition = Transition::None;
    slider.fill = AddPanel(track, {.color = color, .name = "Fill"}).rectangle();
    slider.SetSilently(0);
    return slider;
}

void PopIn(const Component& element, float delay, std::string sound) {
    // Hides the element at once, since PopsIn doesn't touch the scale before its first frame.
    element.transform().SetLocalScale(glm::vec3(0));
    PopsIn& pop = element.object().Add<PopsIn>();
    pop.delay = delay;
    pop.sound = std::move(sound);
}

void ShrinkToFit(UIRectangle& element) { element.object().Add<ShrinksToFit>(); }

void ThrowCoin(ElementParent parent, const CoinFlight& flight) {
    UIImage& coin = AddFigure(parent, Picture("icons/coin"), Center(flight.from, glm::vec2(coinSize)));
    coin.takesInput = false;
    coin.transform().SetLocalScale(glm::vec3(0));
    coin.object().Add<FlyingCoin>().flight = flight;
}

// Multiples of the golden ratio spread them evenly, without using the game's chance.
void BurstCoins(ElementParent parent, glm::vec2 from, int count) {
    constexpr float widestThrow = 620;
    constexpr float fall = 420;
    for (int i = 0; i < count; ++i) {
        // Spreads the coins evenly from left to right. For a count of 4 the sides are -0.75,
        // -0.25, 0.25 and 0.75, so they land 465 or 155 to either side.
        const float side = 2 * (float(i) + 0.5f) / float(count) - 1;
        // Coin 0 gets 0 and coin 1 about 0.62, which gives arcs of 340 and about 575. Stronger
        // coins also start earlier.
        const float strength = glm::fract(float(i) * glm::golden_ratio<float>());
        ThrowCoin(parent,
            {.from = from,
                .to = from + glm::vec2(side * widestThrow, -fall),
                .arcHeight = glm::mix(340.0f, 720.0f, strength),
                .delay = 0.15f * (1 - strength),
                .seconds = 1.1f});
    }
}

} // namespace RewardArt
