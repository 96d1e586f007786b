#include "SceneMaker.h"

#include "engine/camera/virtualplayer/Room.h"

#include <glm/gtc/quaternion.hpp>
#include <opencv2/imgcodecs.hpp>
#include <opencv2/imgproc.hpp>
#include <stdexcept>

namespace {

constexpr int detectorSize = 128;
constexpr int pictureWidth = 640, pictureHeight = 360;
constexpr float photoExcess = 1.6f; // photos are kept larger than the picture, which shows a part of them
constexpr int coarseHeight = 144;   // of the frames in which the application looks for balls
constexpr float inchesPerMetre = 39.37f;
constexpr float regionHeight = 67 * 1.8f / inchesPerMetre; // metres at the player that the detector sees
constexpr int roomCount = 30;

// Red, green and blue of a picture that also has opacity.
cv::Mat WithoutOpacity(Image& picture) {
    cv::Mat result;
    cv::cvtColor(cv::Mat(picture.size().y, picture.size().x, CV_8UC4, picture.bytes().data()), result,
        cv::COLOR_RGBA2RGB);
    return result;
}

cv::Scalar ToScalar(glm::vec3 color) { return cv::Scalar(color.r, color.g, color.b) * 255; }

// Black where the square leaves the frame.
cv::Mat Cut(const cv::Mat& frame, const cv::Rect& square) {
    cv::Mat result = cv::Mat::zeros(square.size(), frame.type());
    cv::Rect inside = square & cv::Rect({0, 0}, frame.size());
    frame(inside).copyTo(result(inside - square.tl()));
    return result;
}

} // namespace

struct SceneMaker::Set {
    Set(const CameraView& view, const Light& light)
        : view(view), person(view, light, {pictureWidth, pictureHeight}) {}

    CameraView view;
    cv::Mat background;
    Mesh person;
    glm::vec3 middle {}; // of the person, or of the ball alone
    Ball ball;
    glm::vec3 ballSpeed {};
    float exposure = 0; // seconds

    // In pixels of the picture.
    float BallSize() const {
        return ball.radius * pictureHeight / (view.halfHeight * (view.distance - ball.center.z));
    }

    struct Finger {
        cv::Point from, to;
        int width;
        cv::Scalar color;
    };
    std::vector<Finger> fingers;
};

SceneMaker::SceneMaker(const std::vector<std::string>& photoFiles) {
    for (BodyShape shape : {woman, man}) {
        bodies_.push_back(std::make_shared<Body>(shape));
        shape.limbs *= 1.35f; // muscles, or thick sleeves
        bodies_.push_back(std::make_shared<Body>(shape));
    }
    for (const std::string& file : photoFiles) {
        cv::Mat photo = cv::imread(file, cv::IMREAD_UNCHANGED);
        if (photo.empty())
            throw std::runtime_error("Can't read " + file);
        if (photo.channels() == 4) {
            cv::cvtColor(photo, photo, cv::COLOR_BGRA2RGBA);
            things_.push_back(photo);
            continue;
        }
        photo = cv::imread(file);
        double scale =
            photoExcess * std::max(1.0 * pictureWidth / photo.cols, 1.0 * pictureHeight / photo.rows);
        cv::resize(photo, photo, {}, scale, scale, scale < 1 ? cv::INTER_AREA : cv::INTER_LINEAR);
        cv::cvtColor(photo, photo, cv::COLOR_BGR2RGB);
        photos_.push_back(photo);
    }
    for (int i = 0; i < roomCount; ++i) {
        Image room = PaintRoom(
            {Between(2, 4.2f), Between(0.7f, 1.35f), Between(0.38f, 0.5f)}, {pictureWidth, pictureHeight});
        rooms_.push_back(WithoutOpacity(room));
    }
}

glm::mat3 SceneMaker::Turn() {
    return glm::mat3_cast(glm::quat(glm::vec3(Between(-3, 3), Between(-3, 3), Between(-3, 3))));
}

Light SceneMaker::MakeLight() {
    Light light;
    light.towardsLamp = glm::normalize(glm::vec3(Between(-1, 1), Between(0, 1.2f), Between(-0.5f, 1)));
    light.lamp = Between(0.1f, 0.9f);
    light.elsewhere = 1.1f - light.lamp;
    return light;
}

Print SceneMaker::MakePrint(float detail) { return {Color(), detail * Color(-1, 1), detail * Color(-1, 1)}; }

