#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe for many data assets (JSON) that differ only in a few words and numbers, such as gear
// of many levels and rarities. The table's shared part has the patterns "file" and "asset". In
// these, each "{word}" is replaced by the value with this name, which comes from the row or from
// one of the "each" lists. Each combination of a row with one entry of each list makes one asset:
//
//   "shared": {
//     "file": "items/gear/{level}/{line}_{rarity}",
//     "asset": {"$class": "EquipmentItemBase", "lvl": "{level}", "icon": "icons/item/{icon}", …},
//     "each": [[{"rarity": "common"}, {"rarity": "rare"}]]
//   },
//   "rows": {"sword": {"line": "sword", "each": [{"level": 1, "icon": "sword/3"}, …]}}
//
// The shared field "usual" has default values for words that a row doesn't set. If a text in a
// pattern is nothing but one "{word}", the value replaces the whole text, so it may also be a
// number or a list.
Baked BakeFromPattern(const Row& row, Sources& sources);

}  // namespace bake
