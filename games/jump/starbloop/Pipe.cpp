/*
 * Builds one pylon and moves it. The pieces are placed by their distance from the edge of the
 * picture, and root_ turns that into world heights: for a top pylon 0.5 high it stands at 2 with a
 * scale of -1, so the gap begins at 1.5.
 */
#include "games/jump/starbloop/Pipe.h"

#include "engine/core/Time.h"
#include "games/jump/starbloop/art/GameAssets.h"

namespace FlappyJump {

static void Raise(Piece& piece, float height) { piece.transform().SetLocalPosition({0, height, 0}); }

// A top pipe is a bottom one that hangs from the upper edge, mirrored.
Pipe::Pipe(SceneObject& parent, float height, float x, bool isBottom)
    : root_(parent.Add("Pipe")), isBottom_(isBottom), gapEdge_(isBottom ? height : viewHeight - height) {
    root_->transform().SetPosition({x, isBottom ? 0 : viewHeight, 0});
    root_->transform().SetLocalScale({1, isBottom ? 1 : -1, 1});

    const GameAssets& assets = GameAssets::GetInstance();
    Piece& light = assets.pfPipeHeadLight.Instantiate(*root_);
    Piece& body = assets.pfPipeBody.Instantiate(*root_);
    Piece& head = assets.pfPipeHead.Instantiate(*root_);
    Piece& base = assets.pfPipeBase.Instantiate(*root_);
    Raise(head, height - head.size().y / 2);
    Raise(light, height + light.size().y / 2);
    // The body stays centred on the edge of the picture, so half of it is out of view and the rest
    // ends in the middle of the head: height 0.5 and a head of 0.1 give a size of 0.9, of which
    // 0.45 shows.
    body.SetSize({body.size().x, 2 * height - head.size().y});
    Raise(base, playingGroundHeight + base.size().y / 2);
    base.object().SetActive(isBottom);
}

void Pipe::Move(float speed) {
    root_->transform().SetPosition(
        root_->transform().position() - glm::vec3(speed * Now().frameSeconds(), 0, 0));
}

} // namespace FlappyJump