cv::Mat SceneMaker::Background() {
    cv::Mat background;
    if (Chance(0.3f)) {
        cv::Mat room = rooms_[Below(roomCount)], channels[3];
        cv::split(room, channels);
        std::shuffle(channels, channels + 3, random_);
        cv::merge(channels, 3, background);
        cv::multiply(background, ToScalar(Color(0.5f, 1.15f)) / 255, background);
    } else {
        const cv::Mat& photo = photos_[Below(static_cast<int>(photos_.size()))];
        float scale = Between(1, photoExcess);
        cv::Size size(static_cast<int>(scale * pictureWidth), static_cast<int>(scale * pictureHeight));
        cv::Rect place({Below(photo.cols - size.width + 1), Below(photo.rows - size.height + 1)}, size);
        cv::resize(photo(place), background, {pictureWidth, pictureHeight}, 0, 0, cv::INTER_AREA);
    }
    if (Chance(0.5f))
        cv::flip(background, background, 1);
    return background;
}

// What is as large as a ball, but none.
void SceneMaker::AddThings(cv::Mat& background) {
    for (int i = Below(4); i > 0; --i) {
        if (things_.empty() || Chance(0.3f)) {
            AddShape(background, {Between(0, pictureWidth), Between(0, pictureHeight)});
        } else {
            AddThing(background);
        }
    }
}

void SceneMaker::AddShape(cv::Mat& background, cv::Point2f place) {
    float size = Between(12, 60);
    cv::Scalar color = ToScalar(Color());
    if (Chance(0.5f)) {
        cv::ellipse(background, {place, {size, size * Between(0.25f, 0.6f)}, Between(0, 180)}, color,
            cv::FILLED, cv::LINE_AA);
    } else {
        cv::Point2f corners[4];
        cv::RotatedRect(place, {size, size * Between(0.4f, 1)}, Between(0, 90)).points(corners);
        cv::fillConvexPoly(background, std::vector<cv::Point>(corners, corners + 4), color, cv::LINE_AA);
    }
}

// What shows between legs and arms is cut to round patches by them.
void SceneMaker::AddClutterBehindPerson(Set& set) {
    for (int i = Below(7); i > 0; --i) {
        glm::vec3 behind = set.middle + glm::vec3(Between(-0.4f, 0.4f), Between(-0.7f, 0.3f), 0);
        glm::vec2 place = set.view.PicturePoint(behind) * glm::vec2(pictureWidth, pictureHeight);
        AddShape(set.background, {place.x, place.y});
    }
}

void SceneMaker::AddThing(cv::Mat& background) {
    cv::Mat thing = things_[Below(static_cast<int>(things_.size()))];
    double scale = Between(15, 120) / std::max(thing.cols, thing.rows);
    cv::resize(thing, thing, {}, scale, scale, cv::INTER_AREA);
    cv::Rect place({Below(pictureWidth - thing.cols), Below(pictureHeight - thing.rows)}, thing.size());
    cv::Mat colors, cover;
    cv::cvtColor(thing, colors, cv::COLOR_RGBA2RGB);
    cv::extractChannel(thing, cover, 3);
    colors.copyTo(background(place), cover > 127);
}

Ball SceneMaker::MakeBall() {
    Ball ball;
    ball.turn = Turn();
    ball.gloss = Between(0, 0.25f);
    ball.radius = Between(0.105f, 0.123f);
    float kind = Between(0, 1);
    if (kind < 0.5f) {
        ball.color = ball.secondColor =
            glm::vec3(Between(0.70f, 0.90f), Between(0.32f, 0.50f), Between(0.08f, 0.26f))
            * Between(0.6f, 1.1f);
        ball.seamColor = glm::vec3(Between(0.03f, 0.2f));
    } else if (kind < 0.7f) {
        ball.color = Color();
        ball.secondColor = Chance(0.5f) ? Color() : ball.color;
        ball.seamColor = glm::vec3(Chance(0.5f) ? 0.05f : 0.85f);
    } else if (kind < 0.85f) {
        ball.pattern = Ball::Pattern::Football;
        ball.patchSize = Between(0.3f, 0.52f);
        ball.color = Chance(0.6f) ? glm::vec3(Between(0.75f, 0.95f)) : Color(0.4f, 0.95f);
        ball.secondColor = Chance(0.7f) ? glm::vec3(0.06f) : Color(0.1f, 0.9f);
    } else if (kind < 0.95f) {
        ball.pattern = Ball::Pattern::Printed;
        ball.color = Color();
        ball.print = MakePrint(5);
    } else {
        ball.pattern = Ball::Pattern::Volleyball;
        ball.color = Color(0.3f, 0.95f);
        ball.secondColor = Color(0.1f, 0.95f);
        ball.seamColor = glm::vec3(0.2f);
    }
    return ball;
}

