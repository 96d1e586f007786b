#pragma once

#include "engine/render/Color.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/scene/Ref.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIImage.h"
#include "games/rhythm/beat/AudioBeatBasedValueChanger.h"

#include <vector>

namespace Rhythm {

// Takes one of its colours on each beat. The kinds below say what gets the colour.
class AudioBeatBasedSetColorChanger : public AudioBeatBasedValueChanger<Color> {
public:
    std::vector<Color> beatColors; // white if there are none
    Color restColor;

    Color color;
    std::size_t randomIndex = 0; // of the last one taken

    void SetColor(const Color& aColor);
    Color GetColor() const { return color; }
    Color RandomColor();

protected:
    virtual void OnSetColor() = 0;

    Color CurrentValue() const override { return color; }
    Color RestValue() const override { return restColor; }
    Color NextBeatValue() override { return RandomColor(); }
    void Apply(const Color& value) override { SetColor(value); }
};

class AudioBeatBasedImageSetColorChanger : public AudioBeatBasedSetColorChanger {
public:
    std::vector<Ref<UIImage>> images;

protected:
    void OnSetColor() override;
};

class AudioBeatBasedMpImageSetColorChanger : public AudioBeatBasedSetColorChanger {
public:
    std::vector<Ref<ShapeImage>> mpImages;

protected:
    void OnSetColor() override;
};

class AudioBeatBasedLineRendererSetColorChanger : public AudioBeatBasedSetColorChanger {
public:
    std::vector<Ref<LineRenderer>> lineRenderers;

protected:
    void OnSetColor() override;
};

// For the graphic on its own object, whose colour others may change, too.
class AudioBeatBasedColorChanger : public AudioBeatBasedSetColorChanger {
protected:
    Color CurrentValue() const override;
    void OnSetColor() override;
};

} // namespace Rhythm
