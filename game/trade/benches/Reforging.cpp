/*
 * Changes the level of the placed item by the distance between that level and the slider.
 * LevelBench counts this distance as a positive number of levels, and the derived benches supply
 * the direction, cost, refund and the change itself. Each move of the slider updates the UI; Show
 * and TryWork both compute the distance anew, so they ask for the cost of the same number of
 * levels. The slider's mode must match Direction(), or the distance is 0 for each value in its
 * range.
 */
#include "game/trade/benches/Reforging.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Formulas.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/screens/ChangeLines.h"
#include "game/trade/benches/BenchTexts.h"
#include "game/trade/benches/ReforgingSlider.h"

namespace game {

ENGINE_CLASS(Reforging);
ENGINE_CLASS(Downgrading);

void LevelBench::Describe(engine::Description<LevelBench>& d) {
  d.Base<Workbench>()
      .Needed("slider", &LevelBench::slider)
      .Needed("warningText", &LevelBench::warningText);
}

void LevelBench::Awake() {
  Workbench::Awake();
  slider->ValueChangedEvent.Add(this, &LevelBench::UpdateUI);
}

bool LevelBench::Takes(const Item& item, std::string& whyFalse) const {
  if (dynamic_cast<const EquipmentItem*>(&item)) return true;
  whyFalse = Localize("OnlyEquipment");
  return false;
}

// Call this only while an item is in the slot, because the pointer is dereferenced. The cast to a
// reference throws for anything but equipment, which Takes turns away.
EquipmentItem& LevelBench::Placed() const { return dynamic_cast<EquipmentItem&>(*PlacedItem()); }

int LevelBench::LvlsToChange() const {
  // Lowering from level 10 with the slider at 7 gives (7 - 10) * -1 = 3. When raising, an item of
  // level 12 and a slider at 10 would give -2, which becomes 0, so an item above the hero's level
  // offers no work.
  return std::max(0, (slider->Value() - Placed().Lvl()) * Direction());
}

void LevelBench::ShowNothing() {
  // Forget the item, so that the slider is set up anew even if the player puts the same item in
  // again.
  shownItem = nullptr;
  slider->Object().SetActive(false);
  warningText->Object().SetActive(false);
}

void LevelBench::Show() {
  const EquipmentItem& item = Placed();
  const int heroLvl = Player::Current()->Lvl();
  // Setting up the slider also resets its value. Doing so on each update would undo the player's
  // choice, since moving the slider leads back here.
  if (shownItem != &item || shownLvl != item.Lvl() || shownHeroLvl != heroLvl) {
    slider->Translate(item);
    shownItem = &item;
    shownLvl = item.Lvl();
    shownHeroLvl = heroLvl;
  }
  const int lvls = LvlsToChange();
  // Multiplying by the direction again restores the sign: 3 levels down from 10 is 10 + 3 * -1 =
  // 7.
  const int newLvl = item.Lvl() + lvls * Direction();
  const char* color = Direction() > 0 ? betterColor : worseColor;
  const Formula<int>& growth = *CharacterFiles::Instance()->LevelStatFormula;
  View().changeLine->Show(Localize("Lvl") + " " + std::to_string(item.Lvl()),
                          lvls > 0 ? InColor(std::to_string(newLvl), color) : "");
  // The modifiers are scaled by the ratio of the growth formula at the new and the present level.
  // With no levels to change, that ratio compares a level with itself, and no colour is passed.
  ShowGrowth(*View().modifiersPanel, item.GetReforgeableModifiers(),
             growth.Evaluate(newLvl) / growth.Evaluate(item.Lvl()), lvls > 0 ? color : nullptr);
  const bool canChoose = slider->MinValue() != slider->MaxValue();
  slider->Object().SetActive(canChoose);
  warningText->Object().SetActive(!canChoose);
  ShowPrice(*View().priceLine, GetCost(item, lvls));
  ShowOwned(*View().priceLine, GetCost(item, lvls),
            PlayerItems::Of(*Player::Current()).Inventory());
  ShowRefund(*View().refundLine, GetRefund(item, lvls));
  View().workButton->SetInteractable(lvls > 0);
}

Workbench::Result LevelBench::TryWork() {
  EquipmentItem& item = Placed();
  const int lvls = LvlsToChange();
  ItemContainer& bag = PlayerItems::Of(*Player::Current()).Inventory();
  // Checked before TryChange so that a lack of resources gets its own warning. A refusal by
  // TryChange gets none here.
  if (!bag.HasItem(GetCost(item, lvls))) {
    GlobalEvents::CallWarning(Localize("NotEnoughResources"));
    return Result::Refused;
  }
  return TryChange(item, lvls, bag) ? Result::Succeeded : Result::Refused;
}

void Reforging::Describe(engine::Description<Reforging>& d) { d.Base<LevelBench>(); }

ItemAssetInfo Reforging::GetCost(const EquipmentItem& item, int lvls) const {
  return item.GetLevelIncreasementPrice(lvls);
}

bool Reforging::TryChange(EquipmentItem& item, int lvls, ItemContainer& payer) const {
  return item.TryIncreaseLevels(lvls, payer);
}

void Downgrading::Describe(engine::Description<Downgrading>& d) { d.Base<LevelBench>(); }

ItemAssetInfo Downgrading::GetCost(const EquipmentItem& item, int lvls) const {
  return item.GetLevelDecreasementPrice(lvls);
}

ItemAssetInfo Downgrading::GetRefund(const EquipmentItem& item, int lvls) const {
  return item.GetLevelDecreasementResources(lvls);
}

bool Downgrading::TryChange(EquipmentItem& item, int lvls, ItemContainer& payer) const {
  return item.TryDecreaseLevels(lvls, payer);
}

}  // namespace game
