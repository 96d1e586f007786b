#pragma once

#include "engine/render/components/LineRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

#include <vector>

namespace Rhythm {

// Shows the spectrum of what is playing as a row of lines.
class AudioVisualizerTesting : public Component {
public:
    // Set by the scene
    Ref<SceneObject> itemsContainer;
    Ref<SceneObject> itemBackground; // its scale is the size of the row, with a margin
    Template<LineRenderer> itemTemplate;
    int numOfSamples = 128;

protected:
    void OnFrame() override;

private:
    void RecreateItems();
    void SetItemValue(int index, float value);

    std::vector<Ref<LineRenderer>> visItems_;
};

} // namespace Rhythm
