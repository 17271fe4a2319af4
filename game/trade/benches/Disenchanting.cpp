/*
 * Takes the enchantment off an item for a price in gold and pays back 80 percent of the resources
 * that went into it. Takes admits only items with at least one enchantment step, and the other
 * overrides count on that: they cast the placed item to an IEnchantable reference without a test
 * of their own. Show, GetQuestion and TryWork read the price and refund from the same calls, so
 * the player pays and gets what the bench has displayed.
 */
#include "game/trade/benches/Disenchanting.h"

#include "engine/canvas/Button.h"
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/IEquipable.h"
#include "game/items/money/CurrencyItem.h"
#include "game/items/screens/ChangeLines.h"
#include "game/trade/benches/BenchTexts.h"

namespace game {

ENGINE_CLASS(Disenchanting);

void Disenchanting::Describe(engine::Description<Disenchanting>& d) { d.Base<Workbench>(); }

// An item that has used 250 resources gives back 0.8 * 250 = 200.
int Disenchanting::GetRefund(const IEnchantable& item) {
  return ToInt(0.8f * static_cast<float>(item.GetTotalResourcesUsed()));
}

// Tells two refusals apart: an IEnchantable at +0 gets "OnlyEnchanted", and an item that isn't
// IEnchantable at all gets "OnlyEquipment".
bool Disenchanting::Takes(const Item& item, std::string& whyFalse) const {
  auto* enchantable = dynamic_cast<const IEnchantable*>(&item);
  if (enchantable && enchantable->Enchantment() > 0) return true;
  whyFalse = Localize(enchantable ? "OnlyEnchanted" : "OnlyEquipment");
  return false;
}

void Disenchanting::Show() {
  const auto& item = dynamic_cast<const IEnchantable&>(*PlacedItem());
  const Formula<int>& growth = *ItemFiles::Instance()->EnchantmentStatFormula;
  View().changeLine->Show("+" + std::to_string(item.Enchantment()), InColor("+0", worseColor));
  // The ratio leads from the present step back to +0. If the formula yields 1 at step 0 and 1.25
  // at the present step, the factor is 0.8.
  ShowGrowth(*View().modifiersPanel, item.GetEnchantableModifiers(),
             growth.Evaluate(0) / growth.Evaluate(item.Enchantment()), worseColor);
  ShowPrice(*View().priceLine, CurrencyType::Gold, ToInt(item.DisenchantPrice()));
  ShowRefund(*View().refundLine, {ItemFiles::Instance()->CrystalItemBase, GetRefund(item)});
  View().workButton->SetInteractable(true);
}

std::optional<Workbench::Question> Disenchanting::GetQuestion() const {
  // The player must confirm if the enchantment has cost at least this many crystals.
  constexpr int expensive = 1000;
  const auto& item = dynamic_cast<const IEnchantable&>(*PlacedItem());
  // An item with 999 resources used is disenchanted without a question; from 1000 on, the player
  // is asked.
  if (item.GetTotalResourcesUsed() < expensive) return {};
  return Question{Localize("Disenchanting"),
                  Format(Localize("DearToDisenchant"), item.Enchantment()),
                  {CurrencyType::Gold, ToInt(item.DisenchantPrice())}};
}

Workbench::Result Disenchanting::TryWork() {
  auto& item = dynamic_cast<IEnchantable&>(*PlacedItem());
  Wallet& wallet = PlayerItems::Of(*Player::Current()).Wallet();
  // Charge the gold before anything else, so that a refusal leaves both the crystals and the item
  // as they were.
  if (!wallet.TryRemoveCurrency(CurrencyType::Gold, ToInt(item.DisenchantPrice()))) {
    return Result::Refused;
  }
  // Work out the refund while the item still has its steps, because it depends on what they have
  // cost.
  wallet.AddCurrency(CurrencyType::Crystals, GetRefund(item));
  item.Disenchant();
  return Result::Succeeded;
}

}  // namespace game
