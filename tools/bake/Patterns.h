#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Data assets that differ only by a few words and numbers: gear of many levels and rarities. The
// table's shared part has the "file" and the "asset" of each, in which "{word}" stands for what a
// row, or the lists by which all rows are multiplied, say under that word:
//
//   "shared": {
//     "file": "items/gear/{level}/{line}_{rarity}",
//     "asset": {"$class": "EquipmentItemBase", "lvl": "{level}", "icon": "icons/item/{icon}", …},
//     "each": [[{"rarity": "common"}, {"rarity": "rare"}]]
//   },
//   "rows": {"sword": {"line": "sword", "each": [{"level": 1, "icon": "sword/3"}, …]}}
//
// "usual" beside them has what most rows would say.
// A text that is nothing but one such word becomes what stands there, a number or a list as well.
Baked BakeFromPattern(const Row& row, Sources& sources);

}  // namespace bake
