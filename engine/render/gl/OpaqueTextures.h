#pragma once

// Which textures have no transparency at all. They hide what is behind them: no need to blend, or to draw
// that.
void SetOpaque(unsigned texture, bool isOpaque);
bool IsOpaque(unsigned texture);
