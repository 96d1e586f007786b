#include "engine/camera/virtualplayer/Body.h"

#include "engine/camera/virtualplayer/Clay.h"

#include <algorithm>

namespace virtualplayer {

namespace {
constexpr int toRight = int(Bone::RightCollar) - int(Bone::LeftCollar);

constexpr glm::vec3 mirror(-1, 1, 1);
constexpr std::array<glm::vec3, 2> bothSides {glm::vec3(1), mirror};
const glm::vec3 armWay = glm::normalize(glm::vec3(0.76f, -0.65f, 0)); // at rest

enum class Region { Trunk, Head, Arm, Leg };

Bone Mirrored(Bone bone) {
    if (bone < Bone::LeftCollar)
        return bone;
    return Bone(int(bone) + (bone < Bone::RightCollar ? toRight : -toRight));
}

// Models a figure: first the joints, then skin and clothes around them. Arms, hands and shoes are made for
// the left side and mirrored. Heights are shares of the body's height, as tables of body measures have them;
// other lengths are those of a person of 1.75 m.
class Sculptor {
public:
    Sculptor(Body& body, const BodyShape& shape)
        : body(body), shape(shape), height(shape.height), size(height / 1.75f) {}

    void Make() {
        SetJoints();
        MakeShirt();
        MakeTrousers();
        MakeShoes();
        MakeArms();
        MakeHands();
        MakeHead();
    }

private:
    glm::vec3& Joint(Bone bone) { return body.joints[std::size_t(bone)]; }

    void SetJoints() {
        Joint(Bone::Pelvis) = {0, 0.535f * height, 0};
        Joint(Bone::Waist) = {0, 0.60f * height, -0.01f};
        Joint(Bone::Chest) = {0, 0.69f * height, -0.015f};
        Joint(Bone::Neck) = {0, 0.835f * height, -0.02f};
        Joint(Bone::Head) = {0, 0.90f * height, 0};
        const glm::vec3 shoulder(0.5f * shape.shoulders, 0.802f * height, -0.005f),
            elbow = shoulder + 0.168f * height * armWay;
        Joint(Bone::LeftCollar) = {0.03f, 0.81f * height, 0};
        Joint(Bone::LeftUpperArm) = shoulder;
        Joint(Bone::LeftForearm) = elbow;
        Joint(Bone::LeftHand) = elbow + 0.15f * height * glm::normalize(armWay + glm::vec3(0, 0, 0.1f));
        Joint(Bone::LeftThigh) = {0.052f * height, 0.52f * height, 0};
        Joint(Bone::LeftShin) = {0.058f * height, 0.282f * height, 0.01f};
        Joint(Bone::LeftFoot) = {0.062f * height, 0.045f * height, -0.015f};
        for (int bone = int(Bone::LeftCollar); bone < int(Bone::RightCollar); ++bone)
            body.joints[bone + toRight] = mirror * body.joints[bone];
    }

