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

// What one unit is worth, to compare prices in different currencies.
float GetValue(CurrencyType currency);
// Of its icon in texts, and the tag that shows it.
int GetIndex(CurrencyType currency);
std::string GetIconCode(CurrencyType currency);
engine::Color GetColor(CurrencyType currency);
// Between which balances are kept. Crystals may be owed.
int GetCurrencyCap(CurrencyType currency);
int GetCurrencyBottom(CurrencyType currency);

// What plain items that cost so much gold cost in this currency. Nobody takes orbs for them.
int GoldPriceIn(CurrencyType currency, int gold);

// What something costs.
struct Price {
  game::CurrencyType CurrencyType = game::CurrencyType::Gold;
  int Amount = 0;

  // The icon and the amount, in the currency's colour or without any.
  std::string ToString() const;
  std::string ToStringNoColor() const;

  static void Describe(engine::Description<Price>& d);
};

}  // namespace game
