/*
 * Plans one hop at a time towards the next item. Each call to Advise reads the level anew, then
 * answers for the air or for the ground. On the ground it picks the cheapest reachable ledge,
 * walks to the take-off, and there calls for the jump and remembers the hop. That hop is held
 * through the delay and the flight, and dropped on landing or when the flight no longer fits it.
 */
#include "games/jump/bunnyhop/demo/RouteFinder.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/tiles/TileMap.h"
#include "games/jump/bunnyhop/levels/JumpLevelGrid.h"
#include "games/jump/bunnyhop/levels/LevelGeometry.h"
#include "games/jump/bunnyhop/platforms/FragilePlatform.h"
#include "games/jump/bunnyhop/platforms/MovingPlatform.h"
#include "games/jump/bunnyhop/platforms/ZUPathMovement.h"
#include "games/jump/platformer/CharacterJump.h"
#include "games/jump/platformer/PickableItem.h"

#include <algorithm>

namespace BunnyHop {

constexpr float sameHeight = 0.06f;
constexpr float leastMargin = 0.1f;
constexpr float longestHop = 0.56f; // sideways
constexpr float flightSeconds = 0.6f;
constexpr float takeOffTolerance = 0.09f;
constexpr float searchStep = 0.04f;

static std::vector<Rect> BoxesOf(const TileMap& map) {
    const glm::vec2 origin = map.transform().position();
    std::vector<Rect> boxes = map.MergedBoxes();
    for (Rect& box : boxes)
        box = {box.min + origin, box.max + origin};
    return boxes;
}

// Follows a moving ledge through one turn at the end of its path. With 0.3 left to the right and a
// shift of 0.5, it comes back to 2 x 0.3 - 0.5 = 0.1.
float RouteFinder::Ledge::ShiftAfter(float seconds) const {
    const float shift = speed * seconds;
    if (shift > wayRight)
        return 2 * wayRight - shift;
    return shift < -wayLeft ? -2 * wayLeft - shift : shift;
}

float RouteFinder::Ledge::Nearest(float x, float secondsLater) const {
    const float middle = box.center().x + ShiftAfter(secondsLater);
    // A ledge narrower than two margins leaves no room, and the answer is its middle.
    const float room = std::max(0.0f, box.width() / 2 - margin);
    const float within = std::clamp(x, middle - room, middle + room);
    return std::clamp(within, ColumnMiddle(0), ColumnMiddle(columnCount - 1));
}

// How far the platform can still go left and right from where it is: at offset 0.2 on a path from
// -0.4 to 0.6 that is 0.6 and 0.4.
static std::pair<float, float> WaysToTheEnds(const Platformer::PathMovement& path) {
    const auto [first, last] =
        std::ranges::minmax(path.points, {}, [](const auto& point) { return point.offset.x; });
    return {path.offset().x - first.offset.x, last.offset.x - path.offset().x};
}

void RouteFinder::LookAt(JumpLevelGrid& level, glm::vec2 feet) {
    ledges_.clear();
    for (const Rect& box : BoxesOf(*level.staticPlatformTilemap))
        ledges_.push_back({box});
    // A fragile platform whose collider is off cannot carry the hero and is left out.
    for (const Ref<FragilePlatform>& fragile :
        level.fragilePlatformContainer->FindAllInChildren<FragilePlatform>())
        if (fragile->collider2D->IsEnabled())
            ledges_.push_back({fragile->collider2D->bounds()});
    for (const Ref<MovingPlatform>& moving :
        level.movingPlatformContainer->FindAllInChildren<MovingPlatform>()) {
        const auto [wayLeft, wayRight] = WaysToTheEnds(*moving->pathMovement);
        ledges_.push_back({BoxesOf(*moving->object().FindInChildren<TileMap>()).front(),
            moving->pathMovement->velocity().x, wayLeft, wayRight});
    }
    KeepFromEdges(edgeMargin);
    blocks_ = BoxesOf(*level.blockPlatformTilemap);

    // Items are in the order of their rows. What has been passed is given up.
    for (const auto& item : level.pickableItemsContainer->children()) {
        const Ref<Platformer::PickableItem> pickable = item->Find<Platformer::PickableItem>();
        // Set before the test, so that the last item remains the goal when all have been passed or
        // picked.
        goal_ = item->transform().position();
        if (goal_.y > feet.y - sameHeight && !(pickable && pickable->isPicked()))
            return;
    }
}

void RouteFinder::KeepFromEdges(float margin) {
    for (Ledge& ledge : ledges_)
        ledge.margin = margin;
}

RouteFinder::Advice RouteFinder::Advise(
    JumpLevelGrid& level, const Platformer::Character& hero, float jumpDelay) {
    const glm::vec2 feet = hero.transform().position();
    const Platformer::CharacterController& controller = hero.controller();
    LookAt(level, feet);
    if (!controller.IsGrounded()) {
        // From now on, touching the ground means that the hop is over, even if the time for the
        // jump has not run out.
        hasLeft_ = true;
        return {AdviseInTheAir(feet, controller)};
    }

    // The hero is still on the ground because the jump takes a while to come. With a delay of 0.3
    // the hop is kept for 0.6 seconds: 0.15 at the take-off, then already towards the landing.
    const double sinceAdvice = Now().gameSeconds() - hopStart_;
    if (hop_ && !hasLeft_ && sinceAdvice < jumpDelay + 0.3f)
        return {
            sinceAdvice < jumpDelay / 2 ? hop_->takeOff : hop_->landing}; // the body is slower than the eye
    hop_.reset();
    return AdviseOnTheGround(feet, hero.FindAbility<Platformer::CharacterJump>()->jumpHeight, jumpDelay);
}

RouteFinder::Advice RouteFinder::AdviseOnTheGround(glm::vec2 feet, float jumpHeight, float jumpDelay) {
    const auto distance = [feet](const Ledge& ledge) {
        return glm::distance(feet, {std::clamp(feet.x, ledge.box.min.x, ledge.box.max.x), ledge.top()});
    };
    // Takes the ledge nearest to the feet as the floor. It is a copy, which later changes to
    // ledges_ do not reach.
    Ledge floor = *std::ranges::min_element(ledges_, {}, distance);
    const bool isGoalHere =
        goal_.y < feet.y + rowHeight / 2 && floor.box.Grown(columnWidth).Contains({goal_.x, floor.top()});
    if (isGoalHere)
        return {goal_.x};

    std::optional<Hop> hop = BestHop(floor, feet, jumpHeight, jumpDelay);
    if (!hop) {
        // Second try, closer to the edges. The copy needs the smaller margin as well, since
        // KeepFromEdges changes only ledges_.
        KeepFromEdges(floor.margin = leastMargin);
        hop = BestHop(floor, feet, jumpHeight, jumpDelay);
    }
    // No way up for now: wait on this ledge, as near to the goal as it allows.
    if (!hop)
        return {floor.Nearest(goal_.x)};
    if (std::abs(hop->takeOff - feet.x) > takeOffTolerance)
        return {hop->takeOff};

    hop_ = hop;
    hopStart_ = Now().gameSeconds();
    hasLeft_ = false;
    return {hop->takeOff, true};
}

std::optional<RouteFinder::Hop> RouteFinder::BestHop(
    const Ledge& from, glm::vec2 feet, float jumpHeight, float jumpDelay) const {
    std::optional<Hop> best;
    for (const Ledge& to : ledges_) {
        // Only ledges clearly above the feet and clearly within the jump count: for a height of
        // 0.58, those 0.06 to 0.52 higher.
        if (to.top() < feet.y + sameHeight || to.top() > feet.y + jumpHeight - sameHeight)
            continue;
        // The extra step makes sure that the last column is tried; Nearest brings x back inside.
        for (float x = ColumnMiddle(0); x <= ColumnMiddle(columnCount - 1) + searchStep; x += searchStep) {
            Hop hop {.takeOff = from.Nearest(x, jumpDelay), .height = to.top()};
            // Take-off and landing are reckoned for different moments, because a moving ledge
            // travels on during the flight.
            hop.landing = to.Nearest(std::clamp(goal_.x, hop.takeOff - longestHop, hop.takeOff + longestHop),
                jumpDelay + flightSeconds);
            if (IsBlocked(hop, feet.y))
                hop.landing = to.Nearest(hop.takeOff, jumpDelay + flightSeconds); // the shortest way up
            const float way = std::abs(hop.landing - hop.takeOff);
            const bool passesGoal = goal_.y < to.top();
            // Lower is better. A landing 0.2 from the goal, 0.1 to walk, 0.4 across and 0.5 up
            // cost 0.4 + 0.06 + 0.24 - 0.5 = 0.2. Height is a gain up to the goal's level, and a
            // loss beyond it.
            hop.cost = 2 * std::abs(hop.landing - goal_.x) + 0.6f * std::abs(hop.takeOff - feet.x)
                + 1.5f * way * way + (passesGoal ? 1 : -1) * (to.top() - feet.y);
            if (way <= longestHop + searchStep && !IsBlocked(hop, feet.y) && (!best || hop.cost < best->cost))
                best = hop;
        }
    }
    return best;
}

bool RouteFinder::IsBlocked(const Hop& hop, float floor) const {
    constexpr float headroom = 0.8f, clearance = 0.2f;
    // The whole flight is taken as one box, widened by 0.2 on both sides. It starts a little above
    // the floor, so that what the hero stands on does not block it.
    const Rect flight {{std::min(hop.takeOff, hop.landing) - clearance, floor + sameHeight},
        {std::max(hop.takeOff, hop.landing) + clearance, floor + headroom}};
    return std::ranges::any_of(
        blocks_, [&](const Rect& block) { return !block.Intersection(flight).IsEmpty(); });
}

float RouteFinder::AdviseInTheAir(glm::vec2 feet, const Platformer::CharacterController& controller) {
    const float rise = std::max(0.0f, controller.velocity.y);
    // The height at which gravity will have used up the rise, v²/2g above the feet. In a fall this
    // is the height of the feet themselves.
    const float apex = feet.y + rise * rise / (2 * controller.gravity);
    if (hop_ && (apex < hop_->height || apex > hop_->height + 2 * rowHeight))
        hop_.reset(); // it has failed, or something else has taken over
    const bool isGoalOnTheWay = rise > 0 && goal_.y < apex + rowHeight;
    // An item below the landing is collected on the way up; after that the hero heads for the
    // ledge.
    if (hop_)
        return isGoalOnTheWay && goal_.y < hop_->height ? goal_.x : hop_->landing;
    if (isGoalOnTheWay)
        return goal_.x;

    // The highest ledge that can still be reached.
    float x = feet.x;
    float height = -1;
    // Without such a ledge within 0.28 to the side, the hero keeps its x.
    for (const Ledge& ledge : ledges_)
        if (ledge.top() <= apex && ledge.top() > height
            && std::abs(ledge.Nearest(feet.x) - feet.x) < longestHop / 2) {
            height = ledge.top();
            x = ledge.Nearest(feet.x);
        }
    return x;
}

} // namespace BunnyHop
