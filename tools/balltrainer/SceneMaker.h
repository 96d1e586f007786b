#pragma once

#include "Mesh.h"

#include <opencv2/core.hpp>
#include <random>
#include <string>
#include <vector>

// A picture as the ball detector gets it, and the ball in it.
struct Scene {
    cv::Mat picture;    // red first
    cv::Point2f ball;   // its center
    float ballSize = 0; // 0 without a ball
    float visiblePart = 0;
};

// Makes up pictures of people with balls, and of balls before photos.
class SceneMaker {
public:
    // Photos with a transparent ground show single things, the others whole places.
    explicit SceneMaker(const std::vector<std::string>& photoFiles);

    // The same number always gives the same scene.
    Scene Make(unsigned number);

private:
    struct Set; // what stands before the camera

    float Between(float low, float high) { return std::uniform_real_distribution<float>(low, high)(random_); }
    int Below(int count) { return std::uniform_int_distribution<int>(0, count - 1)(random_); }
    bool Chance(float probability) { return Between(0, 1) < probability; }
    glm::vec3 Color(float low = 0.05f, float high = 0.95f) {
        return {Between(low, high), Between(low, high), Between(low, high)};
    }
    glm::mat3 Turn();
    Light MakeLight();
    Print MakePrint(float detail);

    cv::Mat Background();
    void AddThings(cv::Mat& background);
    void AddShape(cv::Mat& background, cv::Point2f place);
    void AddClutterBehindPerson(Set& set);
    void AddThing(cv::Mat& background);
    Ball MakeBall();
    glm::vec3 ClothColor(float whiteChance, float blackChance);
    Look MakeLook();
    Outfit MakeOutfit(const Look& look);
    Stance DribblingStance(Set& set, const Body& body);
    Stance ExercisingStance(const Set& set, const Body& body);
    void PlacePerson(Set& set, bool hasBall);
    void PlaceFingers(Set& set);
    cv::Mat Photograph(const Set& set, bool withBall, float secondsOff);
    cv::Mat Expose(const Set& set);
    float VisiblePart(const Set& set);
    void Develop(cv::Mat& picture);

    std::mt19937 random_;
    std::vector<cv::Mat> photos_;
    std::vector<cv::Mat> things_;
    std::vector<cv::Mat> rooms_;
    std::vector<std::shared_ptr<const Body>> bodies_;
};