    // Each bone takes its share of a point from the bones before it. The shares change softly around the
    // joints.
    std::array<Body::Influence, 4> InfluencesAt(glm::vec3 point, Region region) {
        std::array<float, std::size_t(Bone::Count)> weights {};
        weights[int(Bone::Pelvis)] = 1;
        const auto pass = [&](Bone bone, float share) {
            for (float& weight : weights)
                weight *= 1 - share;
            weights[int(bone)] += share;
        };
        const auto beyond = [](float distance, float softness) {
            return glm::smoothstep(-softness, softness, distance);
        };
        const bool left = point.x >= 0;
        const glm::vec3 onLeft = left ? point : mirror * point;
        const auto near = [&](Bone ofLeft) { return left ? ofLeft : Mirrored(ofLeft); };

        if (region == Region::Leg || region == Region::Trunk) {
            const glm::vec3 hip = Joint(Bone::LeftThigh);
            pass(near(Bone::LeftThigh), beyond(hip.y - 0.02f - point.y + 0.3f * (onLeft.x - hip.x), 0.08f));
            // Between the legs, both pull.
            const float both = weights[int(near(Bone::LeftThigh))], own = beyond(onLeft.x, 0.03f);
            weights[int(near(Bone::LeftThigh))] = own * both;
            weights[int(near(Bone::RightThigh))] = (1 - own) * both;
            pass(near(Bone::LeftShin), beyond(Joint(Bone::LeftShin).y - point.y, 0.05f));
            pass(near(Bone::LeftFoot), beyond(Joint(Bone::LeftFoot).y + 0.01f - point.y, 0.03f));
        }
        if (region != Region::Leg) {
            pass(Bone::Waist, beyond(point.y - Joint(Bone::Waist).y, 0.07f));
            pass(Bone::Chest, beyond(point.y - Joint(Bone::Chest).y, 0.08f));
        }
        if (region == Region::Trunk || region == Region::Arm) {
            const glm::vec3 shoulder = Joint(Bone::LeftUpperArm), away = onLeft - shoulder;
            pass(near(Bone::LeftCollar),
                beyond(away.y + 0.06f, 0.08f) * beyond(onLeft.x - 0.55f * shoulder.x, 0.05f));
            // The chest below the armpit stays behind.
            const float alongArm = region == Region::Arm ? glm::dot(away, armWay) + 0.02f
                                                         : away.x + 0.7f * std::min(0.0f, away.y + 0.08f);
            pass(near(Bone::LeftUpperArm), beyond(alongArm, 0.05f));
        }
        if (region == Region::Arm) {
            pass(
                near(Bone::LeftForearm), beyond(glm::dot(onLeft - Joint(Bone::LeftForearm), armWay), 0.045f));
            pass(near(Bone::LeftHand), beyond(glm::dot(onLeft - Joint(Bone::LeftHand), armWay), 0.03f));
        }
        if (region == Region::Head) {
            pass(Bone::Neck, beyond(point.y - Joint(Bone::Neck).y, 0.03f));
            pass(Bone::Head,
                beyond(point.y - Joint(Bone::Head).y + 0.6f * point.z + 0.01f, 0.04f)); // with the chin
        }

        std::array<Body::Influence, 4> influences;
        float sum = 0;
        for (Body::Influence& influence : influences) {
            const auto most = std::max_element(weights.begin(), weights.end());
            influence = {int(most - weights.begin()), *most};
            sum += *most;
            *most = 0;
        }
        for (Body::Influence& influence : influences)
            influence.weight /= sum;
        return influences;
    }

    void Put(const Clay& clay, float fineness, Tint tint, Region region, bool mirrored = false) {
        const Clay::Mesh mesh = clay.Harden(fineness);
        const int first = int(body.vertices.size()), count = int(mesh.points.size());
        for (const glm::vec3 point : mesh.points)
            body.vertices.push_back({point, tint, InfluencesAt(point, region)});
        for (const auto& [a, b, c] : mesh.triangles)
            body.triangles.push_back({first + a, first + b, first + c});
        if (!mirrored)
            return;
        for (int i = first; i < first + count; ++i) {
            Body::Vertex vertex = body.vertices[i];
            vertex.position *= mirror;
            for (Body::Influence& influence : vertex.influences)
                influence.bone = int(Mirrored(Bone(influence.bone)));
            body.vertices.push_back(vertex);
        }
        for (const auto& [a, b, c] : mesh.triangles)
            body.triangles.push_back({first + count + a, first + count + c, first + count + b});
    }

    void MakeShirt() {
        const float hem = 0.495f * height, collar = 0.835f * height;
        const float chest = 0.5f * shape.chest, waist = 0.5f * shape.waist, hips = 0.5f * shape.hips,
                    depth = 0.105f * size;
        const auto at = [&](float share) { return (share * height - hem) / (collar - hem); };
        Clay shirt;
        shirt.Add(Lump({0, hem, 0}, {0, collar, -0.015f},
            {{0, hips + 0.016f, depth + 0.018f}, {at(0.53f), hips + 0.012f, depth + 0.016f},
                {at(0.61f), waist + 0.012f, depth + 0.002f, 0.004f},
                {at(0.71f), chest + 0.006f, depth + 0.010f, 0.004f},
                {at(0.77f), chest + 0.004f, depth + 0.004f}, {at(0.81f), 0.80f * chest, 0.80f * depth},
                {1, 0.45f * chest, 0.55f * depth}})
                      .Square(0.5f)
                      .Bulge(0.02f, 0.015f));

        const glm::vec3 shoulder = Joint(Bone::LeftUpperArm),
                        sleeveEnd = glm::mix(shoulder, Joint(Bone::LeftForearm), 0.67f);
        const float thickness = 0.056f * size * (0.5f + 0.5f * shape.limbs);
        for (const glm::vec3 side : bothSides) {
            const glm::vec3 neck(0.045f, 0.825f * height, -0.022f);
            shirt.Add(
                Lump(side * neck, side * (shoulder - glm::vec3(0.01f, 0.004f, 0)), 0.038f * size, thickness),
                0.05f);
            shirt.Add(Lump(side * shoulder, side * (sleeveEnd + 0.03f * armWay), thickness,
                          0.060f * size * shape.limbs),
                0.035f);
            if (shape.bust > 0) {
                shirt.Add(Lump::Egg(side * glm::vec3(0.068f, 0.722f * height, depth - 0.035f + shape.bust),
                              {0.062f, 0.060f, 0.050f}),
                    0.05f);
            }
        }
        for (const glm::vec3 side : bothSides) {
            shirt.Carve(
                Lump(side * sleeveEnd, side * (sleeveEnd + 0.1f * armWay), 0.1f, 0.1f).Bulge(0.025f, 0.03f),
                0.022f);
        }
        shirt.Carve(
            Lump({0, 0.84f * height, 0}, {0, 0.90f * height, 0.03f}, 0.066f * size, 0.10f * size), 0.022f);
        shirt.Trim({0, hem, 0}, {0, -1, 0}, 0.02f);
        Put(shirt, 0.0135f, Tint::Shirt, Region::Trunk);
    }