glm::vec3 SceneMaker::ClothColor(float whiteChance, float blackChance) {
    float kind = Between(0, 1);
    if (kind < whiteChance)
        return Between(0.8f, 1.1f) + Color(-0.03f, 0.03f);
    return kind < whiteChance + blackChance ? Between(0.04f, 0.2f) + Color(0, 0.04f) : Color();
}

Look SceneMaker::MakeLook() {
    Look look = looks[0];
    auto tint = [&look](Tint part) -> glm::vec3& { return look.tints[static_cast<size_t>(part)]; };
    glm::vec3 orange(Between(0.7f, 0.95f), Between(0.3f, 0.7f), Between(0, 0.25f));
    tint(Tint::Shirt) = Chance(0.2f) ? orange : ClothColor(0.15f, 0.3f);
    tint(Tint::Trousers) = ClothColor(0.05f, 0.4f);
    tint(Tint::Shoes) = ClothColor(0.45f, 0.1f);
    tint(Tint::Soles) = Chance(0.5f) ? tint(Tint::Shoes) : ClothColor(0.6f, 0.2f);
    tint(Tint::Skin) = (glm::vec3(0.82f, 0.62f, 0.50f) + Color(-0.06f, 0.06f)) * Between(0.3f, 1.15f);
    tint(Tint::Hair) = glm::vec3(0.9f, 0.65f, 0.4f) * Between(0.05f, 0.9f) + Color(0, 0.08f);
    if (Chance(0.25f)) // a bald head, or a cap
        tint(Tint::Hair) = Chance(0.5f) ? tint(Tint::Skin) : ClothColor(0.3f, 0);
    return look;
}

Outfit SceneMaker::MakeOutfit(const Look& look) {
    Outfit outfit;
    outfit.hasLongSleeves = Chance(0.35f);
    if (Chance(0.35f))
        outfit.shirtPrint = MakePrint(60);
    if (Chance(0.5f))
        outfit.trouserHem = Between(0.15f, 0.75f);
    if (Chance(0.5f))
        outfit.sockHeight = Between(0.1f, 0.3f);
    outfit.sockColor = Chance(0.4f) ? look.tints[static_cast<size_t>(Tint::Shoes)] : ClothColor(0.5f, 0.2f);
    outfit.shoeSize = Between(1, 1.5f);
    return outfit;
}

// Bounces the ball, or holds it.
Stance SceneMaker::DribblingStance(Set& set, const Body& body) {
    float squat = Between(0, 0.25f);
    float homeX = Between(-0.12f, 0.12f) * set.view.distance;
    Stance stance;
    stance.hips = {homeX, 0.99f * body.Joint(Bone::Pelvis).y - squat, -0.35f * squat};
    stance.bow = 0.04f + 1.4f * squat;
    stance.tilt = Between(-0.15f, 0.15f);
    stance.turn = Between(-0.3f, 0.3f);

    float side = Chance(0.5f) ? 1 : -1;
    bool holds = Chance(0.2f);
    float handHeight = holds ? Between(0.9f, 1.5f) : Between(0.75f, 1.1f);
    float fall = Chance(0.3f) ? 0 : Between(0, 1);
    set.ball.center = {homeX + (holds ? Between(-0.1f, 0.1f) : side * Between(0.05f, 0.6f)),
        glm::mix(handHeight, set.ball.radius, fall), Between(0.22f, 0.45f)};
    set.ballSpeed = {
        Between(-0.5f, 0.5f), holds ? 0 : (Chance(0.5f) ? 1 : -1) * std::sqrt(19.6f * fall * handHeight), 0};

    for (Side hand : {Side::Left, Side::Right}) {
        float outwards = hand == Side::Left ? 1 : -1;
        glm::vec3& wrist = stance.wrists[static_cast<size_t>(hand)];
        if (holds) {
            wrist = set.ball.center
                + glm::vec3(outwards * (set.ball.radius + 0.02f), Between(-0.05f, 0.08f), -0.05f);
        } else if (outwards == side) {
            wrist = {set.ball.center.x + Between(-0.05f, 0.05f),
                handHeight + set.ball.radius + Between(0.02f, 0.1f),
                set.ball.center.z - Between(-0.02f, 0.1f)};
        } else {
            wrist = {homeX + outwards * Between(0.25f, 0.6f), Between(0.75f, 1.5f), Between(0.05f, 0.3f)};
        }
        glm::vec3 resting = body.Joint(hand == Side::Left ? Bone::LeftFoot : Bone::RightFoot);
        stance.ankles[static_cast<size_t>(hand)] = {
            homeX + outwards * Between(0.1f, 0.3f), resting.y, resting.z + Between(-0.1f, 0.15f)};
    }
    return stance;
}

