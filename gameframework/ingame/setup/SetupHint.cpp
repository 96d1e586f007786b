/*
 * Tells players who don't yet stand right what to do, in one short line of text, and plays a sound
 * when the set-up finds or loses them. The model judges each detection first and publishes who
 * passes; the hint keeps those answers and then looks at the same detection to choose a tip. The
 * choice goes from the whole group to the one player who needs help, and from there to the nearest
 * box still free. During calibration a tip must be wanted for a while before it replaces another,
 * whereas a change to Stablizing shows its own at once.
 */
#include "gameframework/ingame/setup/SetupHint.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/setup/GameSetupBox.h"
#include "gameframework/ingame/setup/GameSetupViewModel.h"
#include "gameframework/kit/standing/ApparentDistance.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <algorithm>

using SetupStage = GameSetupViewModel::SetupStage;

// Keeps the text from flickering when a body wavers at an edge. A tip first wanted at 10.0 s
// replaces the shown one at the first detection from 10.8 s on, if no other was wanted in between.
constexpr double secondsUntilChange = 0.8;

namespace {

// Places are in the container, from its top left corner, y down.
struct Box {
    Rect place;
    bool isForFullBody = true;
    // Compared with the player's apparent distance; a larger one brings the tip to come nearer.
    float farthest = 0;
};

struct Player {
    Rect body;               // as much of it as counts
    bool isComplete = false; // all of that is seen
    float distance = 0;
};

// Joins the boxes of the parts that count into one body. Scale is pixels of the frame per unit of
// the container: with a frame 144 high and a container 720 high it is 0.2, and pixel 100 lands at
// 500.
Player LookAt(const Pose& pose, bool isFullBody, float scale, float frameHeight) {
    std::vector<std::optional<cv::Rect2d>> parts {pose.headBox, pose.handBoxes[0], pose.handBoxes[1]};
    if (isFullBody)
        parts.insert(parts.end(), {pose.estBox, pose.shoeBoxes[0], pose.shoeBoxes[1]});
    Player player {.isComplete = true, .distance = ApparentDistance(pose, frameHeight)};
    // Starts empty, and a union with an empty rectangle gives the other one, so the first part
    // found sets the body and the corner at 0, 0 doesn't stretch it.
    cv::Rect2d body;
    for (const std::optional<cv::Rect2d>& part : parts) {
        player.isComplete &= part.has_value();
        if (part)
            body |= *part;
    }
    player.body =
        Rect::FromSize(glm::vec2(body.x, body.y) / scale, glm::vec2(body.width, body.height) / scale);
    return player;
}

// The picture is a mirror: what is left on the screen is at the player's left.
std::string KeyFor(const Player& player, const Box& box) {
    const Rect& body = player.body;
    // The order of the checks decides which tip wins. A player beside the box is sent sideways
    // first, since distance and fit matter little until the body is in front of it.
    if (body.center().x < box.place.min.x)
        return "setup_tip_step_right";
    if (body.center().x > box.place.max.x)
        return "setup_tip_step_left";
    if (player.distance > box.farthest)
        return "setup_tip_come_nearer";
    // For a box 100 wide and 200 high the room is 97 by 194, and the feet must end within 194 of
    // its top.
    const glm::vec2 room = box.place.size() * 0.97f; // a body that just fits hardly ever does
    if (body.width() > room.x || body.height() > room.y || body.max.y > box.place.min.y + room.y)
        return box.isForFullBody ? "setup_tip_feet_in_box" : "setup_tip_hands_in_box";
    // The height is known to fit by now, so a head above the box means a body that is too high up,
    // not too large.
    if (body.min.y < box.place.min.y)
        return "setup_tip_head_in_box";
    // The centre is within the box here, so it is an outer part, such as a hand, that sticks out
    // at the side.
    if (body.min.x < box.place.min.x)
        return "setup_tip_step_right";
    if (body.max.x > box.place.max.x)
        return "setup_tip_step_left";
    // The body fits and yet the model hasn't passed it, which leaves parts that aren't seen well
    // enough as the likeliest cause.
    return box.isForFullBody ? "setup_tip_show_hands_and_feet" : "setup_tip_show_hands";
}

std::string ChooseKey(
    const GameSetupViewModel& model, const PoseDetection& detection, const std::vector<bool>& passing) {
    std::vector<Box> freeBoxes;
    for (const Ref<GameSetupBox>& box : model.boxes)
        freeBoxes.push_back({box->PlaceIn(*model.containerRect), box->useFullBody, box->farthest});
    // The first box decides for all players which parts of the body count.
    const bool isFullBody = !freeBoxes.empty() && freeBoxes.front().isForFullBody;
    const float scale = detection.frameSize.y / model.containerRect->size().y;

    std::size_t playerCount = 0;
    std::optional<Player> nextPlayer; // who doesn't stand right
    for (std::size_t i = 0; i < model.boxes.size(); ++i) {
        const PlayerPose* pose = detection.GetPlayerPose(int(i));
        if (!pose)
            continue;
        ++playerCount;
        const Player player = LookAt(*pose->pose, isFullBody, scale, detection.frameSize.y);
        // A passing player takes away the box around the body's centre. The tip is chosen after
        // the loop, so that players with a higher index have taken theirs too.
        if (passing[i])
            std::erase_if(
                freeBoxes, [&](const Box& box) { return box.place.Contains(player.body.center()); });
        else if (!nextPlayer)
            nextPlayer = player;
    }

    if (playerCount == 0)
        return "setup_tip_come_in";
    // All who are seen stand right, but calibration goes on. With 1 player for 2 boxes one is
    // free; with 2 players they must be sharing a box.
    if (!nextPlayer)
        return playerCount < model.boxes.size() ? "setup_tip_box_is_free" : "setup_tip_one_in_each_box";
    // The search below needs at least one box, as its result is dereferenced.
    if (freeBoxes.empty())
        return "setup_tip_one_in_each_box";
    // Nearest counts sideways only: for a body at 400 and boxes centred at 300 and 700 the gaps
    // are 100 and 300, so the first is taken.
    return KeyFor(*nextPlayer, *std::ranges::min_element(freeBoxes, {}, [&](const Box& box) {
        return std::abs(box.place.center().x - nextPlayer->body.center().x);
    }));
}

} // namespace

