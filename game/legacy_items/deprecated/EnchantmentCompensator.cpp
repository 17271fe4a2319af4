/*
 * Takes the enchantments off a player's items and pays their cost back in crystals. TryCompensate
 * first gathers the items from equipment, inventory and shared storage into one list, then
 * disenchants them while adding up the cost, and finally makes a single payment and shows a single
 * window with the sum.
 */
#include "game/legacy_items/deprecated/EnchantmentCompensator.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/IEquipable.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(EnchantmentCompensator);

void EnchantmentCompensator::Describe(engine::Description<EnchantmentCompensator>& d) {
  d.Method("TryCompensate", &EnchantmentCompensator::TryCompensate);
}

void EnchantmentCompensator::TryCompensate(Player& player) {
  PlayerItems& items = PlayerItems::Of(player);
  auto& equipment = Equipment::Of(player);
  // The list shares the items with their containers, so disenchanting through it changes the
  // player's real items.
  SavedItemList::Items all = equipment.GetItems();
  for (ItemContainer* each : {&items.Inventory(), &items.SharedStorage()}) {
    for (const auto& item : each->GetItems()) all.push_back(item);
    // Items that still wait for room are kept apart from the others, so they have to be added
    // separately.
    for (const auto& item : each->OverflowItemContainer().Items()) all.push_back(item);
  }
  int total = 0;
  for (const auto& item : all) {
    auto* enchanted = dynamic_cast<IEnchantable*>(item.get());
    // Skips items that can't be enchanted, for which the cast gives null, and those without an
    // enchantment.
    if (!enchanted || enchanted->Enchantment() <= 0) continue;
    // The cost must be read while the enchantment is still on the item.
    total += enchanted->GetTotalResourcesUsed();
    enchanted->Disenchant();
  }
  // Without anything to pay back, the player sees no window.
  if (total <= 0) return;
  items.Wallet().AddCurrency(CurrencyType::Crystals, total);
  constexpr float fontSize = 16;
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("EnchantmentsChange"),
      Replace(Localize("EnchantmentsChangeDescription"), "{amount}", std::to_string(total)),
      Localize("Okay"), {}, {}, fontSize);
}

}  // namespace game
