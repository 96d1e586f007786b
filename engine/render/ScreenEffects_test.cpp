#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/ScreenEffects.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

namespace {

// A small blue screen.
class ScreenEffectsTest : public testing::Test, public TestWorld {
protected:
    ScreenEffectsTest() {
        Screen::Current().SetSize({160, 90});
        ActiveScene().Add("Camera").Add<Camera>().background = Color {0, 0, 1, 1};
    }
    ~ScreenEffectsTest() override { Screen::Current().SetSize(size_); }

    static glm::ivec4 Middle() { return Screen::Current().Screenshot().Pixel(80, 45); }

private:
    const glm::ivec2 size_ = Screen::Current().size();
};

const glm::ivec4 blue {0, 0, 255, 255};

} // namespace

TEST_F(ScreenEffectsTest, AFlashFadesEvenInAPause) {
    time.SetScale(0);
    ScreenEffects::Current().Flash(white, 1);
    EXPECT_EQ(Middle(), glm::ivec4(255));
    Step(0.5f);
    EXPECT_NEAR(Middle().r, 128, 1);
    Step(0.6f);
    EXPECT_EQ(Middle(), blue);
}

TEST_F(ScreenEffectsTest, EffectsLeaveThePictureAsItWas) {
    ScreenEffects& effects = ScreenEffects::Current();
    effects.Shockwave();
    effects.Shake();
    effects.ChromaticAberration(0.8f);
    effects.ComicFlash(0.8f);
    effects.SetBlur(1);
    Step(0.4f);
    EXPECT_EQ(Middle(), blue); // of one colour, nothing can be seen of them
    EXPECT_NE(effects.shift(), glm::mat4(1));
    effects.SetBlur(0);
    Step(0.7f);
    EXPECT_EQ(effects.shift(), glm::mat4(1));
    EXPECT_EQ(Screen::Current().Screenshot().Pixel(2, 2), glm::u8vec4(blue));

    effects.SetVeil(black.WithAlpha(0.5f));
    EXPECT_NEAR(Middle().b, 128, 1);
}

TEST_F(ScreenEffectsTest, AScreenThatGrewIsDrawnUpToItsEdges) {
    constexpr glm::ivec2 upright(1000, 2500);
    Screen::Current().SetSize(upright);
    EXPECT_EQ(Screen::Current().size(), upright);
    const Image picture = Screen::Current().Screenshot();
    for (const int row : {2, upright.y - 2})
        EXPECT_EQ(glm::ivec4(picture.Pixel(upright.x - 2, row)), blue) << row;
}
