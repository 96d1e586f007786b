#include "engine/testing/TestWorld.h"

static void ExpectNear(const glm::vec3& value, const glm::vec3& expected) {
    EXPECT_LT(glm::distance(value, expected), 1e-4f)
        << value.x << ' ' << value.y << ' ' << value.z << " is not " << expected.x << ' ' << expected.y << ' '
        << expected.z;
}

// A table that is moved, turned and stretched, with a cup on it.
class TransformTest : public testing::Test {
protected:
    TransformTest() {
        table.SetLocalPosition({10, 0, 0});
        table.SetLocalAngle(90);
        table.SetLocalScale({2, 3, 1});
        cup.SetLocalPosition({1, 1, 0});
    }

    TestWorld world;
    Transform& table = ActiveScene().Add("Table").transform();
    Transform& cup = table.object().Add("Cup").transform();
};

TEST_F(TransformTest, PlacesAreWithinTheParent) {
    ExpectNear(cup.position(), {7, 2, 0});
    EXPECT_NEAR(cup.angle(), 90, 1e-3f);
    ExpectNear(cup.scale(), {2, 3, 1});
    ExpectNear(cup.right(), {0, 1, 0});
    ExpectNear(cup.ToWorld({1, 0, 0}), {7, 4, 0});
    ExpectNear(cup.ToLocal({7, 4, 0}), {1, 0, 0});

    cup.SetPosition({10, 4, 5});
    ExpectNear(cup.localPosition(), {2, 0, 5});
    cup.SetAngle(30);
    EXPECT_NEAR(cup.localAngle(), -60, 1e-3f);
}

TEST_F(TransformTest, ChildrenFollowAndTellByTheirVersion) {
    const unsigned before = cup.version();
    EXPECT_EQ(cup.version(), before);
    table.SetLocalPosition({0, 0, 0});
    table.SetLocalPosition({0, 5, 0});
    EXPECT_NE(cup.version(), before);
    ExpectNear(cup.position(), {-3, 7, 0});
}

TEST_F(TransformTest, NewParentKeepsThePlaceThatIsAskedFor) {
    SceneObject& shelf = ActiveScene().Add("Shelf");
    shelf.transform().SetLocalScale({0.5f, 0.5f, 0.5f});
    cup.object().SetParent(shelf, Placement::KeepInWorld);
    ExpectNear(cup.position(), {7, 2, 0});
    EXPECT_NEAR(cup.angle(), 90, 1e-3f);
    ExpectNear(cup.localScale(), {4, 6, 2});
    cup.object().SetParent(table.object());
    ExpectNear(cup.localScale(), {4, 6, 2});
    EXPECT_THROW(table.object().SetParent(cup.object()), std::logic_error);
}

TEST_F(TransformTest, WhatWasShrunkToNothingFindsItsPlaceAgain) {
    table.SetLocalScale({0, 0, 0});
    cup.SetPosition({3, 3, 3});
    table.SetLocalScale({1, 1, 1});
    ExpectNear(cup.position(), {10, 0, 0});
}
