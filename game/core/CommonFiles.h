#pragma once

#include <string>
#include <vector>

#include "engine/object/Color.h"
#include "game/core/Registry.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/collections/InspectorDictionary.h"

namespace engine {
class Sprite;
}

namespace game {

class SpritesHolder;

// What belongs to no subject alone: the sprites that code finds by name, and how rarities look in
// texts.
class CommonFiles : public Registry<CommonFiles> {
 public:
  // One of the sprites that content names for code; none, with a warning, for an unknown name.
  static engine::Ref<engine::Sprite> GetSprite(const std::string& name);
  // "Epic item", translated and in its colour. Unique items have names of their own.
  static std::string GetRarityString(const FixedRarity& rarity, const FixedSubrarity& subrarity);
  // The colours that items had before each rarity got its own asset.
  static engine::Color GetRarityColorOld(int rarity);

  engine::Ref<engine::Sprite> emptySprite;
  std::vector<engine::Ref<SpritesHolder>> spritesHolders;
  InspectorDictionary<Rarity, engine::Color> rarityColorsDictionary;

  void Initialize() override;

  static void Describe(engine::Description<CommonFiles>& d);
};

}  // namespace game
