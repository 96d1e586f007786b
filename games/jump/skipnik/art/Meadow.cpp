/*
 * Builds the pieces of a tilted meadow, along with the signs and confetti that go with it. Callers
 * give places as they appear on the screen, and Meadow converts them into points of the plane,
 * turning flat things back so that they face the camera. Meadow keeps only the plane and its
 * angle; whatever it adds belongs to the scene. The progress panel and the confetti do not depend
 * on the plane.
 */
#include "games/jump/skipnik/art/Meadow.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/render/Drawing.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"
#include "engine/text/NumberText.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/BillBoard.h"
#include "gameframework/toys/Toy.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace JumpRope {

namespace {

using Look::pixelsPerUnit;

// Blades of grass, and a daisy for every fourth.
class Tufts : public Renderer {
public:
    // The order matters: the last quarter become daisies. Of 10 positions, 10 * 3 / 4 = 7, so 0 to
    // 6 are grass and 7 to 9 are daisies.
    std::vector<glm::vec2> positions;

    void Draw(Drawing& drawing) override {
        const glm::mat4& toWorld = transform().worldMatrix();
        for (std::size_t i = 0; i < positions.size(); ++i) {
            const bool isDaisy = i >= positions.size() * 3 / 4; // all of one picture are drawn at once
            drawing.DrawPicture(
                toWorld, Rect::FromCenter(positions[i], glm::vec2(0.065f)), isDaisy ? daisy_ : tuft_);
        }
    }

private:
    PictureRef tuft_ = Picture("icons/skipnik-tuft");
    PictureRef daisy_ = Picture("icons/skipnik-daisy");
};

} // namespace

// The minus sets which way a positive angle leans. AddUpright passes a negative angle to get the
// opposite rotation, so both depend on this sign.
glm::quat Meadow::Tilt(float degrees) { return glm::angleAxis(glm::radians(-degrees), glm::vec3(1, 0, 0)); }

// A point z deep in the tilted plane appears only z * sin(tilt) higher, and dividing undoes that.
// At 30 degrees, something to be seen 1 above the origin lies 2 deep. The tilt must not be 0.
glm::vec3 Meadow::PointSeenAt(glm::vec2 seen) const { return {seen.x, 0, seen.y / std::sin(tilt_)}; }

// Cancels the plane's own rotation, which works only if the plane was turned by Tilt with the same
// angle that this Meadow was given.
SceneObject& Meadow::AddUpright(glm::vec2 seen) const {
    SceneObject& object = plane_.Add("Flat");
    object.transform().SetLocalPosition(PointSeenAt(seen));
    object.transform().SetLocalRotation(Tilt(-glm::degrees(tilt_)));
    return object;
}

// It stays at the plane's origin in depth, so that shapes of one order are drawn as they were added.
ShapeRenderer& Meadow::AddFlat(glm::vec2 seen, glm::vec2 size, int order, const ShapeLook& look) const {
    SceneObject& object = AddUpright({0, 0}).Add("Shape");
    object.transform().SetLocalPosition({seen, 0});
    return object.Add<ShapeRenderer>([&](ShapeRenderer& shape) {
        shape.size = size;
        shape.order = order;
        shape.look = look;
    });
}

void Meadow::AddOval(glm::vec2 seen, glm::vec2 size, int order, const Color& color, float edge) const {
    AddFlat(seen, size, order,
        {.kind = ShapeKind::Ellipse, .color = color, .outline = edge, .outlineColor = Look::ink});
}

SpriteRenderer& Meadow::AddFigure(const std::string& figure, glm::vec2 foot, float size) const {
    SceneObject& object = AddUpright(foot).Add(figure);
    // The foot is the point that is given, so the picture is raised by a little less than half its
    // size: 0.92 for a size of 2.
    object.transform().SetLocalPosition({0, 0.46f * size, 0});
    return object.Add<SpriteRenderer>([&](SpriteRenderer& sprite) {
        sprite.picture = Picture("icons/" + figure);
        sprite.size = glm::vec2(size);
    });
}

void Meadow::AddProp(const std::string& toy, glm::vec2 foot, float scale) const {
    AddToy(plane_, {.model = toy, .position = PointSeenAt(foot), .scale = scale, .pose = {}}).shadowRadius =
        toy == "fence" ? 0 : 0.48f;
}

