/*
 * Names the colours that drawing code shares, and declares the lookup that picks one by number.
 * The constants are inline, so the header can be included in many places and there is still one
 * object of each.
 */
#pragma once

#include <opencv2/core/types.hpp>

// For drawing on RGBA frames.
namespace Colors {

// The channels are red, green, blue and alpha, with 255 as opaque; on a BGR image, OpenCV's usual
// order, red and blue would change places.
inline const cv::Scalar whiteColor(255, 255, 255, 255);
inline const cv::Scalar orangeColor(255, 128, 0, 255);
inline const cv::Scalar grayColor(128, 128, 128, 255);
inline const cv::Scalar yellowColor(255, 255, 0, 255);
inline const cv::Scalar purpleColor(128, 128, 255, 255);
inline const cv::Scalar pinkColor(255, 128, 128, 255);
inline const cv::Scalar blueColor(0, 0, 255, 255);
inline const cv::Scalar redColor(255, 0, 0, 255);
inline const cv::Scalar greenColor(0, 255, 0, 255);
inline const cv::Scalar lightBlueColor(0, 255, 255, 255);
inline const cv::Scalar pink2Color(255, 0, 255, 255);
// Many of the numbered colours mix in thirds of 255, which are 85 and 170.
inline const cv::Scalar yellow2Color(255, 170, 0, 255);
inline const cv::Scalar pink3Color(255, 0, 170, 255);
inline const cv::Scalar green2Color(170, 255, 0, 255);
inline const cv::Scalar purple2Color(170, 0, 255, 255);
inline const cv::Scalar green3Color(0, 255, 170, 255);
inline const cv::Scalar blue2Color(0, 170, 255, 255);
inline const cv::Scalar blue3Color(0, 85, 255, 255);
inline const cv::Scalar orange2Color(255, 85, 0, 255);
inline const cv::Scalar red2Color(255, 0, 85, 255);
inline const cv::Scalar green4Color(85, 255, 0, 255);
inline const cv::Scalar blue4Color(85, 0, 255, 255);
inline const cv::Scalar green5Color(0, 255, 85, 255);

// One for each player, curve and so on; starts again after the last.
const cv::Scalar& GetDebugColor(int colorIndex);

} // namespace Colors
