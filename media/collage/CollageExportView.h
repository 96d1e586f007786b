#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "media/collage/CollageDefinition.h"

#include <optional>

class CollageDisplayView;
class CollageGenerator;
class Texture;

// Makes a collage, shows it, and lets the players share it.
class CollageExportView : public View {
public:
    static Template<CollageExportView> StandardTemplate();

    std::optional<ThumbnailCollageDefinition> definition; // set before the view starts
    AsyncMessageBroker<> onTapBack;

    // Set by the template
    Template<CollageGenerator> collageGeneratorTemplate;
    Ref<SceneObject> loadingIndicator;
    Ref<CollageDisplayView> collageDisplayView;

    void OnTapBack();
    void OnTapExport(); // nothing before the collage is there

protected:
    void OnStart() override;

private:
    Task<void> GenerateAndDisplayCollage(ThumbnailCollageDefinition collage);
    Task<void> SaveAndExport(std::shared_ptr<Texture> collage);

    Ref<CollageGenerator> generator_;
    std::shared_ptr<Texture> generatedCollage_;
};
