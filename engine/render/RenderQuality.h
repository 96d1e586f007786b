#pragma once

enum class ShadowQuality { Disable, HardOnly, All };

// How much is drawn in lit scenes. Weak machines get less.
struct RenderQuality {
    ShadowQuality shadows = ShadowQuality::All;
    int pixelLightCount = 4;

    // Presets, from 0 for the cheapest to 2 for the values above. A level beyond them sets the nearest one.
    int level() const; // the highest preset that is reached
    void SetLevel(int level);

    static RenderQuality& Current();
};
