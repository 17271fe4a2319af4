#include "game/trade/benches/Enchanting.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Localization.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/IEquipable.h"
#include "game/items/kinds/ChanceStoneItem.h"
#include "game/items/screens/ChangeLines.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/PriceLine.h"
#include "game/trade/benches/BenchTexts.h"

namespace game {

ENGINE_CLASS(Enchanting);

void Enchanting::Describe(engine::Description<Enchanting>& d) { d.Base<Workbench>(); }

void Enchanting::Wake() {
  Workbench::Wake();
  View().itemHolders[0]->AddLimitation([](const Item& item, std::string& whyFalse) {
    if (dynamic_cast<const IEnchantable*>(&item)) return true;
    whyFalse = Localize("OnlyEquipment");
    return false;
  });
  View().itemHolders[1]->AddLimitation([](const Item& item, std::string& whyFalse) {
    if (dynamic_cast<const ChanceStoneItem*>(&item)) return true;
    whyFalse = Format(Localize("OnlyCanBePlacedFormat"), Localize("ChanceStone"));
    return false;
  });
}

ChanceStoneItem* Enchanting::ChanceStones() const {
  return dynamic_cast<ChanceStoneItem*>(View().itemHolders[1]->Item().get());
}

void Enchanting::Show() {
  auto* item = dynamic_cast<const IEnchantable*>(PlacedItem().get());
  if (!item) return;
  const int step = item->Enchantment();
  ShowPrice(*View().priceLine, CurrencyType::Crystals, item->GetNextEnchantPrice());
  if (step >= item->MaxEnchantment()) {
    View().changeLine->Show("+" + std::to_string(step) + " (Max)");
    return ShowGrowth(*View().modifiersPanel, item->GetEnchantableModifiers(), 1, nullptr);
  }
  const Formula<int>& growth = *ItemFiles::Instance()->EnchantmentStatFormula;
  View().changeLine->Show("+" + std::to_string(step),
                          InColor("+" + std::to_string(step + 1), betterColor));
  ShowGrowth(*View().modifiersPanel, item->GetEnchantableModifiers(),
             growth.Evaluate(step + 1) / growth.Evaluate(step), betterColor);
  float chance = item->EnchantChance();
  if (auto* stones = ChanceStones()) {
    chance += static_cast<float>(stones->Chance()) * static_cast<float>(stones->Amount());
  }
  View().refundLine->AddText(
      Format("{0}: {1:F0}%", Localize("SuccessChance"), std::clamp(chance, 0.0f, 100.0f)));
  View().workButton->SetInteractable(true);
}

float Enchanting::GetChanceAndRemoveStones() {
  float chance = dynamic_cast<const IEnchantable&>(*PlacedItem()).EnchantChance();
  ChanceStoneItem* stones = ChanceStones();
  int used = 0;
  while (stones && chance < 100 && used < stones->Amount()) {
    chance += static_cast<float>(stones->Chance());
    ++used;
  }
  if (used > 0) stones->AddAmount(-used);
  return chance;
}

Workbench::Result Enchanting::TryWork() {
  const auto placed = PlacedItem();
  auto* item = dynamic_cast<IEnchantable*>(placed.get());
  if (!item || item->Enchantment() >= item->MaxEnchantment()) return Result::Refused;
  Wallet& wallet = PlayerItems::Of(*Player::Current()).Wallet();
  if (!wallet.TryRemoveCurrency(CurrencyType::Crystals, item->GetNextEnchantPrice())) {
    return Result::Refused;
  }
  if (!Chance(GetChanceAndRemoveStones())) return Result::Failed;
  item->Enchant();
  return Result::Succeeded;
}

}  // namespace game
