#pragma once // not used by the application yet

#include "engine/scene/Component.h"

#include <deque>

namespace BunnyHop {

// For developers: the label on its object shows the mean time between the calls of Track, in milliseconds.
class MovingAverageTimeDisplayer : public Component {
public:
    int sampleSize = 10; // set by the scene; the mean covers one more

    void Track();
    float averageValue() const;

protected:
    void OnStart() override;

private:
    std::deque<float> samples_;
    double lastTime_ = 0; // real seconds
};

} // namespace BunnyHop
