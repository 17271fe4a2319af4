/*
 * Registers HatAsset, names the content fields that fill it, and creates hats, which needs the
 * complete type Hat.
 */
#include "tests/game/items/Hat.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/foundation/Rarity.h"

namespace game {

ENGINE_CLASS(HatAsset);

void HatAsset::Describe(engine::Description<HatAsset>& d) {
  d.Base<ExtendedItemAsset>()
      .Field("lvl", &HatAsset::lvl)
      .Field("type", &HatAsset::type)
      .Field("onlyFor", &HatAsset::onlyFor);
}

std::shared_ptr<Hat> HatAsset::GetItemInstanceT() const { return std::make_shared<Hat>(*this); }

}  // namespace game
