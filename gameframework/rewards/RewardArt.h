#pragma once

#include "engine/ui/Elements.h"

// What the screens of rewards and mods are drawn with.
namespace RewardArt {

constexpr glm::vec2 cardSize(400, 540);
constexpr float edge = 6; // of ink, around cards and discs

// The floor of the show, with rays that turn about the middle of the screen.
void AddRays(ElementParent parent);

// A figure with an edge of ink. Its picture may be set later.
UIImage& AddFigure(ElementParent parent, const PictureRef& picture, const Place& place);

ShapeImage& AddDisc(ElementParent parent, const Color& color, const Place& place); // with an edge

// One line that shrinks to fit its place.
Label& AddLine(
    ElementParent parent, const TextSource& text, float size, const Color& color, const Place& place);

// Makes an object white with round corners and an edge.
ShapeImage& MakeCard(SceneObject& object, glm::vec2 size);
// The coloured square at the top of a card, with a pale disc for the figure.
ShapeImage& AddCardGround(ElementParent card, const Color& color, float height);

// A bar that only shows its value.
Slider& AddBar(ElementParent parent, const Color& color, const Color& trackColor, const Place& place);

// It grows from nothing whenever its object becomes active.
void PopIn(const Component& element, float delay = 0, std::string sound = {});

// Makes an element of a fixed width smaller on screens that are too narrow for it.
void ShrinkToFit(UIRectangle& element);

struct CoinFlight {
    glm::vec2 from; // seen from the parent's middle
    glm::vec2 to;
    float arcHeight = 0;
    float delay = 0;
    float seconds = 0.6f;
    bool ringsOnArrival = false;
};
void ThrowCoin(ElementParent parent, const CoinFlight& flight);
void BurstCoins(ElementParent parent, glm::vec2 from, int count);

} // namespace RewardArt
