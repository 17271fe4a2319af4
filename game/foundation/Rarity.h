#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"
#include "game/foundation/DataAssetWithId.h"

namespace engine {
class Sprite;
}

namespace game {

// How precious an item is, and what is special about it. Saved items hold the numbers.
ENGINE_ENUM(Rarity, int, Special = -1, Undefined, Common, Uncommon, Rare, Epic, Royal, Legendary,
            Mythical);
ENGINE_ENUM(Subrarity, int, Normal, Unique, Cursed, Event);

// In which rarities are shown. Royal is white.
engine::Color GetColor(Rarity rarity);

// A rarity as items refer to it. There is one for each value in use.
class FixedRarity : public DataAssetWithShortId {
 public:
  // Begins the key of the text, and ends that of the sprite in texts: <sprite name=RarityEpic>.
  const std::string& Name() const { return name; }
  operator Rarity() const { return rarity; }
  // Behind and around the item's picture.
  const engine::Ref<engine::Sprite>& Background() const { return background; }
  const engine::Ref<engine::Sprite>& Frame() const { return frame; }
  const engine::Color& Color() const { return color; }
  // By which prices grow.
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
