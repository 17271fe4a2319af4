#include "game/foundation/Rarity.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"

namespace game {

ENGINE_CLASS(FixedRarity);
ENGINE_CLASS(FixedSubrarity);

engine::Color GetColor(Rarity rarity) {
  switch (rarity) {
    case Rarity::Special:
      return engine::Color::Hex(0xFFF996);
    case Rarity::Common:
      return engine::Color::Hex(0x9EC2E8);
    case Rarity::Uncommon:
      return engine::Color::Hex(0x29BA59);
    case Rarity::Rare:
      return engine::Color::Hex(0x00A3FF);
    case Rarity::Epic:
      return engine::Color::Hex(0xBF40FF);
    case Rarity::Legendary:
      return engine::Color::Hex(0xFF8000);
    case Rarity::Mythical:
      return engine::Color::Hex(0x00E4F2);
    default:
      return {};
  }
}

void FixedRarity::Describe(engine::Description<FixedRarity>& description) {
  description.Base<DataAssetWithId>()
      .Field("name", &FixedRarity::name)
      .NamesText({"Item"})
      .Field("rarity", &FixedRarity::rarity)
      .Field("background", &FixedRarity::background)
      .Field("frame", &FixedRarity::frame)
      .Field("color", &FixedRarity::color)
      .Field("value", &FixedRarity::value);
}

void FixedSubrarity::Describe(engine::Description<FixedSubrarity>& description) {
  description.Field("subrarity", &FixedSubrarity::subrarity)
      .Field("background", &FixedSubrarity::background)
      .Field("frame", &FixedSubrarity::frame)
      .Field("color", &FixedSubrarity::color)
      .Field("value", &FixedSubrarity::value);
}

}  // namespace game
