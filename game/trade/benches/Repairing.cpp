/*
 * Repairs damaged items for gold, by two routes that share DurablesOf, GetPrice and TryRepair. The
 * bench route works on the items in the slots through Show and TryWork. The other starts at
 * OpenRepairEquipmentWindow, asks the player to confirm a price, and ends in RepairWorn. Both
 * select the damaged items again just before paying, and both raise repairEvent after success.
 */
#include "game/trade/benches/Repairing.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/IEquipable.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/trade/benches/BenchTexts.h"

namespace game {

ENGINE_CLASS(Repairing);

namespace {

// An item without durability counts as undamaged.
bool IsDamaged(const Item& item) {
  auto* durable = dynamic_cast<const IHasDurability*>(&item);
  return durable && durable->IsDamaged();
}

Repairing::Durables DurablesOf(const std::vector<std::shared_ptr<Item>>& items) {
  Repairing::Durables durables;
  for (const auto& item : items) {
    auto* each = dynamic_cast<IReapirable*>(item.get());
    // A null entry gives a null cast and is skipped, so this test must come before the item is
    // dereferenced. The list holds plain pointers, which are valid only as long as something else
    // owns the items.
    if (each && IsDamaged(*item)) durables.push_back(each);
  }
  return durables;
}

}  // namespace

void Repairing::Describe(engine::Description<Repairing>& d) {
  d.Base<Workbench>()
      .Field("repairEvent", &Repairing::repairEvent)
      .Method("OpenRepairEquipmentWindow", &Repairing::OpenRepairEquipmentWindow);
}

int Repairing::GetPrice(const Durables& items) {
  float price = 0;
  for (const IReapirable* each : items) price += each->GetRepairPrice();
  // Converting the sum once keeps the fractions: two items at 1.6 each cost 3.2, thus 3 gold,
  // where converting each first would give 1 + 1 = 2.
  return ToInt(price);
}

bool Repairing::TryRepair(const Durables& items) {
  Wallet& wallet = PlayerItems::Of(*Player::Current()).Wallet();
  // The whole price is taken in one step before any repair, so a failed payment leaves every item
  // as it was.
  if (!wallet.TryRemoveCurrency(CurrencyType::Gold, GetPrice(items))) return false;
  for (IReapirable* each : items) each->Repair();
  return true;
}

bool Repairing::Takes(const Item& item, std::string& whyFalse) const {
  const bool isRepairable = dynamic_cast<const IReapirable*>(&item) != nullptr;
  if (isRepairable && IsDamaged(item)) return true;
  // An item that could be repaired but is intact gets a different message from one that can't be
  // repaired at all.
  whyFalse = Localize(isRepairable ? "ItemIsNotDamaged" : "OnlyArmorCanBeRepaired");
  return false;
}

void Repairing::Show() {
  const Durables placed = DurablesOf(Items());
  View().infoPanel->SetActive(true);
  View().practicePanel->SetActive(false);
  ShowPrice(*View().priceLine, CurrencyType::Gold, GetPrice(placed));
  // With nothing damaged in the slots, the price is 0 and the button is disabled.
  View().workButton->SetInteractable(!placed.empty());
}

Workbench::Result Repairing::TryWork() {
  const Durables placed = DurablesOf(Items());
  if (placed.empty() || !TryRepair(placed)) return Result::Refused;
  repairEvent();
  return Result::Succeeded;
}

void Repairing::OpenRepairEquipmentWindow() {
  const auto worn = Equipment::Of(*Player::Current()).GetItems();
  const Durables damaged = DurablesOf(worn);
  if (damaged.empty()) {
    constexpr engine::Color yellow{1, 0.92156863f, 0.015686275f};
    return GlobalEvents::CallWarning(Localize("EquipmentIsNotDamaged"), yellow);
  }
  const std::string price =
      GetIconCode(CurrencyType::Gold) + NumberToStringK(static_cast<float>(GetPrice(damaged)));
  // The callback runs after this method has returned, so it holds its own copy of the list, whose
  // shared pointers keep the items alive. The bench may be gone by then, which is why self is
  // tested.
  UserInterface::GenericWindows().GetDefaultWindow().Open(Localize("RepairEquipment"),
                                                          Localize("RepairEquipmentDescription"),
                                                          price, [self = engine::Ref(this), worn] {
                                                            if (self) self->RepairWorn(worn);
                                                          });
}

void Repairing::RepairWorn(const std::vector<std::shared_ptr<Item>>& worn) {
  // The damage is looked up anew, as an item may have been repaired while the window was open. The
  // gold taken is then the current price, even if the window showed another.
  if (!TryRepair(DurablesOf(worn))) return;
  repairEvent();
  // This route returns no Result, so it plays the success sound itself. The sounds are optional.
  if (View().succeededSounds) View().succeededSounds->PlayRandom(1);
}

}  // namespace game
