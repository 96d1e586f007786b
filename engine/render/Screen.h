#pragma once

#include "engine/async/Lifetime.h"
#include "engine/render/Image.h"
#include "engine/render/Rect.h"

#include <string>
#include <vector>

class World;

enum class ScreenMode { Window, FullScreen, Offscreen };
enum class ScreenOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

struct Display {
    std::string name;
    glm::ivec2 size {0}; // in pixels
    float refreshRate = 60;
};

// What is drawn is seen here: in a window, or in memory where there is no display. It is there as long
// as the process, for everything that lives on the graphics card needs it.
class Screen {
public:
    struct Options {
        std::string title = "Zumalo";
        glm::ivec2 size {1920, 1080};
        ScreenMode mode = ScreenMode::Offscreen;
    };

    // Once, before anything is drawn. Without it, the first use makes an offscreen one.
    static Screen& Open(const Options& options);
    static Screen& Current();

    // From now on, every frame of this world is drawn and shown.
    void Show(World& world);
    void DrawFrame(); // once, at once
    void Present();

    // In pixels.
    glm::ivec2 size() const;
    void SetSize(glm::ivec2 size);
    Rect safeArea() const; // what no notch or rounded corner covers; y is up

    float dpi() const; // 0 when unknown
    ScreenOrientation orientation() const;
    std::vector<Display> displays() const;
    bool IsFullScreen() const;
    void SetFullScreen(bool isFullScreen);

    // For tests of phones and televisions.
    void Pretend(float dpi, const Rect& safeArea);

    Image Screenshot() const; // the last picture that was drawn

private:
    struct State;
    explicit Screen(const Options& options);
    ~Screen();

    std::unique_ptr<State> state_;
};
