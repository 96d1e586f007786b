#include "engine/render/Screen.h"

#include "engine/core/Assets.h"
#include "engine/core/World.h"
#include "engine/device/Standby.h"
#include "engine/render/RenderList.h"
#include "engine/render/ScreenEffects.h"
#include "engine/render/Texture.h"
#include "engine/render/text/GlyphAtlas.h"
#include "engine/ui/Look.h"

#include <SDL.h>
#include <SDL_image.h>
#include <epoxy/gl.h>

#include <stdexcept>
#include <utility>

Screen& Screen::Current() {
    static Screen& screen = *new Screen();
    return screen;
}

// ---- The window --------------------------------------------------------------------------------------

static void Expect(bool isDone, const char* task) {
    if (!isDone)
        throw std::runtime_error(std::string("Can't ") + task + ": " + SDL_GetError());
}

// A window of the same shape that leaves some of the desktop free.
glm::ivec2 Screen::WindowSizeOn(int display) const {
    SDL_Rect room {};
    if (SDL_GetDisplayUsableBounds(display, &room) != 0)
        return options_.size;
    const glm::vec2 shares = glm::vec2(room.w, room.h) * 0.9f / glm::vec2(options_.size);
    return glm::vec2(options_.size) * std::min({shares.x, shares.y, 1.0f});
}

static SDL_Rect AreaOfDisplay(int index) {
    SDL_Rect area {};
    Expect(SDL_GetDisplayBounds(index, &area) == 0, "measure the display");
    return area;
}

void Screen::EnsureOpen() {
    if (!window_)
        Open(options_);
}

static void DressWindow(SDL_Window* window) {
    constexpr int shortestSide = 360;
    SDL_SetWindowMinimumSize(window, shortestSide, shortestSide);
    if (SDL_Surface* icon = IMG_Load(AssetFile("icons/zumalo.png").c_str())) {
        SDL_SetWindowIcon(window, icon);
        SDL_FreeSurface(icon);
    }
}

void Screen::Open(const ScreenOptions& options) {
    if (window_)
        throw std::logic_error("The screen is already open");
    options_ = options;
    if (options.mode == ScreenMode::Offscreen)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"); // until a game asks for none
    Expect(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0, "reach a display");
    const bool hasDisplay =
        SDL_GetNumVideoDisplays() > 0 && SDL_GetCurrentVideoDriver() != std::string_view("offscreen");
    if (options.mode != ScreenMode::Offscreen && !hasDisplay)
        throw std::runtime_error("There is no display to open a window on; --offscreen needs none");

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
    unsigned flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    glm::ivec2 size = options.mode == ScreenMode::Offscreen ? options.size : WindowSizeOn(0);
    if (options.mode == ScreenMode::FullScreen) { // without a window manager, only the size counts
        flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
        size = {AreaOfDisplay(0).w, AreaOfDisplay(0).h};
    }
    window_ = SDL_CreateWindow(
        options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
    Expect(window_, "open a window");
    if (options.mode != ScreenMode::Offscreen)
        DressWindow(window_);
    Expect(SDL_GL_CreateContext(window_), "draw with OpenGL ES 3");
    // Our colours are sRGB already. Some drivers hand out a window that would convert them once more.
    if (epoxy_has_gl_extension("GL_EXT_sRGB_write_control"))
        glDisable(GL_FRAMEBUFFER_SRGB_EXT);
    SetRefreshesPerPicture(1);
}

glm::ivec2 Screen::size() const {
    glm::ivec2 size = options_.size;
    if (window_)
        SDL_GL_GetDrawableSize(window_, &size.x, &size.y);
    return size;
}

void Screen::SetSize(glm::ivec2 size) {
    options_.size = size;
    if (!window_)
        return;
    if (options_.mode != ScreenMode::Offscreen)
        return SDL_SetWindowSize(window_, size.x, size.y);
    // What an offscreen window is drawn on never grows. Another window takes over all that was loaded.
    SDL_Window* larger = SDL_CreateWindow(options_.title.c_str(), 0, 0, size.x, size.y, SDL_WINDOW_OPENGL);
    Expect(larger, "open a window");
    Expect(SDL_GL_MakeCurrent(larger, SDL_GL_GetCurrentContext()) == 0, "draw in another window");
    SDL_DestroyWindow(std::exchange(window_, larger));
}

bool Screen::IsFullScreen() const {
    return window_
        && (SDL_GetWindowFlags(window_) & SDL_WINDOW_FULLSCREEN_DESKTOP) == SDL_WINDOW_FULLSCREEN_DESKTOP;
}

void Screen::SetFullScreen(bool isFullScreen) {
    if (!window_ || options_.mode == ScreenMode::Offscreen)
        return;
    const int display = SDL_GetWindowDisplayIndex(window_);
    if (isFullScreen) {
        const SDL_Rect area = AreaOfDisplay(display);
        SDL_SetWindowPosition(window_, area.x, area.y);
        SDL_SetWindowSize(window_, area.w, area.h);
        SDL_SetWindowFullscreen(window_, SDL_WINDOW_FULLSCREEN_DESKTOP);
    } else {
        const glm::ivec2 size = WindowSizeOn(display);
        const int centered = SDL_WINDOWPOS_CENTERED_DISPLAY(display);
        SDL_SetWindowFullscreen(window_, 0);
        SDL_SetWindowSize(window_, size.x, size.y);
        SDL_SetWindowPosition(window_, centered, centered);
    }
}

// ---- The display -------------------------------------------------------------------------------------

void Screen::Pretend(float dpi, const Rect& safeArea) {
    pretendedDpi_ = dpi;
    pretendedSafeArea_ = safeArea;
}

Rect Screen::safeArea() const {
    return pretendedSafeArea_.IsEmpty() ? Rect {{0, 0}, size()} : pretendedSafeArea_;
}

float Screen::dpi() const {
    float dpi = pretendedDpi_;
    if (dpi == 0 && window_ && options_.mode != ScreenMode::Offscreen)
        SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window_), &dpi, nullptr, nullptr);
    return dpi;
}

