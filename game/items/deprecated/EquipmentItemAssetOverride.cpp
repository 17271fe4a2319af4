#include <string>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemFiles.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/equipment/EquipmentItemBase.h"

namespace game {
namespace {

// Shows a piece of equipment with another rarity, for lists and shops. The items that it makes have
// the equipment's own rarity. No content file (JSON) uses this class at present.
class EquipmentItemAssetOverride : public ItemAssetOf<EquipmentItem, EquipmentItemData> {
 public:
  const std::string& Name() const override { return asset->Name(); }
  engine::Ref<engine::Sprite> Icon() const override { return asset->Icon(); }
  const engine::Ref<FixedRarity>& Rarity() const override { return rarity; }
  const engine::Ref<FixedSubrarity>& Subrarity() const override { return asset->Subrarity(); }
  bool Stackable() const override { return asset->Stackable(); }
  std::string GetDescription() const override { return asset->GetDescription(); }
  int GetPrice(CurrencyType currency) const override { return asset->GetPrice(currency); }
  ItemInspectionData GetInspectableData(const Player* viewer) const override {
    return asset->GetInspectableData(viewer);
  }
  std::shared_ptr<EquipmentItem> GetItemInstanceT() const override {
    return std::make_shared<EquipmentItem>(*asset, asset->Lvl());
  }

  static void Describe(engine::Description<EquipmentItemAssetOverride>& d) {
    d.Base<ItemAsset>()
        .Needed("asset", &EquipmentItemAssetOverride::asset)
        .Needed("rarity", &EquipmentItemAssetOverride::rarity);
  }

 private:
  engine::Ref<EquipmentItemBase> asset;
  engine::Ref<FixedRarity> rarity;
};
ENGINE_CLASS(EquipmentItemAssetOverride);

}  // namespace
}  // namespace game
