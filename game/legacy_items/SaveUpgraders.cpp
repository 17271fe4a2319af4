#include "game/legacy_items/SaveUpgraders.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/IEquipable.h"
#include "game/presentation/interface/windows/GenericWindows.h"
#include "game/presentation/interface/windows/PopupWindow.h"
#include "game/presentation/interface/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(CurrencyUpgrader);
ENGINE_CLASS(EnchantmentCompensator);

namespace {

void Tell(const std::string& heading, const std::string& description, float fontSize) {
  UserInterface::GenericWindows().GetDefaultWindow().Open(Localize(heading), description,
                                                          Localize("Okay"), {}, {}, fontSize);
}

}  // namespace

void CurrencyUpgrader::Describe(engine::Description<CurrencyUpgrader>& d) {
  d.Method("TryUpgrade", &CurrencyUpgrader::TryUpgrade);
}

void CurrencyUpgrader::TryUpgrade(Player& player) {
  PlayerItems& items = PlayerItems::Of(player);
  std::string description = Localize("CurrencyManagementChangeDescription");
  bool any = false;
  for (const auto& [currency, place] :
       {std::pair{CurrencyType::Gold, "{gold}"}, std::pair{CurrencyType::Crystals, "{crystals}"}}) {
    const int amount = SaveSystem::LoadCurrency(currency, "");
    description = Replace(description, place, NumberToStringWithSpaces(amount));
    if (amount == 0) continue;
    any = true;
    items.Wallet().AddCurrency(currency, amount);
    SaveSystem::SaveCurrency(currency, 0, "");
  }
  if (!any) return;
  constexpr int expansions = 16;
  std::vector<std::string> ids;
  for (int i = 1; i <= expansions; ++i) ids.push_back("p_stor_exp_" + std::to_string(i));
  items.PersonalStorage().TryUnlockExpansions(ids);
  Tell("CurrencyManagementChange", description, 13);
}

void EnchantmentCompensator::Describe(engine::Description<EnchantmentCompensator>& d) {
  d.Method("TryCompensate", &EnchantmentCompensator::TryCompensate);
}

void EnchantmentCompensator::TryCompensate(Player& player) {
  PlayerItems& items = PlayerItems::Of(player);
  auto& equipment = Equipment::Of(player);
  ItemFile::Items all = equipment.GetItems();
  for (ItemContainer* each : {&items.Inventory(), &items.SharedStorage()}) {
    for (const auto& item : each->GetItems()) all.push_back(item);
    for (const auto& item : each->OverflowItemContainer().Items()) all.push_back(item);
  }
  int total = 0;
  for (const auto& item : all) {
    auto* enchanted = dynamic_cast<IEnchantable*>(item.get());
    if (!enchanted || enchanted->Enchantment() <= 0) continue;
    total += enchanted->GetTotalResourcesUsed();
    enchanted->Disenchant();
  }
  if (total <= 0) return;
  items.Wallet().AddCurrency(CurrencyType::Crystals, total);
  Tell("EnchantmentsChange",
       Replace(Localize("EnchantmentsChangeDescription"), "{amount}", std::to_string(total)), 16);
}

}  // namespace game
