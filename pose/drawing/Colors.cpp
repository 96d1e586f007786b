/*
 * Picks a debug colour by number from a fixed list of nineteen, wrapping round: 19 gives white
 * again, 20 yellow.
 */
#include "pose/drawing/Colors.h"

const cv::Scalar& Colors::GetDebugColor(int colorIndex) {
    static const std::array debugColorSet {whiteColor, yellowColor, pink2Color, lightBlueColor, yellow2Color,
        pink3Color, green2Color, purple2Color, green3Color, blue2Color, blue3Color, orange2Color, red2Color,
        green4Color, blue4Color, green5Color, redColor, greenColor, blueColor};
    return debugColorSet[colorIndex % debugColorSet.size()];
}
