/*
 * Opens the melting panel and lights a fire at the spawn point when something has been melted. The
 * panel doesn't know this NPC: the news arrives through MeltingUI::MeltedEvent, which belongs to
 * the class, so each enabled smelter hears it.
 */
#include "game/people/services/SmelterNPC.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/core/Localization.h"
#include "game/trade/benches/MeltingUI.h"
#include "game/ui/character/CharCanvasManager.h"

namespace game {

ENGINE_CLASS(SmelterNPC);

void SmelterNPC::Describe(engine::Description<SmelterNPC>& d) {
  d.Field("icon", &SmelterNPC::icon)
      .Needed("fireReference", &SmelterNPC::fireReference)
      .Needed("spawnPoint", &SmelterNPC::spawnPoint);
}

IInteractable::Data SmelterNPC::InteractableData() const {
  return {Localize("Melt"), {1, 1, 1}, icon};
}

void SmelterNPC::Interact(Player&) { CharCanvasManager::Instance()->OpenPanel("MeltPanel"); }

void SmelterNPC::OnEnable() {
  InteractAction::OnEnable();
  MeltingUI::MeltedEvent.Add(this, &SmelterNPC::OnMelted);
}

void SmelterNPC::OnDisable() {
  InteractAction::OnDisable();
  // Undoes the Add in OnEnable, so a disabled smelter isn't called.
  MeltingUI::MeltedEvent.Remove(this, &SmelterNPC::OnMelted);
}

void SmelterNPC::OnMelted() {
  // Melting again while the fire burns doesn't add a second one.
  if (!meltedEffect) meltedEffect = &fireReference->CreateAt(spawnPoint->Position());
}

}  // namespace game
