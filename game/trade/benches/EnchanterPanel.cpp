/*
 * Puts a card into the equipment in slot 0, or extracts the one that it already contains. The
 * state of the equipment decides the direction: TryWork extracts if the equipment is enchanted and
 * inserts the card from slot 1 otherwise, and Show offers only the matching button. Extraction
 * takes a detour through a window with the price, whose action is the inherited Work. Dropping
 * something into either slot plays an animation, and a change of equipment also sends the placed
 * card back.
 */
#include "game/trade/benches/EnchanterPanel.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/equipment/Enchanter.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/screens/ChangeLines.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/PriceLine.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(EnchanterPanel);

void EnchanterPanel::Describe(engine::Description<EnchanterPanel>& d) {
  d.Base<Workbench>()
      .Needed("disenchantButton", &EnchanterPanel::disenchantButton)
      .Needed("circleImage", &EnchanterPanel::circleImage)
      .Needed("animator", &EnchanterPanel::animator)
      .Method("Disenchant", &EnchanterPanel::Disenchant);
}

// Slot 0 is for equipment and slot 1 for the card; the accessors and Show depend on these indices.
// Takes accepts everything, so the limitations added here are what keeps wrong items out of each
// slot.
void EnchanterPanel::Awake() {
  Workbench::Awake();
  ItemHolder& equipment = *View().itemHolders[0];
  equipment.AddLimitation([](const Item& item, std::string& whyFalse) {
    if (Enchanter::CanBeEnchanted(dynamic_cast<const ItemInstance*>(&item))) return true;
    whyFalse = Localize("OnlyEquipment");
    return false;
  });
  equipment.ItemDroppedEvent.Add(this, &EnchanterPanel::OnEquipmentChanged);
  ItemHolder& card = *View().itemHolders[1];
  card.AddLimitation(
      [this](const Item& item, std::string& whyFalse) { return TakesCard(item, whyFalse); });
  card.ItemDroppedEvent.Add(this, &EnchanterPanel::OnCardChanged);
}

// Null if the slot is empty or holds another kind of item. The pointer doesn't own the item.
EquipmentItem* EnchanterPanel::Equipment() const {
  return dynamic_cast<EquipmentItem*>(View().itemHolders[0]->Item().get());
}

CardItem* EnchanterPanel::Card() const {
  return dynamic_cast<CardItem*>(View().itemHolders[1]->Item().get());
}

// The order of the tests matters: type and level can be compared only once both the equipment and
// the card are known. A card that requires level 20 is refused for equipment of level 19 and
// accepted from level 20 on.
bool EnchanterPanel::TakesCard(const Item& item, std::string& whyFalse) const {
  const EquipmentItem* equipment = Equipment();
  auto* card = dynamic_cast<const CardItem*>(&item);
  if (!equipment) {
    whyFalse = Localize("EquipmentItemFirst");
  } else if (!card) {
    whyFalse = Localize("OnlyEnchantment");
  } else if (!card->SupportsEquipmentType(equipment->EquipmentType())) {
    whyFalse = Replace(Localize("WrongCardType"), "{type}",
                       "<color=white>[" + equipment->EquipmentType().Localize() + "]</color>");
  } else if (equipment->Lvl() < card->ItemAssetT().RequiredLvl()) {
    whyFalse = Localize("LvlIsTooLow");
  } else {
    return true;
  }
  return false;
}

void EnchanterPanel::OnEquipmentChanged(const std::shared_ptr<Item>& placed) {
  // The player has chosen the placed card for the previous equipment, so return it to the bag.
  View().itemHolders[1]->TryUnblockCurrentItem();
  animator->Play(placed ? "EquipmentPut" : "EquipmentRemoved");
  // Equipment() reads the slot and not the argument, so the holder must already contain the new
  // item when it raises the event.
  if (placed && Equipment()->CardContainer().IsEnchanted()) animator->Play("ShowStats");
}

void EnchanterPanel::OnCardChanged(const std::shared_ptr<Item>& placed) {
  animator->Play(placed ? "CardPut" : "CardRemoved");
}

// Null stands for "no card": the circle turns pale, and no name or modifiers are added.
void EnchanterPanel::ShowCard(const CardItem* card) {
  constexpr engine::Color pale{1, 1, 1, 0.3f};
  circleImage->SetColor(card ? card->Rarity()->Color() : pale);
  if (!card) return;
  View().changeLine->Show(ColorString(card->LocalizedName(), card->Rarity()->Color()));
  for (const FixedStatModifier& each : card->ItemAssetT().Modifiers()) {
    View().modifiersPanel->AddLine(each.ToString(), "");
  }
}

// A card inside the equipment takes precedence over one in slot 1. It hides the card slot and the
// work button, and brings up the disenchant button and the price. Without equipment, the info
// panel replaces the practice panel.
void EnchanterPanel::Show() {
  const EquipmentItem* equipment = Equipment();
  const CardItem* inserted = equipment ? equipment->CardContainer().Card().get() : nullptr;
  View().infoPanel->SetActive(!equipment);
  View().practicePanel->SetActive(equipment != nullptr);
  View().itemHolders[1]->Object().SetActive(!inserted);
  View().workButton->Object().SetActive(!inserted);
  disenchantButton->SetActive(inserted != nullptr);
  ShowCard(inserted ? inserted : Card());
  if (inserted) {
    View().priceLine->AddText(Enchanter::GetDisenchantPrice(*equipment).ToString());
  }
  View().workButton->SetInteractable(Card() != nullptr);
}

// Needs equipment in slot 0, because the price is read from it at once. Nothing is charged here;
// that is left to the action that the window runs.
void EnchanterPanel::Disenchant() {
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("CardExtraction"), Localize("CardExtractionDescription"),
      Enchanter::GetDisenchantPrice(*Equipment()).ToStringNoColor(),
      engine::Action(this, &EnchanterPanel::Work));
}

Workbench::Result EnchanterPanel::TryWork() {
  EquipmentItem* equipment = Equipment();
  Player& player = *Player::Current();
  // Decides by the equipment and not by the button pressed, so an enchanted item is never given a
  // second card here.
  if (equipment && equipment->CardContainer().IsEnchanted()) {
    if (!Enchanter::Disenchant(player, equipment)) return Result::Refused;
    animator->Play("Disenchant");
    return Result::Succeeded;
  }
  std::string whyNot;
  if (!Enchanter::Enchant(equipment, Card(), whyNot)) return Result::Refused;
  // Inserting used up only one card of the placed stack. Return the rest to the bag.
  View().itemHolders[1]->TryUnblockCurrentItem();
  animator->Play("Enchant");
  return Result::Succeeded;
}

}  // namespace game
