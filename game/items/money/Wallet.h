#pragma once

#include <map>
#include <string>

#include "engine/object/Event.h"
#include "game/items/money/Currencies.h"

namespace game {

// The money of one owner. Every change is saved together with what it was paid for.
//
// A balance above its cap, which no wallet makes, is frozen: it neither grows nor pays.
class Wallet : public engine::Tracked {
 public:
  // The balances are kept under the names of the currencies with this key behind them.
  explicit Wallet(std::string ownSaveKey);

  int Gold() const { return GetCurrency(CurrencyType::Gold); }
  int Crystals() const { return GetCurrency(CurrencyType::Crystals); }
  int GetCurrency(CurrencyType currency) const;
  // In short: "123.5k".
  std::string GetCurrencyString(CurrencyType currency) const;

  bool CanAfford(const Price& price) const { return HasCurrency(price.CurrencyType, price.Amount); }
  bool HasCurrency(CurrencyType currency, int value) const;

  // For all amounts here, the sign doesn't matter.
  void AddCurrency(CurrencyType currency, int value);
  // Tells the player when there isn't enough, and leaves the balance alone.
  bool TryRemoveCurrency(CurrencyType currency, int value);
  bool TryPay(const Price& price) { return TryRemoveCurrency(price.CurrencyType, price.Amount); }
  // Takes it even if that leaves a debt.
  void ForceRemoveCurrency(CurrencyType currency, int value);
  void SetCurrency(CurrencyType currency, int value);

  // The currency and its new balance.
  engine::Event<CurrencyType, int> CurrencyChangedEvent;

 private:
  std::string saveKey;
  std::map<CurrencyType, int> balances;
};

}  // namespace game
