#pragma once

#include <initializer_list>
#include <vector>

// A value over time that is drawn by hand: a smooth line through keys. Before the first and after the last
// key it stands still.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        float slopeBefore = 0; // rise per unit of time, where the line arrives and where it leaves
        float slopeAfter = 0;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keysInOrder) : keys(std::move(keysInOrder)) {}

    struct Point {
        float time;
        float value;
    };
    static Curve Straight(std::initializer_list<Point> points); // from point to point
    static Curve Smooth(std::initializer_list<Point> points);   // through all of them, flat at the ends

    std::vector<Key> keys; // by time

    float ValueAt(float time) const; // 0 without keys
    float operator()(float time) const { return ValueAt(time); }
    float seconds() const { return keys.empty() ? 0 : keys.back().time; }
};
