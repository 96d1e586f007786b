/*
 * Builds one switch for each target at the start and lets the open and close buttons swap places
 * with the panel. A switch acts on its target at once; the other way round, RefreshToggles has to
 * be called.
 */
#include "gameframework/kit/GameObjectControl.h"

#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Toggle.h"

void GameObjectControl::OnStart() {
    panel->SetActive(false);
    openButton->clicked.Subscribe(*this, [this] { SetPanelHidden(false); });
    closeButton->clicked.Subscribe(*this, [this] { SetPanelHidden(true); });
    // The panel has just been switched off, so the search must include inactive objects.
    SceneObject& layout = panel->FindInChildren<Layout>(Search::InactiveToo)->object();
    // A missing target still adds an empty entry, which keeps toggles_ and targets in step by
    // index.
    for (const Ref<SceneObject>& target : targets)
        toggles_.push_back(target ? AddToggleFor(target, layout) : Ref<Toggle>());
}

Ref<Toggle> GameObjectControl::AddToggleFor(const Ref<SceneObject>& target, SceneObject& layout) {
    Toggle& toggle = toggleTemplate.Instantiate(layout);
    toggle.object().FindInChildren<Label>(Search::InactiveToo)->SetText(target->name);
    toggle.changed.Subscribe(*this, [target](bool isOn) {
        if (target)
            target->SetActive(isOn);
    });
    return toggle;
}

void GameObjectControl::SetPanelHidden(bool hidden) {
    // Targets may have been switched elsewhere while the panel was hidden.
    if (!hidden)
        RefreshToggles();
    openButton->object().SetActive(hidden);
    panel->SetActive(!hidden);
}

void GameObjectControl::RefreshToggles() {
    for (std::size_t i = 0; i < toggles_.size(); ++i)
        if (toggles_[i] && targets[i])
            toggles_[i]->Set(targets[i]->IsActive());
}