// The step is also the scale of a panel. Feet begin at -halfLength and do not go past halfLength.
void Meadow::AddFence(float height, float halfLength) const {
    constexpr float panelWidth = 1.0f / 3;
    for (float x = -halfLength; x <= halfLength; x += panelWidth)
        AddProp("fence", {x, height}, panelWidth);
}

// Braces evaluate from left to right, so x is drawn before y. Another order of draws, or another
// seed, would give a different meadow.
void Meadow::AddTufts(const Rect& seen, int count) const {
    Random scatter(3); // the same meadow every time
    Tufts& tufts = AddUpright({0, 0}).Add<Tufts>();
    tufts.order = tuftOrder;
    for (int i = 0; i < count; ++i)
        tufts.positions.push_back(
            {scatter.Between(seen.min.x, seen.max.x), scatter.Between(seen.min.y, seen.max.y)});
}

Canvas& AddSignboard(SceneObject& parent, float height) {
    SceneObject& object = parent.Add("Signboard");
    // With no size, the rectangle's corners and middle coincide, and whatever is placed on it is
    // placed from the one point above the parent.
    UIRectangle::On(object).SetSize({0, 0});
    Canvas& canvas = object.Add<Canvas>([](Canvas& added) {
        added.space = CanvasSpace::World;
        added.order = signOrder;
    });
    object.transform().SetLocalPosition({0, height, 0});
    // Makes pixelsPerUnit pixels of the canvas as long as one unit of the parent.
    object.transform().SetLocalScale(glm::vec3(1 / pixelsPerUnit));
    object.Add<BillBoard>();
    return canvas;
}

UnlockProgress& UnlockProgress::AddTo(ElementParent parent) {
    // At 104 high with its middle 52 up, the panel stands with its lower edge on the parent's
    // middle.
    ShapeImage& panel =
        AddPanel(parent, {.cornerRadius = 34, .place = Center({0, 52}, {280, 104}), .name = "Progress"});
    UnlockProgress& progress = panel.object().Add<UnlockProgress>();
    progress.progressLabel =
        AddLabel(panel, {.text = "", .size = 38, .place = TopCenter({0, 10}, {250, 50}), .name = "Count"});
    progress.progressLabel->shrinksToFit = true;
    progress.progressBar =
        AddProgressBar(panel, {.color = Look::lime, .place = BottomCenter({0, 18}, {228, 20})});
    return progress;
}

// For 30 of 120 the label reads "30/120" and the bar is a quarter full. Beyond the goal the label
// goes on counting while the bar stays full. requiredJumps is a divisor and must be above 0.
void UnlockProgress::Show(int jumps, int requiredJumps) {
    const auto text = [this](int number) {
        return groupsDigits ? GroupedText(std::int64_t(number)) : std::to_string(number);
    };
    progressLabel->SetText(text(jumps) + "/" + text(requiredJumps));
    progressBar->fillAmount = std::clamp(float(jumps) / float(requiredJumps), 0.0f, 1.0f);
}

static ParticleSystem& BuildConfetti(SceneObject& object) {
    constexpr float seconds = 2;
    ParticleSystem& confetti = object.Add<ParticleSystem>();
    confetti.order = weatherOrder;
    confetti.burst = 50;
    confetti.colors = {Look::sun, Look::magenta, Look::lime, white, Look::record};
    confetti.direction = {40, 140};
    confetti.speed = {1.2f, 3};
    confetti.drag = 1.5f;
    confetti.gravity = {0, -2};
    confetti.size = {0.04f, 0.07f};
    // The longest life equals the delay before the object is destroyed below, so raising one
    // without the other would cut particles off.
    confetti.lifetime = {seconds / 2, seconds};
    confetti.endOpacity = 1;
    confetti.endSize = 0.3f;
    confetti.CallAfter(0, [] { PlaySound(Sound("applause-short")); });
    object.DestroyAfter(seconds);
    return confetti;
}

Template<ParticleSystem> ConfettiTemplate() { return {"Confetti", BuildConfetti}; }

} // namespace JumpRope
