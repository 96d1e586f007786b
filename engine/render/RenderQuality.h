#pragma once

enum class ShadowQuality { Disable, HardOnly, All };

// How much is drawn in lit scenes. Weak machines get less.
struct RenderQuality {
    ShadowQuality shadows = ShadowQuality::All;
    int pixelLightCount = 4;

    static RenderQuality& Current();
};
