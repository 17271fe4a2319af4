#include "game/items/ItemTraits.h"

#include "game/foundation/Numbers.h"

namespace game {

void IStackable::AddAmount(int more) { SetAmount(ToInt(static_cast<double>(Amount()) + more)); }

bool IHasDurability::IsAlmostBroken() const {
  return !IsBroken() && CurrentDurability() <= AlmostBrokenDurability();
}

DurableState IHasDurability::GetState() const {
  if (IsBroken()) return DurableState::Broken;
  if (IsAlmostBroken()) return DurableState::AlmostBroken;
  return IsDamaged() ? DurableState::Damaged : DurableState::Normal;
}

}  // namespace game
