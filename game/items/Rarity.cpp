/*
 * Maps rarities to fixed colors with one switch. Undefined and Royal have no case and share the
 * default color, as would a new rarity until it gets a case.
 */
#include "game/items/Rarity.h"

namespace game {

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

}  // namespace game