void SetupHint::Follow(const std::shared_ptr<GameSetupViewModel>& model) {
    // Replacing the lifetime ends the subscriptions to the model followed before.
    following_ = Lifetime();
    // The model's boxes must be set by now and keep their number, because ChooseKey reads one
    // answer for each box.
    passing_.assign(model->boxes.size(), false);
    model->bodyInfo.Subscribe(following_, [this](int playerIndex, glm::vec2, glm::vec2, bool isPassing) {
        // A player tried on several boxes is answered several times; the last answer stays.
        if (playerIndex < int(passing_.size()))
            passing_[std::size_t(playerIndex)] = isPassing;
    });
    model->setupStage.Subscribe(
        following_, [this, last = SetupStage::Initializing](SetupStage stage) mutable {
            if (stage == SetupStage::Stablizing) {
                Show("setup_tip_stay_there");
                PlaySound(Sound("body-found"));
            } else if (stage == SetupStage::Calibrating && last == SetupStage::Stablizing) {
                PlaySound(Sound("body-lost"));
            }
            // Must come after the comparison above, which needs the stage before this one.
            last = stage;
        });
    // It hears of a detection after the model, which has judged it by then.
    model->cvDetectionManager->capturePoseDetection.Subscribe(
        following_, [this, followed = std::weak_ptr(model)](const PoseDetection& detection) {
            // The model is held weakly, so the hint doesn't keep it alive, and detections that
            // come after its end are passed over.
            if (const auto present = followed.lock())
                HandlePoseDetection(*present, detection);
        });
}

void SetupHint::HandlePoseDetection(const GameSetupViewModel& model, const PoseDetection& detection) {
    // A detection that completes the calibration has already moved the stage on, so the tip to
    // stay there isn't overwritten by it.
    if (model.setupStage.value() != SetupStage::Calibrating)
        return;
    const double now = Now().gameSeconds();
    const std::string key = ChooseKey(model, detection, passing_);
    // The exchange stores the new key and gives back the old one, so the clock restarts just when
    // the wanted tip changes.
    if (key != std::exchange(wantedKey_, key))
        wantedSince_ = now;
    // The very first tip needn't wait, as nothing is shown that it could replace.
    if (key != shownKey_ && (shownKey_.empty() || now - wantedSince_ >= secondsUntilChange))
        Show(key);
}

void SetupHint::Show(const std::string& key) {
    // Kept for tips of a stage as well, so that the next detection compares its wish with what is
    // really on the screen.
    shownKey_ = key;
    object().Find<Label>()->Follow(Localized(key));
}
