/*
 * Fetches the spectrum at each frame and stretches one line per sample to the height of its value.
 */
#include "games/rhythm/dev/AudioVisualizerTesting.h"

#include "engine/audio/AudioMixer.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace Rhythm {

void AudioVisualizerTesting::OnFrame() {
    // This holds at the first frame and whenever numOfSamples has changed; SetItemValue needs a
    // line for each index.
    if (int(visItems_.size()) != numOfSamples)
        RecreateItems();
    const std::vector<float> spectrum = Mixer().Spectrum(numOfSamples);
    for (int i = 0; i < numOfSamples; ++i)
        SetItemValue(i, spectrum.at(i));
}

void AudioVisualizerTesting::RecreateItems() {
    for (const Ref<LineRenderer>& item : visItems_)
        item->object().Destroy();
    visItems_.clear();
    for (int i = 0; i < numOfSamples; ++i)
        visItems_.push_back(itemTemplate.Instantiate(*itemsContainer));
}

void AudioVisualizerTesting::SetItemValue(int index, float value) {
    const glm::vec2 size = glm::vec2(itemBackground->transform().localScale()) - 1.0f;
    const float step = size.x / float(numOfSamples);
    const float x = step * float(index) - size.x / 2;
    visItems_[index]->SetWidth(step / 2);
    visItems_[index]->points = {{x, -size.y * value / 2, 0}, {x, size.y * value / 2, 0}};
}

} // namespace Rhythm
