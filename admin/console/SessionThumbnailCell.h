#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class UIImage;

// Shows the thumbnail of a session in a table. A cell that is given another row gets a new one, and what the
// old one was still loading ends with it.
class SessionThumbnailCell : public Component {
public:
    static void AddTo(SceneObject& cell, const std::string& localId);

    Ref<UIImage> rawImage;

private:
    Task<void> Load(std::string localId);
};
