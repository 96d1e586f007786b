#pragma once

#include "engine/scene/Component.h"

#include <vector>

// Says what an object is when it touches something: whose it is, which part of the body.
class CustomLabel : public Component {
public:
    enum class Key {
        Player1,
        Player2,
        Nose,
        Chest,
        RightShoulder,
        LeftShoulder,
        RightElbow,
        LeftElbow,
        RightWrist,
        LeftWrist,
        RightHip,
        LeftHip,
        RightKnee,
        LeftKnee,
        RightAnkle,
        LeftAnkle,
        RightEye,
        LeftEye,
        RightEar,
        LeftEar,
        RightHand,
        LeftHand,
        Occupied, // a target that somebody has taken
        Ball,
    };

    std::vector<Key> labels; // in order, none twice

    bool HasLabel(Key key) const;
    const std::vector<Key>& GetAllLabels() const { return labels; }
    Key GetLabelAtIndex(int index) const; // Player1 if there is none
    void AddLabel(Key key);
    void RemoveLabel(Key key);
};
