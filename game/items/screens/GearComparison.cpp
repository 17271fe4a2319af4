#include "game/items/screens/GearComparison.h"

#include <algorithm>
#include <utility>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/items/Item.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/IEquipable.h"
#include "game/items/equipment/UnmadeGear.h"

namespace game {

ENGINE_CLASS(GearComparison);
ENGINE_CLASS(BagHints);

void GearComparison::Describe(engine::Description<GearComparison>& d) {
  d.Field("better", &GearComparison::better).Field("difference", &GearComparison::difference);
}

void GearComparison::Show(const Item* item) {
  shown = item;
  if (!worn && Player::Current()) {
    worn = Player::Current()->Object().Get<Equipment>();
    if (worn) worn->ChangedEvent.Add(this, &GearComparison::Compare);
  }
  Compare();
}

namespace {

bool IsQuality(const StatModifier& modifier) { return modifier.name == StatName::Might; }

// True for equipment from older versions of the game. It has no Might, which makes up most of the
// gear score of newer equipment. So old and new equipment can only be compared without Might.
bool LacksQuality(const IEquipable& piece) {
  return !dynamic_cast<const EquipmentItem*>(&piece) &&
         std::ranges::none_of(piece.GetStatModifiers(), IsQuality);
}

int ScoreWithoutQuality(const IEquipable& piece) {
  std::vector<StatModifier> modifiers = piece.GetStatModifiers();
  std::erase_if(modifiers, IsQuality);
  return GetScore(modifiers);
}

}  // namespace

int GearComparison::GetGain(Equipment& worn, const Item& item) {
  const ItemSlot* slot = worn.Contains(item) ? nullptr : worn.SlotFor(item);
  return slot ? GetGain(worn, item, *slot) : 0;
}

int GearComparison::GetGain(const Equipment& worn, const Item& item, const ItemSlot& slot) {
  auto* gear = dynamic_cast<const IEquipable*>(&item);
  auto* piece = dynamic_cast<const IEquipable*>(slot.Item().get());
  if (piece && LacksQuality(*piece) != LacksQuality(*gear)) {
    return ScoreWithoutQuality(*gear) - ScoreWithoutQuality(*piece);
  }
  int before = piece ? ToInt(piece->GetTotalGearScore()) : 0;
  // The new item is only a preview, without its random stats. So leave out the random stats of the
  // worn item, too.
  auto* made = dynamic_cast<const EquipmentItem*>(piece);
  if (made && dynamic_cast<const UnmadeGear*>(&item)) {
    before = ToInt(UnmadeGear(*made).GetTotalGearScore());
  }
  // Each set bonus counts as this fraction of the gear score of the other worn items, which the
  // hero keeps on. Their score is the same before and after a swap. So swapping back loses exactly
  // what the swap has gained.
  constexpr float worthOfABonus = 0.04f;
  const auto bonuses = static_cast<float>(worn.GetSetBonusesGained(slot, item));
  return ToInt(gear->GetTotalGearScore()) - before +
         ToInt(static_cast<float>(worn.GearScore() - before) * worthOfABonus * bonuses);
}

bool GearComparison::HasBetter(Equipment& worn, ItemContainer& bag, std::size_t from,
                               std::size_t to) {
  const auto& slots = bag.Slots();
  for (std::size_t i = from; i < std::min(to, slots.size()); ++i) {
    const auto& item = slots[i].Item();
    if (item && GetGain(worn, *item) > 0) return true;
  }
  return false;
}

bool GearComparison::Stays(Player& player, const Item& item) {
  Equipment& worn = Equipment::Of(player);
  const auto* levelled = dynamic_cast<const IHasLevel*>(&item);
  const bool isForLater = levelled && levelled->Lvl() > player.Lvl() && worn.CanEquip(item);
  // Check all slots, because SlotFor returns only one. The hero has two slots for artifacts, and
  // the player can drag the item to the second one.
  return isForLater || std::ranges::any_of(worn.Slots(), [&](const ItemSlot& slot) {
           return slot.CanBePlaced(&item, false) && GetGain(worn, item, slot) > 0;
         });
}

void GearComparison::TellWhatStays(Player& player) {
  const auto items = PlayerItems::Of(player).Inventory().GetItems();
  if (std::ranges::none_of(items, [&](const auto& item) { return Stays(player, *item); })) return;
  GlobalEvents::CallWarning(Localize("BetterGearStays"), {1, 1, 1});
}

void GearComparison::Compare() {
  constexpr engine::Color green{0.54f, 0.88f, 0.36f}, red{1, 0.49f, 0.42f};
  const int gain = worn && shown ? GetGain(*worn, *shown) : 0;
  if (better) better->SetActive(gain > 0);
  if (!difference) return;
  difference->SetText(gain == 0 ? "" : (gain > 0 ? "+" : "") + std::to_string(gain));
  difference->SetColor(gain > 0 ? green : red);
}

void BagHints::Describe(engine::Description<BagHints>& d) {
  d.Needed("better", &BagHints::better).Needed("waiting", &BagHints::waiting);
}

void BagHints::Initialize(Player& player) {
  owner = &player;
  ItemContainer& bag = PlayerItems::Of(player).Inventory();
  bag.ChangedEvent.Add(this, &BagHints::OnChanged);
  bag.OverflowItemContainer().ChangedEvent.Add(this, &BagHints::OnChanged);
  Equipment::Of(player).ChangedEvent.Add(this, &BagHints::OnChanged);
}

// Updates the hints at most once in a frame, however often the items change.
void BagHints::LateUpdate() {
  if (!owner || !std::exchange(isStale, false)) return;
  ItemContainer& bag = PlayerItems::Of(*owner).Inventory();
  better->SetActive(GearComparison::HasBetter(Equipment::Of(*owner), bag, 0, bag.Slots().size()));
  waiting->SetActive(bag.IsOverflowed());
}

}  // namespace game
