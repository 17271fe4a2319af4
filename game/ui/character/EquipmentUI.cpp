/*
 * Keeps the view of the worn equipment in step with the Equipment and Player objects by listening
 * to their events. Initialize makes the subscriptions that last, for changed items and the hero's
 * name, so these are handled even while the view is disabled. OnEnable and OnDisable add and
 * remove those that matter only while it is enabled, for the gear score and for dragged items.
 * Because changes can be missed in between, OnEnable first brings the score and the slot lights up
 * to date.
 */
#include "game/ui/character/EquipmentUI.h"

#include <algorithm>

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "game/characters/actors/Player.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/items/CharacterConfig.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/IEquipable.h"
#include "game/items/screens/ItemSlots.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/ui/menu/HeroPicture.h"

namespace game {

ENGINE_CLASS(EquipmentUI);

// Returns how far the value has come within its range, from 0 to 1. In the range from 300 to 1499,
// a score of 750 gives 450 / 1199, about 0.38. A missing minimum counts as 0. Without a maximum
// there is no end to measure against, so the bar is full.
float EquipmentUI::RarityGearGroup::GetFill(int value) const {
  if (!maxValue) return 1;
  const auto range = static_cast<float>(*maxValue - minValue.value_or(0));
  return std::clamp(static_cast<float>(value - minValue.value_or(0)) / range, 0.0f, 1.0f);
}

void EquipmentUI::RarityGearGroup::Describe(engine::Description<RarityGearGroup>& d) {
  d.Field("rarity", &RarityGearGroup::rarity)
      .Field("minValue", &RarityGearGroup::minValue)
      .Field("maxValue", &RarityGearGroup::maxValue);
}

void EquipmentUI::Describe(engine::Description<EquipmentUI>& d) {
  d.Needed("charNameText", &EquipmentUI::charNameText)
      .Needed("charClassText", &EquipmentUI::charClassText)
      .Needed("GearScoreNameText", &EquipmentUI::GearScoreNameText)
      .Needed("GearScoreText", &EquipmentUI::GearScoreText)
      .Needed("GearScoreFill", &EquipmentUI::GearScoreFill)
      .Field("equipSound", &EquipmentUI::equipSound)
      .Field("equipSounds", &EquipmentUI::equipSounds)
      .Field("unequipSound", &EquipmentUI::unequipSound)
      .Needed("classPictures", &EquipmentUI::classPictures)
      .Needed("picture", &EquipmentUI::picture)
      .Needed("slotUIs", &EquipmentUI::slotUIs)
      .Field("rarityGearGroups", &EquipmentUI::rarityGearGroups);
}

void EquipmentUI::Initialize(Equipment& worn, Player& player) {
  equipment = &worn;
  owner = &player;
  for (std::size_t i = 0; i < slotUIs.size(); ++i) {
    // Views and slots are matched by index, so the equipment needs at least as many slots as there
    // are views.
    slotUIs[i]->SetItemSlot(&equipment->Slots()[i]);
    equipment->Slots()[i].ItemChanged.Add(this, &EquipmentUI::OnItemChanged);
  }
  for (const auto& each : classPictures) {
    if (each->CharacterClass().Enum() == owner->Class()) picture->Show(*each);
  }
  charClassText->SetText(Localize(owner->Class()));
  owner->NameChangedEvent.Add(this, &EquipmentUI::UpdateName);
  UpdateName();
}

void EquipmentUI::UpdateName() { charNameText->SetText(owner->Name()); }

void EquipmentUI::OnEnable() {
  // The view can be enabled before Initialize has run. Then there is nothing to show or to listen
  // to.
  if (!equipment) return;
  // If the view was disabled during a drag, it didn't hear the end of it, and a light could still
  // be on.
  for (const auto& slot : slotUIs) slot->ShowPointerLight(false);
  UpdateGearScoreText(equipment->GearScore());
  GlobalEvents::ItemDragEvent.Add(this, &EquipmentUI::HighlightSlot);
  equipment->GearScoreChanged.Add(this, &EquipmentUI::UpdateGearScoreText);
}

void EquipmentUI::OnDisable() {
  GlobalEvents::ItemDragEvent.Remove(this, &EquipmentUI::HighlightSlot);
  if (equipment) equipment->GearScoreChanged.Remove(this, &EquipmentUI::UpdateGearScoreText);
}

// The first matching range wins, so the order matters if ranges overlap. With the default ranges,
// 1499 fills the Uncommon bar and 1500 starts the Rare one at 0. A score outside all ranges, such
// as a negative one, gets the default colour and an empty bar.
EquipmentUI::GearScoreRarityData EquipmentUI::GetEquipmentScoreGroup(int gearScore) const {
  for (const RarityGearGroup& group : rarityGearGroups) {
    if (group.ValueIsInside(gearScore)) return {GetColor(group.rarity), group.GetFill(gearScore)};
  }
  return {};
}

void EquipmentUI::UpdateGearScoreText(int gearScore) {
  const GearScoreRarityData data = GetEquipmentScoreGroup(gearScore);
  GearScoreText->SetText(std::to_string(gearScore));
  GearScoreText->SetColor(data.Color);
  GearScoreNameText->SetColor(data.Color);
  GearScoreFill->SetColor(data.Color);
  GearScoreFill->SetFillAmount(data.Fill);
}

void EquipmentUI::OnItemChanged(Item* item) {
  // `item` is null when the slot has been emptied, and the cast then gives null too.
  const auto* gear = dynamic_cast<IEquipable*>(item);
  const auto* own =
      gear ? TryGetValue(equipSounds, EquipmentTypeEnum(gear->EquipmentType())) : nullptr;
  // The sound of the equipment type comes first, then the general one for any item, and
  // unequipSound only for an emptied slot. If a type has an entry without a clip, it stays silent
  // and doesn't fall back to equipSound.
  const auto& sound = own ? *own : item ? equipSound : unequipSound;
  if (sound) AudioManager::Play(sound, 1, engine::SharedRandom().Range(0.9f, 1.1f));
}

void EquipmentUI::HighlightSlot(bool on, Item& item) {
  for (const auto& slot : slotUIs) {
    // Slots that can't take the item are left as they are. Each view already has its slot here,
    // because OnEnable subscribes this method only after Initialize has set the equipment.
    if (slot->ItemSlot()->CanBePlaced(&item, false)) slot->ShowPointerLight(on);
  }
}

}  // namespace game
