#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Image.h"

#include <string>
#include <vector>

class World;
struct SDL_Window;

enum class ScreenMode { Window, FullScreen, Offscreen };
enum class ScreenOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

struct Display {
    std::string name;
    glm::ivec2 size {0}; // in pixels
    float refreshRate = 60;
};

struct ScreenOptions {
    std::string title = "Zumalo";
    glm::ivec2 size {1920, 1080};
    ScreenMode mode = ScreenMode::Offscreen;
};

// What is drawn is seen here: in a window, or in memory where there is no display. The window stays as long
// as the process, for everything that lives on the graphics card needs it.
class Screen {
public:
    static Screen& Current();

    // Before anything is drawn. Else the first texture makes an offscreen one, which tests rely on.
    void Open(const ScreenOptions& options);
    void EnsureOpen();

    // From now on, every frame of this world is drawn and shown.
    void Show(World& world);

    // In pixels.
    glm::ivec2 size() const;
    void SetSize(glm::ivec2 size);
    Rect safeArea() const; // what no notch or rounded corner covers; y is up

    float dpi() const; // 0 when unknown
    ScreenOrientation orientation() const;
    std::vector<Display> displays() const;  // none offscreen
    float refreshRate() const;              // pictures a second
    void SetRefreshesPerPicture(int count); // a display that can wait so long does
    bool IsFullScreen() const;
    void SetFullScreen(bool isFullScreen);

    // For tests of phones and televisions.
    void Pretend(float dpi, const Rect& safeArea);

    // Draws the picture of this moment again and reads it back.
    Image Screenshot();

private:
    Screen() = default;
    glm::ivec2 WindowSizeOn(int display) const;
    void DrawFrame();

    ScreenOptions options_;
    SDL_Window* window_ = nullptr;
    int refreshesPerPicture_ = 0;
    float pretendedDpi_ = 0;
    Rect pretendedSafeArea_;
};