// Seen from any side, on the floor or in the air. Two shoes side by side look most like a ball.
Stance SceneMaker::ExercisingStance(const Set& set, const Body& body) {
    float jump = Chance(0.5f) ? Between(0, 0.35f) : 0, squat = Between(0, 0.12f);
    glm::vec3 ground(Between(-0.12f, 0.12f) * set.view.distance, jump, 0);
    Stance stance;
    stance.heading = Between(-1.7f, 1.7f);
    stance.hips = ground + glm::vec3(0, 0.99f * body.Joint(Bone::Pelvis).y - squat, 0);
    stance.bow = Between(0, 0.3f);
    stance.toesDown = jump > 0 ? Between(0, 1) : 0;
    glm::quat facing(glm::vec3(0, stance.heading, 0));
    float spread = Chance(0.6f) ? Between(0.05f, 0.09f) : Between(0.09f, 0.35f);
    bool hasBentArms = Chance(0.45f);
    for (Side side : sides) {
        float lift = Chance(0.2f) ? Between(0, 0.4f) : 0;
        glm::vec3 ankle(Outwards(side) * spread, body.Joint(Bone::LeftFoot).y + lift, Between(-0.1f, 0.1f));
        glm::vec3 wrist(Outwards(side) * Between(0, 0.6f), Between(0.8f, 1.8f), Between(0.15f, 0.5f));
        if (hasBentArms) {
            wrist = {Outwards(side) * Between(0.02f, 0.2f), Between(1.2f, 1.55f), Between(0.18f, 0.35f)};
            stance.elbows[static_cast<size_t>(side)].x *= Between(0.1f, 0.8f);
        }
        stance.ankles[static_cast<size_t>(side)] = ground + facing * ankle;
        stance.wrists[static_cast<size_t>(side)] = ground + facing * wrist;
    }
    return stance;
}

void SceneMaker::PlacePerson(Set& set, bool hasBall) {
    const std::shared_ptr<const Body>& body = bodies_[Below(static_cast<int>(bodies_.size()))];
    Stance stance = hasBall || Chance(0.15f) ? DribblingStance(set, *body) : ExercisingStance(set, *body);
    Skeleton skeleton(body);
    skeleton.Follow(stance);
    Look look = MakeLook();
    set.person.Add(*body, skeleton, look, MakeOutfit(look));
    set.middle = stance.hips;
}

// Where nobody is drawn, strokes of skin color hide a part of some balls.
void SceneMaker::PlaceFingers(Set& set) {
    glm::vec2 ball = set.view.PicturePoint(set.ball.center) * glm::vec2(pictureWidth, pictureHeight);
    float size = set.BallSize();
    float angle = Between(0, 6.28f);
    glm::vec2 away(std::cos(angle), std::sin(angle)), aside(-away.y, away.x);
    cv::Scalar skin = ToScalar(glm::vec3(0.8f, 0.6f, 0.5f) * Between(0.4f, 1.1f));
    int count = 1 + Below(4);
    for (int i = 0; i < count; ++i) {
        glm::vec2 from = ball + size * (Between(0.15f, 0.5f) * away + 0.18f * (i - count / 2) * aside),
                  to = ball + 2.5f * size * away;
        set.fingers.push_back({cv::Point2f(from.x, from.y), cv::Point2f(to.x, to.y),
            std::max(1, static_cast<int>(size * Between(0.12f, 0.45f))), skin});
    }
}

cv::Mat SceneMaker::Photograph(const Set& set, bool withBall, float secondsOff) {
    Image picture({pictureWidth, pictureHeight});
    cv::cvtColor(set.background, cv::Mat(pictureHeight, pictureWidth, CV_8UC4, picture.bytes().data()),
        cv::COLOR_RGB2RGBA);
    Mesh mesh = set.person;
    if (withBall) {
        Ball ball = set.ball;
        ball.center += secondsOff * set.ballSpeed;
        mesh.Add(ball);
    }
    if (!mesh.corners.empty()) {
        Rasterizer rasterizer;
        rasterizer.Draw(picture.size(), mesh.corners, mesh.triangles);
        rasterizer.DrawOver(picture);
    }
    cv::Mat image = WithoutOpacity(picture);
    for (const Set::Finger& finger : set.fingers)
        cv::line(image, finger.from, finger.to, finger.color, finger.width, cv::LINE_AA);
    return image;
}

