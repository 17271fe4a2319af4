/*
 * Implements the shared logic of stacks and durability on top of the virtual getters and setters
 * of each item.
 */
#include "game/items/ItemTraits.h"

#include "game/foundation/Numbers.h"
#include "game/items/Item.h"

namespace game {

void IStackable::AddAmount(int more) { SetAmount(ToInt(static_cast<double>(Amount()) + more)); }

void IStackable::Join(const IStackable& other) {
  AddAmount(other.Amount());
  const auto* item = dynamic_cast<const Item*>(&other);
  // Only ever sets the lock, so a locked target stays locked when an unlocked stack joins it.
  if (item && item->Locked()) dynamic_cast<Item&>(*this).SetLocked(true);
}

bool IHasDurability::IsAlmostBroken() const {
  return !IsBroken() && CurrentDurability() <= AlmostBrokenDurability();
}

// Tests the worst state first, because a broken item also counts as damaged. With a maximum of 100
// and a threshold of 20, 0 is Broken, 15 AlmostBroken, 60 Damaged and 100 Normal.
DurableState IHasDurability::GetState() const {
  if (IsBroken()) return DurableState::Broken;
  if (IsAlmostBroken()) return DurableState::AlmostBroken;
  return IsDamaged() ? DurableState::Damaged : DurableState::Normal;
}

}  // namespace game
