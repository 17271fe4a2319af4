#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"
#include "game/foundation/DataAssetWithId.h"

namespace engine {
class Sprite;
}

namespace game {

// How precious an item is, and what is special about it. Save files contain the numbers of these
// values, so the order must not change.
ENGINE_ENUM(Rarity, int, Special = -1, Undefined, Common, Uncommon, Rare, Epic, Royal, Legendary,
            Mythical);
ENGINE_ENUM(Subrarity, int, Normal, Unique, Cursed, Event);

// The color in which texts show a rarity. White for Royal and Undefined.
engine::Color GetColor(Rarity rarity);

// The rarity asset that items refer to. The JSON defines one for each rarity in use.
class FixedRarity : public DataAssetWithShortId {
 public:
  // The localization key of the rarity begins with this name. The name of its sprite in texts ends
  // with it: <sprite name=RarityEpic>.
  const std::string& Name() const { return name; }
  operator Rarity() const { return rarity; }
  // The sprites behind and around the item's icon.
  const engine::Ref<engine::Sprite>& Background() const { return background; }
  const engine::Ref<engine::Sprite>& Frame() const { return frame; }
  const engine::Color& Color() const { return color; }
  // Greater for more precious rarities. Prices grow with it, and items are sorted by it.
  int Value() const { return value; }

  static void Describe(engine::Description<FixedRarity>& description);

 private:
  std::string name;
  Rarity rarity = Rarity::Undefined;
  engine::Ref<engine::Sprite> background;
  engine::Ref<engine::Sprite> frame;
  engine::Color color;
  int value = 0;
};

class FixedSubrarity : public engine::Asset {
 public:
  operator Subrarity() const { return subrarity; }
  const engine::Ref<engine::Sprite>& Background() const { return background; }
  const engine::Ref<engine::Sprite>& Frame() const { return frame; }
  const engine::Color& Color() const { return color; }
  int Value() const { return value; }

  static void Describe(engine::Description<FixedSubrarity>& description);

 private:
  Subrarity subrarity = Subrarity::Normal;
  engine::Ref<engine::Sprite> background;
  engine::Ref<engine::Sprite> frame;
  engine::Color color;
  int value = 0;
};

}  // namespace game
