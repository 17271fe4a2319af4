#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/ILocation.h"
#include "game/core/Sprites.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemInstance.h"
#include "game/loot/deprecated/CustomDropHolder.h"
#include "game/world/resources/WorldResource.h"

namespace game {
namespace {

// Drops the pieces of a resource one by one. Each piece is a CustomDropHolder, which can show
// another sprite than the item's icon. No file in content/ uses this class.
class CustomDropper : public WorldResource::IDropper {
 public:
  void Drop(const ItemAssetInfo& info, engine::Vector2 position) const override {
    ILocation* place = ILocation::Current();
    auto& random = engine::SharedRandom();
    for (int i = 0; i < info.Amount(); ++i) {
      auto& holder = PoolerV3::GetObject(dropHolderTemplate);
      holder.Spawn(info.itemBase->GetItemInstance(), GetRandomElement(modelSprites->sprites),
                   lightSprite, position, place ? &place->Root() : nullptr);
      const auto aside = static_cast<float>(random.Range(-100, 100));
      const auto up = static_cast<float>(random.Range(27, 100));
      holder.SetVelocity({aside, up});
    }
  }

  static void Describe(engine::Description<CustomDropper>& d) {
    d.Base<WorldResource::IDropper>()
        .Needed("dropHolderTemplate", &CustomDropper::dropHolderTemplate)
        .Needed("modelSprites", &CustomDropper::modelSprites)
        .Field("lightSprite", &CustomDropper::lightSprite);
  }

 private:
  engine::TemplateOf<CustomDropHolder> dropHolderTemplate;
  engine::Ref<SpriteGroup> modelSprites;
  engine::Ref<engine::Sprite> lightSprite;
};
ENGINE_CLASS(CustomDropper);

}  // namespace
}  // namespace game
