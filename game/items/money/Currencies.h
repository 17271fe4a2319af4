#pragma once

#include <string>

#include "engine/object/Color.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/CurrencyType.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// The value of one unit, for comparing prices in different currencies.
float GetValue(CurrencyType currency);
// GetIndex returns the number of the currency's icon, GetIconCode the tag that shows this icon in a
// text.
int GetIndex(CurrencyType currency);
std::string GetIconCode(CurrencyType currency);
engine::Color GetColor(CurrencyType currency);
// The highest and the lowest possible balance. For crystals the lowest one is negative: a debt.
int GetCurrencyCap(CurrencyType currency);
int GetCurrencyBottom(CurrencyType currency);

// Returns what an item with this price in gold costs in another currency. Returns 0 for orbs,
// because ordinary items can't be bought or sold for orbs.
int GoldPriceIn(CurrencyType currency, int gold);

// An amount in one currency, such as the price of an item.
struct Price {
  game::CurrencyType CurrencyType = game::CurrencyType::Gold;
  int Amount = 0;

  // The icon and the amount, in the currency's colour or without a colour.
  std::string ToString() const;
  std::string ToStringNoColor() const;

  static void Describe(engine::Description<Price>& d);
};

}  // namespace game
