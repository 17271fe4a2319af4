/*
 * Rolls a single drop against its own percent chance, and declares both of its fields as needed in
 * the content.
 */
#include "game/loot/Drop.h"

#include "engine/content/Describe.h"
#include "game/foundation/Chance.h"
#include "game/items/ItemAsset.h"

namespace game {

void Drop::Describe(engine::Description<Drop>& d) {
  d.Needed("itemBase", &Drop::itemBase).Needed("chance", &Drop::chance);
}

engine::Ref<ItemAsset> Drop::Roll() const {
  return Chance(chance) ? itemBase : engine::Ref<ItemAsset>();
}

}  // namespace game
