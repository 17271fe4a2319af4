#pragma once

#include "engine/content/Enum.h"
#include "engine/picture/Color.h"

namespace game {

// How precious an item is. Saved items hold the numbers.
ENGINE_ENUM(Rarity, int, Special = -1, Undefined, Common, Uncommon, Rare, Epic, Royal, Legendary,
            Mythical);

// In which rarities are shown. Royal is white.
engine::Color GetColor(Rarity rarity);

}  // namespace game