    void MakeTrousers() {
        const glm::vec3 hip = Joint(Bone::LeftThigh), knee = Joint(Bone::LeftShin),
                        ankle = Joint(Bone::LeftFoot);
        const float hips = 0.5f * shape.hips, top = hips - hip.x, thick = size * (0.4f + 0.6f * shape.limbs);
        Clay trousers;
        trousers.Add(Lump({0, 0.505f * height, -0.005f}, {0, 0.57f * height, 0},
            {{0, hips - 0.01f, 0.105f * size}, {1, hips - 0.02f, 0.095f * size}})
                         .Bulge(0.045f, 0.03f));
        for (const glm::vec3 side : bothSides) {
            trousers.Add(
                Lump(side * (hip - glm::vec3(0, 0.01f, 0)), side * knee,
                    {{0, top, 0.098f * size}, {0.25f, 0.5f * (top + 0.086f * thick), 0.094f * thick},
                        {0.6f, 0.073f * thick, 0.080f * thick}, {1, 0.059f * thick, 0.064f * thick}}),
                0.03f);
            trousers.Add(
                Lump(side * knee, side * (ankle + glm::vec3(0, 0.01f, 0)),
                    {{0, 0.059f * thick, 0.064f * thick}, {0.3f, 0.061f * thick, 0.067f * thick, -0.008f},
                        {0.7f, 0.051f * thick, 0.056f * thick, -0.004f},
                        {1, 0.046f * thick, 0.054f * thick}}),
                0.02f);
        }
        trousers.Trim({0, ankle.y - 0.005f, 0}, {0, -1, 0}, 0.012f);
        Put(trousers, 0.0145f, Tint::Trousers, Region::Leg);
    }

    void MakeShoes() {
        const glm::vec3 ankle = Joint(Bone::LeftFoot);
        const glm::vec3 heel(ankle.x, 0.042f, ankle.z - 0.03f),
            toes(ankle.x + 0.018f, 0.032f, ankle.z + 0.165f * size);
        const auto foot = [&](float wider) {
            return Lump(heel, toes,
                {{0, 0.034f + wider, 0.040f}, {0.35f, 0.036f + wider, 0.042f},
                    {0.75f, 0.046f + wider, 0.036f}, {1, 0.042f + wider, 0.030f}},
                {0, 1, 0})
                .Bulge(0.035f + wider, 0.045f + wider);
        };
        Clay shoe, sole;
        shoe.Add(foot(0));
        shoe.Add(Lump(heel + glm::vec3(0, 0, 0.035f), ankle + glm::vec3(0, 0.035f, 0.005f), 0.038f, 0.044f),
            0.05f);
        shoe.Trim({0, 0.014f, 0}, {0, -1, 0}, 0.005f);
        shoe.Trim(ankle + glm::vec3(0, 0.03f, 0), {0, 1, 0.3f}, 0.01f);
        sole.Add(foot(0.006f));
        sole.Trim({0, 0.026f, 0}, {0, 1, 0}, 0.006f);
        sole.Trim({0, 0, 0}, {0, -1, 0}, 0.006f);
        Put(shoe, 0.012f, Tint::Shoes, Region::Leg, true);
        Put(sole, 0.0105f, Tint::Soles, Region::Leg, true);
    }

