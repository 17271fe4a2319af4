/*
 * Keeps the fixed properties of the currencies in one table and formats prices with them. The
 * getters all go through Of, which uses the enum value as the row number, so a new currency needs
 * a row at the matching position. Price combines the icon tag with the formatted amount.
 */
#include "game/items/money/Currencies.h"

#include <limits>

#include "engine/content/Describe.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"

namespace game {
namespace {

struct Currency {
  int cap = 0;
  int bottom = 0;
  float value = 0;
  int icon = 0;
  engine::Color color;
};

// In the order of CurrencyType.
constexpr Currency currencies[] = {
    {1'000'000'000, 0, 0.1f, 0, {0.93f, 0.73f, 0.17f}},
    {100'000'000, std::numeric_limits<int>::min(), 1, 1, {0, 0.67f, 0.73f}},
    {10'000'000, 0, 0, 0, {}}};

// A negative enum value turns into a huge index, so one comparison covers both ends of the table.
// An unknown currency gets a default Currency, whose cap and bottom are both 0.
Currency Of(CurrencyType currency) {
  auto index = static_cast<std::size_t>(currency);
  return index < std::size(currencies) ? currencies[index] : Currency{};
}

}  // namespace

float GetValue(CurrencyType currency) { return Of(currency).value; }
int GetIndex(CurrencyType currency) { return Of(currency).icon; }
// Crystals have icon 1, which gives the tag <sprite=1>.
std::string GetIconCode(CurrencyType currency) {
  return Format("<sprite={0}>", GetIndex(currency));
}
engine::Color GetColor(CurrencyType currency) { return Of(currency).color; }
int GetCurrencyCap(CurrencyType currency) { return Of(currency).cap; }
int GetCurrencyBottom(CurrencyType currency) { return Of(currency).bottom; }

int GoldPriceIn(CurrencyType currency, int gold) {
  if (currency == CurrencyType::Gold) return gold;
  return currency == CurrencyType::Crystals ? ToInt(gold * 10.0) : 0;
}

void Price::Describe(engine::Description<Price>& d) {
  d.Field("currencyType", &Price::CurrencyType).Field("amount", &Price::Amount);
}

// Only the number is put into the colour; the icon tag stays outside it.
std::string Price::ToString() const {
  return GetIconCode(CurrencyType) + " " +
         ColorString(NumberToStringWithSpaces(Amount), GetColor(CurrencyType));
}

std::string Price::ToStringNoColor() const {
  return GetIconCode(CurrencyType) + " " + NumberToStringWithSpaces(Amount);
}

}  // namespace game
