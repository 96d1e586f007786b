/*
 * Moves the ground and the clouds past the flyers. Build places them for the wait before the
 * flight, Lower slides them to their flight heights, and Scroll then shifts them left frame by
 * frame. Ground pieces are reused in a ring, while clouds are created at the right and destroyed
 * at the left. The assets must exist before Build.
 */
#include "games/jump/starbloop/art/Scenery.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/jump/starbloop/Pipe.h"
#include "games/jump/starbloop/art/GameAssets.h"

#include <algorithm>

namespace FlappyJump {

constexpr float leftEdge = -16.0f / 9;
// With pieces 2.4 wide, a centre at -3 puts the right edge at -1.8, just past the left edge of the
// picture at -1.78, so no piece jumps while it can be seen.
constexpr float groundDestroyPositionX = -3;
constexpr float cloudSpawnPositionX = 3.2f;
constexpr float cloudSpawnPositionY = 1.6f;
constexpr float cloudDestroyPositionX = -3.2f;
constexpr float cloudIntervalSeconds = 6;
constexpr float cloudSpeedShare = 0.7f;

static float XOf(const Ref<Piece>& piece) { return piece->transform().position().x; }
static void SetX(const Ref<Piece>& piece, float x) {
    piece->transform().SetPosition({x, piece->transform().position().y, 0});
}

void Scenery::Build() {
    for (const Template<Piece>& ground : GameAssets::GetInstance().pfGrounds) {
        Piece& piece = ground.Instantiate(object());
        groundOriginalHeight_ = piece.size().y;
        // The list's size before the push is the piece's place in the row: widths of 2.4 give
        // centres at about -0.58, 1.82 and 4.22.
        piece.transform().SetPosition(
            {leftEdge + (float(groundList_.size()) + 0.5f) * piece.size().x, groundOriginalHeight_ / 2, 0});
        groundList_.push_back(piece);
    }

    Piece& cloud = AddCloud();
    cloud.transform().SetPosition({0, viewHeight + cloud.size().y / 2, 0});
}

Piece& Scenery::AddCloud() {
    const auto& clouds = GameAssets::GetInstance().pfClouds;
    return *cloudList_.emplace_back(clouds[Rng().Below(clouds.size())].Instantiate(object()));
}

void Scenery::Lower(float seconds) {
    for (const Ref<Piece>& cloud : cloudList_)
        Animate(PartOf(PositionOf(cloud->object()), 1), cloudSpawnPositionY, {.seconds = seconds});
    // Brings the top of the ground to playingGroundHeight, which is also the upper face of the
    // floor that flyers crash into.
    for (const Ref<Piece>& ground : groundList_)
        Animate(PartOf(PositionOf(ground->object()), 1), playingGroundHeight - groundOriginalHeight_ / 2,
            {.seconds = seconds});
}

void Scenery::Scroll(float speed) {
    ScrollGround(speed * Now().frameSeconds());
    // Clouds move at 0.7 of the ground's speed and so look farther away.
    ScrollClouds(cloudSpeedShare * speed * Now().frameSeconds());
}

// All pieces move before one is put behind the last, or a frame's way would be left open between them.
void Scenery::ScrollGround(float way) {
    for (const Ref<Piece>& piece : groundList_)
        SetX(piece, XOf(piece) - way);
    // The last piece is searched for anew each time, so two pieces that leave in one frame still
    // line up one behind the other.
    for (const Ref<Piece>& piece : groundList_)
        if (XOf(piece) < groundDestroyPositionX)
            SetX(piece, XOf(std::ranges::max(groundList_, {}, XOf)) + piece->size().x);
}

void Scenery::ScrollClouds(float way) {
    cloudSpawnTimer_ -= Now().frameSeconds();
    // The timer starts at 0, so the first scrolled frame already brings a cloud.
    if (cloudSpawnTimer_ < 0) {
        cloudSpawnTimer_ = cloudIntervalSeconds;
        AddCloud().transform().SetPosition({cloudSpawnPositionX, cloudSpawnPositionY, 0});
    }

    for (const Ref<Piece>& cloud : cloudList_) {
        SetX(cloud, XOf(cloud) - way);
        if (XOf(cloud) < cloudDestroyPositionX)
            cloud->object().Destroy();
    }
    // Removal waits until the loop is over, because erasing inside it would invalidate its
    // iterators.
    std::erase_if(cloudList_, [](const Ref<Piece>& cloud) { return cloud->object().IsMarkedAsDestroyed(); });
}

} // namespace FlappyJump
