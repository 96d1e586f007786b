#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "media/collage/CollageDefinition.h"

#include <optional>

class CollageDisplayView;
class Texture;
class TweenAnimation;

// Makes a collage, shows it, and lets the players share it.
class CollageExportView : public View {
public:
    static Template<CollageExportView> StandardTemplate();

    std::optional<ThumbnailCollageDefinition> definition; // set before the view starts
    AsyncMessageBroker<> onTapBack;

    // Set by the template
    Ref<TweenAnimation> loadingIndicator;
    Ref<CollageDisplayView> collageDisplayView;

    void OnTapBack() { onTapBack.Publish(); }
    void OnTapExport(); // nothing before the collage is there

protected:
    void OnStart() override;

private:
    Task<void> GenerateAndDisplayCollage(ThumbnailCollageDefinition collage);
    Task<void> SaveTextureToFileAndExport(std::shared_ptr<Texture> collage);

    std::shared_ptr<Texture> generatedCollage_;
};
