/*
 * Leads the player through three stages: stand in the frame, raise a hand, ready. Each captured
 * pose goes to ValidatePoseIfNeeded and ValidateHandIfNeeded, which act only in their own stage,
 * count good frames and move stage_ on. StageChanged reacts to stage_ alone, fading the messages
 * and starting CompleteAsync at the end, so development keys can set a stage just as the poses do.
 * Beside this, CheckForError watches the connection, and OnFrame keeps the line and the hand mark
 * aligned with the video.
 */
#include "games/pong/setup/VidirIrorSetupBodyAndHandView.h"

#include "engine/async/Stream.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/VirtualPlayers.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "foundation/analytics/PongEvents.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/kit/hud/Hud.h"
#include "games/pong/PongText.h"
#include "games/pong/setup/VidirIrorSetupManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/body/PoseHelpers.h"

namespace VidirIror {

// Chest, nose, eyes, shoulders and hips.
static const std::vector<int> requiredNodeIndexes = {1, 0, 15, 14, 5, 2, 11, 8};

// Both anchors are the same point, so the element keeps its size and sits at a fraction of its
// parent: {0.5, 0.5} is the middle.
static Place At(glm::vec2 fraction, glm::vec2 size) {
    return {.anchorMin = fraction, .anchorMax = fraction, .size = size};
}

// Null if there is no player at index 0. The pose is borrowed from the detection and must not be
// kept beyond the callback.
static const Pose* FirstPlayer(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    return player ? &*player->pose : nullptr;
}

void VidirIrorSetupBodyAndHandView::OnCreated() {
    VidirIrorSetupView::OnCreated();
    // Bound to the view itself and so made once, unlike the pose subscription, which OnPresented
    // makes anew for each presentation.
    Values(stage_).Changes().Subscribe(*this, [this](Stage stage) { StageChanged(stage); });
}

void VidirIrorSetupBodyAndHandView::Build() {
    dimmer_ =
        AddPanel(*this, {.color = Look::ink.WithAlpha(defaultDim), .cornerRadius = 0, .name = "Dimmer"});
    // Parent of everything that must line up with the video. The ratio is a first value, which
    // OnFrame replaces by that of the real frame.
    picture_ = AddGroup(*this, {.name = "Picture"}).object().Add<AspectRatioFitter>();
    picture_->aspectRatio = 16.0f / 9;
    AddMessages();
    handMark_ = AddFrame(*picture_,
        {.color = Look::sun, .cornerRadius = 36, .place = Center({}, {176, 132}), .name = "HandMark"});
    AddBackButton("close");
}

void VidirIrorSetupBodyAndHandView::AddMessages() {
    const auto addMessage = [this](const char* name) -> UIRectangle& {
        UIRectangle& group = AddGroup(*picture_, {.name = name});
        // The position in messages_ is read as a Stage in StageChanged, so the addMessage calls
        // must follow the order of that enum. Each message starts invisible and is faded in by its
        // stage.
        messages_.push_back(
            group.object().Add<GroupOpacity>([](GroupOpacity& opacity) { opacity.alpha = 0; }));
        return group;
    };
    const auto addHint = [](UIRectangle& message, const char* key) {
        AddPill(message,
            {.text = PongText(key),
                .size = Look::headingText,
                .height = Hud::height,
                .inside = Look::buttonGap,
                .place = BottomCenter({0, 270})});
    };

    UIRectangle& body = addMessage("ValidPose");
    // Spans the rectangle that ValidatePoseIfNeeded tests, given as fractions of the picture, but
    // is drawn lower by Look::safeY.
    AddFrame(body,
        {.color = Look::sun,
            .place = {.anchorMin = setupRectCenter - setupRectSize / 2.0f,
                .anchorMax = setupRectCenter + setupRectSize / 2.0f,
                .size = {0, -Look::safeY}}});
    addHint(body, "vidir_iror_step_into_frame");

    UIRectangle& hand = addMessage("RaiseHand");
    handLine_ = AddGroup(hand, {.name = "Line"});
    constexpr int dashCount = 24;
    for (int dash = 0; dash < dashCount; ++dash) {
        // Centres the dashes in 24 equal parts of the line: the first at 0.5 / 24, about 0.02, the
        // last at 23.5 / 24, about 0.98.
        ShapeImage& line = AddPanel(*handLine_,
            {.color = white,
                .place = At({(float(dash) + 0.5f) / dashCount, 0.5f}, {44, Look::courtLineWidth})});
        line.look.outline = Look::casing;
        line.look.outlineColor = Look::ink;
    }
    for (const float side : {-1.0f, 1.0f}) {
        UIImage& figure = AddPicture(*handLine_,
            {.picture = Picture("icons/raised-hand"),
                .place = At({0.5f + 0.2f * side, 0.5f + 0.14f}, {240, 240})});
        // One picture serves for both hands: the one at 0.3 of the width is mirrored by a scale of
        // -1, the one at 0.7 is not.
        figure.transform().SetLocalScale({side, 1, 1});
    }
    addHint(hand, "vidir_iror_raise_hand");

    AddPill(addMessage("Ready"),
        {.text = PongText("vidir_iror_ready"),
            .size = Look::titleText,
            .color = Look::ink,
            .background = Look::lime,
            .height = 260,
            .inside = 110,
            .place = Center()});
}

void VidirIrorSetupBodyAndHandView::OnPresented(const CancellationToken& presentation) {
    // Stored before the stage is set, because StageChanged has no token of its own and hands this
    // one to CompleteAsync.
    presented_ = presentation;
    VirtualPlayers::Current().playingHand.reset();
    // The view can be presented again, so the counts and the line start afresh.
    validPoseCount_ = validLeftHandCount_ = validRightHandCount_ = 0;
    handLineHeight_ = validHandHeight;
    stage_.Set(Stage::WaitForValidPose);
    setupManager->arGameCore->didCapturePose.Subscribe(presentation, [this](const PoseDetection& detection) {
        ValidatePoseIfNeeded(detection);
        ValidateHandIfNeeded(detection);
    });
    Forget(HandleDevelopmentKeys(presentation));
    Forget(CheckForError(presentation));
}

void VidirIrorSetupBodyAndHandView::OnFrame() {
    const glm::vec2 pictureSize = setupManager->arGameCore->videoFrameTransform->size();
    picture_->aspectRatio = pictureSize.x / pictureSize.y;
    const glm::vec2 shownSize = UIRectangle::On(picture_->object()).size();
    handLine_->SetAnchoredPosition({0, handLineHeight_ * shownSize.y});

    std::optional<glm::vec2> hand;
    // The mark needs a chosen hand and a follower for it; without either it is hidden.
    if (stage() == Stage::Ready && validHand_ < poseNodeFollowers.size())
        hand = poseNodeFollowers[validHand_]->position();
    handMark_->object().SetActive(hand.has_value());
    if (hand)
        handMark_->rectangle().SetAnchoredPosition(*hand * shownSize);
}

// The choice of hand does not outlive the view.
void VidirIrorSetupBodyAndHandView::OnDestroyed() { VirtualPlayers::Current().playingHand.reset(); }

void VidirIrorSetupBodyAndHandView::ValidatePoseIfNeeded(const PoseDetection& detection) {
    const Pose* pose = FirstPlayer(detection);
    if (stage() != Stage::WaitForValidPose || !pose)
        return;
    const std::optional<cv::Rect2d> body = PoseHelpers::ComputePoseRect(*pose, requiredNodeIndexes);
    // The set-up rectangle is in fractions and the pose in pixels of the frame: a centre of {0.5,
    // 0.5} in a frame of 1280 x 720 becomes {640, 360}.
    const Rect area =
        Rect::FromCenter(setupRectCenter * detection.frameSize, setupRectSize * detection.frameSize);
    // Two opposite corners inside the area mean that the whole body rectangle is inside. No
    // rectangle at all counts as a miss.
    if (!body || !area.Contains({body->x, body->y}) || !area.Contains({body->br().x, body->br().y}))
        return;
    // A miss does not reset the count, so the good frames need not follow each other.
    if (++validPoseCount_ >= validPoseRequirement)
        stage_.Set(Stage::WaitForValidHand);
}

// A child far away cannot reach the usual height, but everybody can reach above the own nose. The other hand
// may be held before the face, and a wrist that isn't seen stands at the top of the picture.
void VidirIrorSetupBodyAndHandView::ValidateHandIfNeeded(const PoseDetection& detection) {
    const Pose* pose = FirstPlayer(detection);
    if (stage() != Stage::WaitForValidHand || !pose)
        return;
    // Lowers the line to the nose if that is below the usual height. Pixels count downwards: a
    // nose at 288 of 720 gives 0.5 - 0.4 = 0.1, and the threshold below becomes (0.5 - 0.1) * 720
    // = 288 again. If the nose is not detected, the last height stays.
    if (fitsThePlayer && pose->Nose().isDetected)
        handLineHeight_ = std::min(validHandHeight, 0.5f - float(pose->Nose().y) / detection.frameSize.y);
    const float threshold = (0.5f - handLineHeight_) * detection.frameSize.y;
    const auto isRaised = [&](const PoseNode& wrist, const PoseNode& other) {
        const bool isLower = other.isDetected && other.y < wrist.y;
        return float(wrist.y) < threshold && (!fitsThePlayer || (wrist.isDetected && !isLower));
    };
    validLeftHandCount_ += isRaised(pose->LeftWrist(), pose->RightWrist());
    validRightHandCount_ += isRaised(pose->RightWrist(), pose->LeftWrist());
    // It is the lead of one hand over the other that counts, so frames with both hands up change
    // nothing. With a requirement of 10, counts of 14 and 3 are enough, 13 and 3 are not.
    if (std::abs(validLeftHandCount_ - validRightHandCount_) > validHandRequirement) {
        // The index of the hand's follower in poseNodeFollowers: 1 for the pose's left wrist, 0
        // for its right.
        validHand_ = validLeftHandCount_ > validRightHandCount_ ? 1 : 0;
        stage_.Set(Stage::Ready);
    }
}

void VidirIrorSetupBodyAndHandView::StageChanged(Stage newStage) {
    const TweenOptions fade {.seconds = stageTransitionDuration, .easing = Easing::InOutQuadratic};
    Animate(AlphaOf(*dimmer_), newStage == Stage::Ready ? readyDim : defaultDim, fade);
    // Fades all messages at each change, one towards 1 and the others towards 0, so a stage may
    // also be skipped.
    for (std::size_t index = 0; index < messages_.size(); ++index)
        Animate(PropertyOf(*messages_[index], &GroupOpacity::alpha), Stage(index) == newStage ? 1 : 0, fade);

    if (newStage == Stage::WaitForValidPose) {
        Analytics::TrackVidirIrorStartSetupBody();
    } else if (newStage == Stage::WaitForValidHand) {
        Analytics::TrackVidirIrorStartSetupHand();
    } else {
        Analytics::TrackVidirIrorSetupReady();
        Forget(CompleteAsync(presented_));
    }
}

Task<void> VidirIrorSetupBodyAndHandView::CompleteAsync(CancellationToken) {
    setupManager->arGameCore->audioSourceManager->soundEffect->PlayOnce(Sound("ready"));
    // Leaves only the follower of the chosen hand active.
    for (std::size_t index = 0; index < poseNodeFollowers.size(); ++index)
        poseNodeFollowers[index]->object().SetActive(index == validHand_);
    using virtualplayer::Side; // the pose is that of a mirror image
    // The pose's left wrist gave index 1, which therefore means the player's right hand.
    VirtualPlayers::Current().playingHand = validHand_ == 0 ? Side::Left : Side::Right;
    co_await Delay(transitionToCompleteDelay);
    actions.Publish(Action::Next);
}

// Friends are in their room by now. Strangers are looked for only afterwards.
Task<void> VidirIrorSetupBodyAndHandView::CheckForError(CancellationToken) {
    using enum PhotonConnectionState;
    // Without an online opponent there is no connection whose loss could matter.
    if (!setupConfig().isPlayOnline() || setupConfig().isOpponentReplacedByComputer)
        co_return;
    // Friends must stay in WaitingForAnnounceReady, while for strangers both Connecting and
    // Connected are fine, since their search has not begun.
    const auto isWrong = [isWithFriends = setupConfig().isPlayWithFriends()](PhotonConnectionState state) {
        return isWithFriends ? state != WaitingForAnnounceReady : state != Connecting && state != Connected;
    };
    co_await Until([this, isWrong] { return isWrong(connectionManager().state().value()); });
    actions.Publish(Action::ConnectionError);
}

// S skips all of it, as in the set-up of every game.
Task<void> VidirIrorSetupBodyAndHandView::HandleDevelopmentKeys(CancellationToken presentation) {
    // The stage is checked again after the wait, because a pose may have moved it on before the
    // key came. Space goes one stage further; S goes straight to Ready.
    while (stage() != Stage::Ready) {
        const Key key = co_await NextDevelopmentKey({Key::Space, Key::S, Key::E}, presentation);
        if (key == Key::E) {
            actions.Publish(Action::ConnectionError);
        } else if (key == Key::Space && stage() == Stage::WaitForValidPose) {
            Analytics::TrackVidirIrorEndSetupBody();
            stage_.Set(Stage::WaitForValidHand);
        } else if (stage() != Stage::Ready) {
            Analytics::TrackVidirIrorEndSetupHand();
            stage_.Set(Stage::Ready);
        }
    }
}

} // namespace VidirIror
