/*
 * Gives item definitions their default texts and display data, built from the virtual name, icon,
 * rarity and subrarity that derived assets supply. Nothing here depends on a particular item
 * instance, so the tooltip has no amount, prices or binding.
 */
#include "game/items/ItemAsset.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/items/ObjectType.h"

namespace game {

using ItemAssetType = ObjectTypeOf<ItemAsset>;
ENGINE_CLASS(ItemAssetType);

void ItemAsset::Describe(engine::Description<ItemAsset>& d) {
  d.Base<DataAssetWithId>().Field("olderId", &ItemAsset::olderId);
}

bool ItemAsset::IsUnique() const { return *Subrarity() == game::Subrarity::Unique; }
bool ItemAsset::IsCursed() const { return *Subrarity() == game::Subrarity::Cursed; }

// A name key "Sword" leads to the text under "SwordDescription".
std::string ItemAsset::GetDescription() const { return Localize(Name() + "Description"); }
// A general fallback; ItemAssetOf overrides it with the class name of its items as the key.
std::string ItemAsset::GetLocalizedItemType() const { return Localize("Item"); }
std::string ItemAsset::LocalizeType(const std::string& key) { return Localize(key); }

ItemTranslationData ItemAsset::GetTranslationData() const {
  // Sets no amount, because an asset stands for no stack.
  return {Icon(), Rarity()->Background(), Subrarity()->Background(), Rarity()->Color()};
}

ItemInspectionData ItemAsset::GetInspectableData(const Player* viewer) const {
  ItemInspectionData data(viewer);
  data.NameText = Localize(Name());
  data.TypeText = GetLocalizedItemType();
  data.IconSprite = Icon();
  data.SetRarity(*Rarity(), *Subrarity());
  data.AddDescription({GetDescription()});
  return data;
}

}  // namespace game