    void MakeArms() {
        const glm::vec3 shoulder = Joint(Bone::LeftUpperArm), elbow = Joint(Bone::LeftForearm),
                        wrist = Joint(Bone::LeftHand);
        const float thick = size * shape.limbs;
        Clay arm;
        arm.Add(Lump(glm::mix(shoulder, elbow, 0.4f), elbow,
            {{0, 0.047f * thick, 0.049f * thick}, {0.3f, 0.046f * thick, 0.047f * thick},
                {1, 0.038f * thick, 0.040f * thick}}));
        arm.Add(Lump(elbow, wrist,
                    {{0, 0.039f * thick, 0.040f * thick}, {0.25f, 0.042f * thick, 0.042f * thick},
                        {0.7f, 0.031f * thick, 0.031f * thick}, {1, 0.023f * thick, 0.028f * thick}}),
            0.015f);
        Put(arm, 0.0125f, Tint::Skin, Region::Arm, true);
    }

    // The thumbs point ahead, the palms to the body.
    void MakeHands() {
        const glm::vec3 wrist = Joint(Bone::LeftHand),
                        forth = glm::normalize(wrist - Joint(Bone::LeftForearm));
        const glm::vec3 palm = glm::normalize(glm::cross(forth, glm::vec3(0, 0, 1))),
                        thumb = glm::cross(palm, forth);
        const float scale = size * (0.55f + 0.45f * shape.limbs);
        const auto at = [&](float along, float aside, float down) {
            return wrist + scale * (along * forth + aside * thumb + down * palm);
        };
        const auto bar = [&](glm::vec3 from, glm::vec3 to, float start, float end) {
            return Lump(from, to, scale * start, scale * end);
        };
        Clay hand;
        hand.Add(Lump(at(-0.01f, 0, 0), at(0.085f, 0.002f, 0.002f),
            {{0, 0.027f * scale, 0.021f * scale}, {0.4f, 0.036f * scale, 0.019f * scale},
                {1, 0.041f * scale, 0.014f * scale}},
            palm)
                     .Bulge(0.01f, 0.01f));
        const std::array<float, 4> lengths {0.070f, 0.080f, 0.074f, 0.056f};
        for (int finger = 0; finger < 4; ++finger) {
            const float root = 0.03f - 0.0205f * finger, spread = 1.35f * root, length = lengths[finger];
            const glm::vec3 middle = at(0.085f + 0.5f * length, 0.5f * (root + spread), 0.004f);
            hand.Add(bar(at(0.085f, root, 0), middle, 0.0098f, 0.0092f), 0.006f);
            hand.Add(bar(middle, at(0.083f + length, spread, 0.016f), 0.0092f, 0.0078f), 0.002f);
        }
        const glm::vec3 thumbJoint = at(0.055f, 0.050f, 0.014f);
        hand.Add(bar(at(0.015f, 0.018f, 0.006f), thumbJoint, 0.016f, 0.0115f), 0.012f);
        hand.Add(bar(thumbJoint, at(0.085f, 0.062f, 0.016f), 0.0115f, 0.0088f), 0.004f);
        Put(hand, 0.0062f, Tint::Skin, Region::Arm, true);
    }

