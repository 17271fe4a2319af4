/*
 * Raises the enchantment of the item in slot 0 by one step, for crystals and with a random outcome
 * that chance stones in slot 1 improve. The slider stores the player's choice in wantedStones, and
 * StonesToUse limits it to the stones that help. Show, GetQuestion and TryWork all ask StonesToUse
 * and ChanceWith, so the chance displayed is the one that is rolled. A drop in the stone slot
 * clears the choice, which brings back the default number.
 */
#include "game/trade/benches/Enchanting.h"

#include <algorithm>
#include <limits>

#include "engine/canvas/Button.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Localization.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/IEquipable.h"
#include "game/items/kinds/ChanceStoneItem.h"
#include "game/items/screens/ChangeLines.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/PriceLine.h"
#include "game/trade/benches/BenchTexts.h"
#include "game/trade/benches/ReforgingSlider.h"

namespace game {

ENGINE_CLASS(Enchanting);

void Enchanting::Describe(engine::Description<Enchanting>& d) {
  d.Base<Workbench>().Needed("stonesSlider", &Enchanting::stonesSlider);
}

// Takes accepts every item, so these limitations alone decide what fits into which slot.
void Enchanting::Awake() {
  Workbench::Awake();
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
  View().itemHolders[1]->ItemDroppedEvent.Add(this, &Enchanting::OnStonesChanged);
  stonesSlider->ValueChangedEvent.Add(this, &Enchanting::OnStonesChosen);
}

ChanceStoneItem* Enchanting::ChanceStones() const {
  return dynamic_cast<ChanceStoneItem*>(View().itemHolders[1]->Item().get());
}

// With a chance of 70, stones worth 20 each and five of them placed, the loop passes 70 and 90 and
// stops at 110, so two stones are useful. If the item alone reaches 100, none are.
int Enchanting::UsefulStones() const {
  const int placed = ChanceStones() ? ChanceStones()->Amount() : 0;
  int useful = 0;
  while (useful < placed && ChanceWith(useful) < 100) ++useful;
  return useful;
}

// With five useful stones and no choice made, an item at 30 percent uses all five and an item at
// 60 percent uses none. A choice of three gives three, or fewer if fewer are useful. The argument
// of value_or is evaluated even if there is a choice, so an enchantable item must be placed in any
// case.
int Enchanting::StonesToUse() const {
  constexpr float likely = 50;
  const int useful = UsefulStones();
  // If the player hasn't chosen a number of stones, use all useful ones if success is unlikely
  // without stones, and none otherwise. The player will need the stones more for later enchantment
  // steps.
  return std::min(useful, wantedStones.value_or(ChanceWith(0) < likely ? useful : 0));
}

// Callers must first make sure that the placed item is an IEnchantable, since the reference cast
// throws otherwise. A positive number of stones also requires stones in slot 1.
float Enchanting::ChanceWith(int stones) const {
  const float own = dynamic_cast<const IEnchantable&>(*PlacedItem()).EnchantChance();
  return stones > 0 ? own + static_cast<float>(ChanceStones()->Chance() * stones) : own;
}

// Remembers how many stones the player has chosen. The end of the slider means "all useful stones".
// Store this as the largest int and not as the present number, because the next enchantment step
// may need more stones.
void Enchanting::OnStonesChosen() {
  const int value = stonesSlider->Value();
  // With a maximum of 5, a value of 3 is stored as 3, but 5 is stored as the largest int. If 8
  // stones are useful at the next step, StonesToUse then returns 8.
  wantedStones = value < stonesSlider->MaxValue() ? value : std::numeric_limits<int>::max();
  UpdateUI();
}

void Enchanting::ShowNothing() { stonesSlider->Object().SetActive(false); }

void Enchanting::Show() {
  auto* item = dynamic_cast<const IEnchantable*>(PlacedItem().get());
  // Slot 0 can be empty here, for example when only stones have been placed.
  if (!item) return ShowNothing();
  const int step = item->Enchantment();
  ShowPrice(*View().priceLine, CurrencyType::Crystals, item->GetNextEnchantPrice());
  // Stop before the code below asks for the growth and the chance of a step beyond the maximum.
  // The factor 1 leaves the modifiers without growth.
  if (step >= item->MaxEnchantment()) {
    ShowNothing();
    View().changeLine->Show("+" + std::to_string(step) + " (Max)");
    return ShowGrowth(*View().modifiersPanel, item->GetEnchantableModifiers(), 1, nullptr);
  }
  const Formula<int>& growth = *ItemFiles::Instance()->EnchantmentStatFormula;
  View().changeLine->Show("+" + std::to_string(step),
                          InColor("+" + std::to_string(step + 1), betterColor));
  ShowGrowth(*View().modifiersPanel, item->GetEnchantableModifiers(),
             growth.Evaluate(step + 1) / growth.Evaluate(step), betterColor);
  const int useful = UsefulStones(), used = StonesToUse();
  std::string chance = Format("{0}: {1:F0}%", Localize("SuccessChance"), ChanceWith(0));
  if (used > 0) {
    // Cap the chance for display: 70 plus two stones worth 20 would read 110%, and is shown as
    // 100%.
    chance += " " + InColor(Format("→ {0:F0}%", std::min(ChanceWith(used), 100.0f)), betterColor);
  }
  View().refundLine->AddText(chance);
  stonesSlider->Object().SetActive(useful > 0);
  // The range ends at the useful stones and not at the placed ones. OnStonesChosen depends on this
  // when it takes the maximum to mean all useful stones.
  stonesSlider->Show(0, useful, used);
  View().workButton->SetInteractable(true);
}

// Judges the chance with the stones included: an item at 3 percent raises no question if the
// stones to be used lift it to 5 or more. An item at its maximum needs none, because TryWork
// refuses it.
std::optional<Workbench::Question> Enchanting::GetQuestion() const {
  constexpr float unlikely = 5;
  const auto* item = dynamic_cast<const IEnchantable*>(PlacedItem().get());
  if (!item || item->Enchantment() >= item->MaxEnchantment()) return {};
  const float chance = ChanceWith(StonesToUse());
  if (chance >= unlikely) return {};
  return Question{Localize("Enchanting"),
                  Format(Localize("UnlikelyToEnchant"), ToInt(chance)),
                  {CurrencyType::Crystals, item->GetNextEnchantPrice()}};
}

Workbench::Result Enchanting::TryWork() {
  const auto placed = PlacedItem();
  auto* item = dynamic_cast<IEnchantable*>(placed.get());
  if (!item || item->Enchantment() >= item->MaxEnchantment()) return Result::Refused;
  Wallet& wallet = PlayerItems::Of(*Player::Current()).Wallet();
  // The crystals are spent before the roll and don't come back if it fails.
  if (!wallet.TryRemoveCurrency(CurrencyType::Crystals, item->GetNextEnchantPrice())) {
    return Result::Refused;
  }
  // Fix the number and roll before removing stones. Both StonesToUse and ChanceWith read the stack
  // in slot 1, and would give other results once it has shrunk. The stones are used up on failure
  // too.
  const int stones = StonesToUse();
  const bool succeeded = Chance(ChanceWith(stones));
  if (stones > 0) ChanceStones()->AddAmount(-stones);
  if (!succeeded) return Result::Failed;
  item->Enchant();
  // Lock the item, so that the player doesn't sell or melt it by mistake.
  placed->SetLocked(true);
  return Result::Succeeded;
}

}  // namespace game
