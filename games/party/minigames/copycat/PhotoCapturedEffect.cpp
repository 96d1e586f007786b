/*
 * Builds a polaroid from panels, a picture and a label, and fills it in for one player.
 * BuildPolaroid stores the parts in the component's fields, which SetConfig needs, so a polaroid
 * is instantiated first and configured then.
 */
#include "games/party/minigames/copycat/PhotoCapturedEffect.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "games/party/art/Effects.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/Players.h"

#include <fmt/format.h>

namespace Bomblin::CopyCat {

static PhotoCapturedEffect& BuildPolaroid(SceneObject& object) {
    PhotoCapturedEffect& polaroid = object.Add<PhotoCapturedEffect>();
    Canvas& canvas = AddScreen(object, {.order = DrawOrder::scores - 1, .referenceResolution = {1024, 576}});
    // A canvas in camera space needs a camera, which the template can't know. SetConfig supplies
    // it.
    canvas.space = CanvasSpace::Camera;
    polaroid.cameraSpaceCanvas = canvas;

    // The group carries the offset of -40, so that SetConfig can set the paper's own position
    // without losing it.
    ShapeImage& paper = AddPanel(AddGroup(canvas, {.place = Center({0, -40})}),
        {.color = white, .cornerRadius = 10, .place = Center({}, {299, 395})});
    polaroid.frame = paper.rectangle();
    polaroid.imageContainer =
        AddPicture(paper, {.fit = ImageFit::Stretch, .place = TopCenter({0, 16}, {267, 300})});
    polaroid.textMesh = AddLabel(paper, {.text = "", .size = 64, .place = BottomStrip(79)});

    // A child of the paper, so it moves and tilts along. Its color waits for SetConfig, as it
    // depends on the player.
    ShapeImage& tape = AddPanel(paper, {.cornerRadius = 4, .place = TopCenter({0, -14}, {96, 30})});
    tape.look.outline = 3;
    tape.look.outlineColor = Look::ink;
    polaroid.tape = tape;
    return polaroid;
}

Template<PhotoCapturedEffect> PhotoCapturedEffect::StandardTemplate() { return {"Polaroid", BuildPolaroid}; }

void PhotoCapturedEffect::SetConfig(const PhotoCapturedEffectConfig& config) const {
    const float side = SideOf(config.playerIndex);
    cameraSpaceCanvas->camera = config.camera;
    imageContainer->picture = config.imageTexture;
    // A side of 1 gives x 200 and an angle of -14, a side of -1 gives -200 and 14, so the two
    // polaroids lean as mirror images.
    frame->SetAnchoredPosition({side * 200, 0});
    frame->transform().SetLocalAngle(-side * 14);
    if (tape)
        tape->color = PlayerColor(config.playerIndex);
    textMesh->SetText(fmt::format("{}%", config.score));
    textMesh->color = config.isWinner ? winnerTextColor : loserTextColor;
}

void PhotoCapturedEffect::OnStart() {
    PopIn(frame->object(), 1.4f, 0.3f);
    PlaySound(Sound("pop-2"));
}

} // namespace Bomblin::CopyCat
