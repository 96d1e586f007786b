#pragma once

class UIImage;
class UIRectangle;
struct FrameInformation;

// Shows a picture of the camera as the players see themselves in a mirror. The rectangle, in which the image
// is, takes its shape: a camera that sees less to the sides than the screen leaves them free, and nobody
// looks stretched.
void ShowCameraFrame(const FrameInformation& frame, UIImage& image, UIRectangle& rectangle);