ScreenOrientation Screen::orientation() const {
    if (!window_ || options_.mode == ScreenMode::Offscreen)
        return ScreenOrientation::Unknown;
    switch (SDL_GetDisplayOrientation(SDL_GetWindowDisplayIndex(window_))) {
    case SDL_ORIENTATION_PORTRAIT:
        return ScreenOrientation::Portrait;
    case SDL_ORIENTATION_PORTRAIT_FLIPPED:
        return ScreenOrientation::PortraitUpsideDown;
    case SDL_ORIENTATION_LANDSCAPE:
        return ScreenOrientation::LandscapeLeft;
    case SDL_ORIENTATION_LANDSCAPE_FLIPPED:
        return ScreenOrientation::LandscapeRight;
    default:
        return ScreenOrientation::Unknown;
    }
}

std::vector<Display> Screen::displays() const {
    std::vector<Display> displays;
    if (options_.mode == ScreenMode::Offscreen)
        return displays;
    for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i) {
        SDL_DisplayMode mode {};
        SDL_GetDesktopDisplayMode(i, &mode);
        displays.push_back({SDL_GetDisplayName(i), {mode.w, mode.h}, float(mode.refresh_rate)});
    }
    return displays;
}

float Screen::refreshRate() const {
    SDL_DisplayMode mode {};
    const bool isKnown = window_ && options_.mode != ScreenMode::Offscreen
        && SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window_), &mode) == 0 && mode.refresh_rate > 0;
    return isKnown ? float(mode.refresh_rate) : 60;
}

void Screen::SetRefreshesPerPicture(int count) {
    if (std::exchange(refreshesPerPicture_, count) != count)
        SDL_GL_SetSwapInterval(options_.mode == ScreenMode::Offscreen ? 0 : count);
}

// ---- Frames ------------------------------------------------------------------------------------------

void Screen::Show(World& world) {
    EnsureOpen();
    Standby::Current().ended.Subscribe(world.lifetime(), [] {
        Texture::ReloadAll();
        GlyphAtlas::Current().Renew();
    });
    world.drawing.Subscribe(world.lifetime(), [this] {
        const RenderList& list = RenderList::Current();
        if (list.CamerasInOrder().empty() && !list.HasScreenRenderers())
            return; // between two scenes the last picture stays
        DrawFrame();
        SDL_GL_SwapWindow(window_);
    });
}

void Screen::DrawFrame() {
    RenderList& list = RenderList::Current();
    const std::vector<Camera*> cameras = list.CamerasInOrder();
    for (Camera* camera : cameras)
        if (camera->target)
            camera->DrawInto(*camera->target);

    const Surface screen {0, size()};
    glBindFramebuffer(GL_FRAMEBUFFER, screen.framebuffer);
    // What all screens stand on: nothing flashes between two of them.
    glClearColor(Look::ink.red, Look::ink.green, Look::ink.blue, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    ScreenEffects& effects = ScreenEffects::Current();
    const Surface surface = effects.Begin(screen);
    for (Camera* camera : cameras)
        if (!camera->target)
            camera->Draw(surface, effects.shift());
    effects.Finish(screen);
    list.DrawScreen(screen);
}

Image Screen::Screenshot() {
    EnsureOpen();
    DrawFrame();
    Image image(size());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glReadPixels(0, 0, image.size().x, image.size().y, GL_RGBA, GL_UNSIGNED_BYTE, image.bytes().data());
    image.FlipRows();
    return image;
}
