#pragma once

enum class ShadowQuality { Disable, HardOnly, All };

// How much is drawn. Weak machines get less.
struct RenderQuality {
    ShadowQuality shadows = ShadowQuality::All; // HardOnly draws them without soft edges
    int pixelLightCount = 4;                    // in lit scenes; there are none so far

    // Presets, from 0 for the cheapest to 2 for the values above. A level beyond them sets the nearest one.
    int level() const; // the highest preset that is reached
    void SetLevel(int level);

    static RenderQuality& Current();
};
