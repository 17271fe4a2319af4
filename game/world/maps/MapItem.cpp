// Maps: items that open a location which exists for a single visit.
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemTraits.h"
#include "game/items/ObjectType.h"
#include "game/items/kinds/PlainItem.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/maps/LocationWindow.h"

namespace game {
namespace {

class MapItem;
class MapItemAsset : public ExtendedItemAsset<MapItem, DefaultStackableData> {
 public:
  // Describes the location that the map opens. If the map has several templates, each call chooses
  // one at random.
  LocationContent Content() const {
    LocationContent chosen = content;
    if (!places.empty()) chosen.templateReference = GetRandomElement(places);
    return chosen;
  }
  bool Stackable() const override { return false; }
  std::string GetLocalizedItemType() const override { return Localize("Map"); }
  // Returns the line of the map's description that says the levels of the monsters. They are red if
  // the viewer's level is too low. The descriptions of the item and of its asset both contain this
  // line.
  DescriptionElement DescribeEnemies(const Player* viewer) const {
    const bool tooHigh = viewer && viewer->Lvl() < content.lvls.min;
    return {Format("{0}: <color={1}>{2}</color>", Localize("EnemiesLvl"),
                   tooHigh ? "#f03f4a" : "white", content.lvls.ToString())};
  }
  ItemInspectionData GetInspectableData(const Player* viewer) const override {
    ItemInspectionData data = ItemAsset::GetInspectableData(viewer);
    data.AddDescription(DescribeEnemies(viewer));
    return data;
  }
  std::shared_ptr<MapItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<MapItemAsset>& d) {
    d.Base<ExtendedItemAsset>()
        .Field("content", &MapItemAsset::content)
        .Field("places", &MapItemAsset::places);
  }

 private:
  LocationContent content;
  // Each use of the map chooses one of these templates at random. If the list is empty, the
  // template in "content" is used.
  std::vector<TemplateReference> places;
};
ENGINE_CLASS(MapItemAsset);
using MapAssetType = ObjectTypeOf<MapItemAsset>;
ENGINE_CLASS(MapAssetType);

class MapItem : public PlainItem<MapItemAsset, SavesBound::No>,
                public IConsumable,
                public IHasActions {
 public:
  using PlainItem::PlainItem;

  std::vector<ActionData<Player>> GetActionsData() override {
    return {{"Consume", {this, &MapItem::Consume}}};
  }
  ItemInspectionData GetInspectableData(const Player* viewer) const override {
    ItemInspectionData data = PlainItem::GetInspectableData(viewer);
    data.AddDescription(ItemAssetT().DescribeEnemies(viewer));
    return data;
  }

  // The map is used up only when the hero travels. The callback owns the new LocationAsset until
  // the hero has arrived. From then on, the Location owns it.
  void Consume(Player&) override {
    auto* window = UserInterface::GetWindow<LocationWindow>();
    if (!window) return;
    const auto place = LocationAsset::Create(ItemAssetT().Content());
    window->OpenPUW(*place, {}, "", [place, item = engine::Ref(this)](bool travels) {
      if (travels && item) item->Destroy();
    });
  }
};

std::shared_ptr<MapItem> MapItemAsset::GetItemInstanceT() const {
  return std::make_shared<MapItem>(*this);
}

}  // namespace
}  // namespace game
