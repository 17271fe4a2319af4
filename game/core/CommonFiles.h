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

// Data that several modules share and that is set in the JSON: sprites that code finds by name, and
// the colors of rarities in texts.
class CommonFiles : public Registry<CommonFiles> {
 public:
  // Returns a sprite from spritesHolders. For an unknown name, logs a warning and returns null.
  static engine::Ref<engine::Sprite> GetSprite(const std::string& name);
  // Returns a text such as "Epic item", translated and in the color of the rarity. Unique items
  // have texts of their own.
  static std::string GetRarityString(const FixedRarity& rarity, const FixedSubrarity& subrarity);
  // Returns the color for a rarity from 1 to 7. In old versions of the game, a rarity was only such
  // a number, and had no asset of its own.
  static engine::Color GetRarityColorOld(int rarity);

  engine::Ref<engine::Sprite> emptySprite;
  std::vector<engine::Ref<SpritesHolder>> spritesHolders;
  InspectorDictionary<Rarity, engine::Color> rarityColorsDictionary;

  void Initialize() override;

  static void Describe(engine::Description<CommonFiles>& d);
};

}  // namespace game
