/*
 * Registers the constructors of old items and names the JSON fields that fill an ArmorConstructor.
 * GetItemCopy then passes those values on, so each call gives a separate Armor.
 */
#include "game/legacy_items/ItemConstructor.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(ItemConstructor);
ENGINE_CLASS(ArmorConstructor);

void ArmorConstructor::Describe(engine::Description<ArmorConstructor>& d) {
  d.Base<ItemConstructor>()
      .Needed("Name", &ArmorConstructor::Name)
      .NamesText()
      .Field("Rarity", &ArmorConstructor::Rarity)
      .Field("ArmorType", &ArmorConstructor::ArmorType)
      .Field("Lvl", &ArmorConstructor::Lvl)
      .Field("Unique", &ArmorConstructor::Unique)
      .Field("mainModifiers", &ArmorConstructor::mainModifiers)
      .Field("specialModifiers", &ArmorConstructor::specialModifiers);
}

std::shared_ptr<Item> ArmorConstructor::GetItemCopy() const {
  // Armor takes its rarity as a plain number, hence the cast from the enum.
  return std::make_shared<Armor>(Name, static_cast<int>(Rarity), ArmorType, Lvl, mainModifiers,
                                 specialModifiers, Unique, 0);
}

}  // namespace game