    void MakeHead() {
        const float jaw = shape.jaw, scale = 1.06f * size; // a little large, which looks friendly
        const glm::vec3 middle(0, 0.935f * height, 0.01f); // between the eyes
        const auto at = [&](float x, float y, float z) { return middle + scale * glm::vec3(x, y, z); };
        const auto egg = [&](glm::vec3 center, float x, float y, float z) {
            return Lump::Egg(center, scale * glm::vec3(x, y, z));
        };
        const auto bar = [&](glm::vec3 from, glm::vec3 to, float start, float end) {
            return Lump(from, to, scale * start, scale * end);
        };

        Clay head;
        head.Add(egg(at(0, 0.026f, -0.008f), 0.075f, 0.086f, 0.094f));
        head.Add(
            Lump(at(0, -0.096f, 0.046f), at(0, 0.035f, 0.028f),
                {{0, scale * 0.035f * jaw, scale * 0.028f}, {0.22f, scale * 0.055f * jaw, scale * 0.046f},
                    {0.5f, scale * 0.063f * (0.5f + 0.5f * jaw), scale * 0.053f},
                    {1, scale * 0.066f, scale * 0.056f}})
                .Bulge(0.02f, 0.02f),
            0.03f);
        for (const float side : {1, -1}) {
            head.Add(egg(at(side * 0.036f, -0.030f, 0.064f), 0.022f, 0.020f, 0.018f), 0.03f);   // cheek
            head.Carve(egg(at(side * 0.031f, 0, 0.106f), 0.020f, 0.014f, 0.020f), 0.016f);      // eye socket
            head.Add(egg(at(side * 0.077f, -0.008f, -0.006f), 0.010f, 0.027f, 0.017f), 0.006f); // ear
        }
        head.Add(bar(at(0, 0.002f, 0.084f), at(0, -0.038f, 0.100f), 0.007f, 0.0115f), 0.012f);
        for (const float side : {1, -1})
            head.Add(egg(at(side * 0.010f, -0.040f, 0.093f), 0.009f, 0.008f, 0.011f), 0.006f);
        const float neck = scale * 0.049f * (0.2f + 0.8f * shape.limbs);
        head.Add(Lump({0, 0.79f * height, -0.025f}, at(0, -0.035f, -0.016f),
                     {{0, 1.9f * neck, 1.3f * neck}, {0.35f, 1.15f * neck, 1.1f * neck}, {0.6f, neck, neck},
                         {1, neck, neck}}),
            0.015f);
        Put(head, 0.0075f, Tint::Skin, Region::Head);

        const auto onFace = [&](float x, float y, float depth) {
            const glm::vec3 point = at(x, y, 0);
            return glm::vec3(point.x, point.y, head.Front(point.x, point.y) + scale * depth);
        };
        const glm::vec3 eye = onFace(0.031f, 0, -0.007f), ear = at(0.080f, -0.010f, -0.004f);
        body.face = {onFace(0, -0.038f, 0), eye, mirror * eye, ear, mirror * ear};

        Clay white, iris, brow, lips;
        white.Add(Lump(eye, eye, {{0, scale * 0.0165f, scale * 0.01f}}, {0.4f, 0, 1})
                      .Bulge(scale * 0.01f, scale * 0.01f));
        iris.Add(egg(eye + scale * glm::vec3(-0.0010f, 0, 0.0052f), 0.0086f, 0.0090f, 0.0064f));
        const glm::vec3 browTop = onFace(0.032f, 0.0275f, 0);
        brow.Add(bar(onFace(0.016f, 0.0235f, 0), browTop, 0.0034f, 0.0036f));
        brow.Add(bar(browTop, onFace(0.048f, 0.0215f, 0), 0.0036f, 0.0024f), 0.002f);
        for (const float side : {1, -1}) {
            const glm::vec3 halfway = onFace(side * 0.013f, -0.0675f, -0.001f);
            lips.Add(bar(onFace(0, -0.0690f, -0.001f), halfway, 0.0058f, 0.0052f), 0.002f);
            lips.Add(bar(halfway, onFace(side * 0.025f, -0.0610f, -0.001f), 0.0052f, 0.0028f), 0.002f);
        }
        Put(white, 0.004f, Tint::EyeWhite, Region::Head, true);
        Put(iris, 0.0032f, Tint::Iris, Region::Head, true);
        Put(brow, 0.003f, Tint::Brows, Region::Head, true);
        Put(lips, 0.003f, Tint::Lips, Region::Head);

        Clay hair;
        hair.Add(egg(at(0, 0.030f, -0.012f), 0.083f, 0.097f, 0.102f));
        if (shape.longHair) {
            hair.Add(Lump(at(0, 0, -0.060f), at(0, -0.235f, -0.085f),
                         {{0, scale * 0.080f, scale * 0.050f}, {0.4f, scale * 0.078f, scale * 0.042f},
                             {0.8f, scale * 0.086f, scale * 0.034f}, {1, scale * 0.076f, scale * 0.024f}})
                         .Bulge(0.02f, 0.03f),
                0.03f);
        } else {
            hair.Add(egg(at(-0.002f, 0.090f, 0.036f), 0.062f, 0.028f, 0.054f), 0.03f);
            hair.Trim(at(0, -0.045f, -0.030f), {0, -1, 0.55f}, 0.01f);
        }
        // Room for the face, under long hair parted in the middle or short hair swept to a side, and for the
        // ears.
        const float width = scale * (shape.longHair ? 0.062f : 0.068f),
                    hairline = scale * (shape.longHair ? 0.122f : 0.112f);
        const glm::vec3 up(shape.longHair ? 0 : -0.25f, 1, 0);
        hair.Carve(Lump(at(0, -0.050f, 0.050f), at(0, -0.050f, 0.250f), {{0, width, hairline}}, up)
                       .Bulge(0.03f, 0.02f),
            0.01f);
        for (const float side : {1, -1})
            hair.Carve(egg(at(side * 0.086f, -0.020f, 0.004f), 0.026f, 0.036f, 0.028f), 0.01f);
        Put(hair, 0.009f, Tint::Hair, Region::Head);
    }

    Body& body;
    const BodyShape& shape;
    const float height;
    const float size;
};
} // namespace

Body::Body(const BodyShape& shape) { Sculptor(*this, shape).Make(); }

} // namespace virtualplayer