// Light adds up in squares of the colors that a screen shows.
cv::Mat SceneMaker::Expose(const Set& set) {
    constexpr int moments = 5;
    cv::Mat sum(pictureHeight, pictureWidth, CV_32FC3, cv::Scalar::all(0));
    for (int moment = 0; moment < moments; ++moment) {
        cv::Mat light;
        Photograph(set, true, set.exposure * (moment - moments / 2) / moments)
            .convertTo(light, CV_32F, 1 / 255.0);
        cv::accumulateSquare(light, sum);
    }
    return sum / moments;
}

float SceneMaker::VisiblePart(const Set& set) {
    cv::Mat changed;
    cv::absdiff(Photograph(set, true, 0), Photograph(set, false, 0), changed);
    cv::transform(changed, changed, cv::Matx13f(1, 1, 1));
    float size = set.BallSize();
    return cv::countNonZero(changed) / (0.7854f * size * size);
}

// What camera and lamps do to a picture: tone, tint, softness, noise.
void SceneMaker::Develop(cv::Mat& picture) {
    cv::pow(picture, 0.5 * Between(0.8f, 1.3f), picture);
    cv::multiply(picture,
        ToScalar(glm::vec3(Between(0.85f, 1.15f), 1, Between(0.85f, 1.15f)) * Between(0.5f, 1.2f)) / 255,
        picture);
    cv::GaussianBlur(picture, picture, {}, Between(0.2f, 1.2f));
    cv::Mat noise(picture.size(), picture.type());
    cv::theRNG().state = random_();
    cv::randn(noise, 0, Between(1, 11) / 255);
    picture += noise;
    picture.convertTo(picture, CV_8U, 255);
}

Scene SceneMaker::Make(unsigned number) {
    random_.seed(number);
    bool hasPerson = Chance(0.68f), hasBall = Chance(hasPerson ? 0.55f : 0.8f);
    Set set({hasPerson ? Between(hasBall ? 1.8f : 1.2f, 4.2f) : Between(3, 6), Between(0.7f, 1.4f),
                Between(0.38f, 0.5f)},
        MakeLight());
    set.background = Background();
    AddThings(set.background);
    set.ball = MakeBall();
    set.exposure = Between(0.004f, 0.033f);
    float region = regionHeight * Between(0.85f, 1.15f);
    if (hasPerson) {
        PlacePerson(set, hasBall);
        if (Chance(0.5f))
            AddClutterBehindPerson(set);
    } else {
        set.ball.center = set.view.WorldPoint({Between(0.1f, 0.9f), Between(0.1f, 0.9f)}, 0);
        set.ballSpeed = Chance(0.5f) ? glm::vec3(0) : glm::vec3(Between(-4, 4), Between(-4, 4), 0);
        if (Chance(0.35f))
            PlaceFingers(set);
        region *= Between(0.6f, 1.2f);
        set.middle = set.ball.center + region * glm::vec3(Between(-0.45f, 0.45f), Between(-0.45f, 0.45f), 0);
    }

    cv::Mat picture;
    if (hasBall) {
        picture = Expose(set);
    } else {
        Photograph(set, false, 0).convertTo(picture, CV_32F, 1 / 255.0);
        picture = picture.mul(picture);
    }
    Develop(picture);

    // The application shrinks most frames before it cuts the detector's region out.
    float shrink = Chance(0.8f) ? static_cast<float>(coarseHeight) / pictureHeight : 1;
    cv::resize(picture, picture, {}, shrink, shrink, Chance(0.7f) ? cv::INTER_LINEAR : cv::INTER_AREA);
    auto frameSize = glm::vec2(picture.cols, picture.rows);
    glm::vec2 ball = set.view.PicturePoint(set.ball.center) * frameSize,
              middle = set.view.PicturePoint(set.middle) * frameSize;
    int side = static_cast<int>(region * frameSize.y / (2 * set.view.halfHeight * set.view.distance));
    cv::Point corner(static_cast<int>(middle.x) - side / 2, static_cast<int>(middle.y) - side / 2);
    Scene scene;
    cv::resize(Cut(picture, {corner, cv::Size(side, side)}), scene.picture, {detectorSize, detectorSize});
    if (hasBall) {
        float scale = static_cast<float>(detectorSize) / side;
        scene.ball = cv::Point2f(ball.x - corner.x, ball.y - corner.y) * scale;
        scene.ballSize = set.BallSize() * shrink * scale;
        scene.visiblePart = VisiblePart(set);
    }
    return scene;
}
