#pragma once

#include <map>
#include <string>

#include "engine/object/Event.h"
#include "game/items/money/Currencies.h"

namespace game {

// Holds the money of one owner. Every change is saved together with the goods that were paid for.
//
// No wallet lets a balance grow above its cap. If a balance in a save file is above the cap all the
// same, it is frozen: the player can neither add to it nor pay from it.
class Wallet : public engine::Tracked {
 public:
  // The save key of each balance is the name of its currency followed by "ownSaveKey".
  explicit Wallet(std::string ownSaveKey);

  int Gold() const { return GetCurrency(CurrencyType::Gold); }
  int Crystals() const { return GetCurrency(CurrencyType::Crystals); }
  int GetCurrency(CurrencyType currency) const;
  // The balance in short form, such as "123.5k".
  std::string GetCurrencyString(CurrencyType currency) const;

  bool CanAfford(const Price& price) const { return HasCurrency(price.CurrencyType, price.Amount); }
  bool HasCurrency(CurrencyType currency, int value) const;

  // Except for SetCurrency, the following functions ignore the sign of the amount.
  void AddCurrency(CurrencyType currency, int value);
  // When there isn't enough, warns the player, changes nothing and returns false.
  bool TryRemoveCurrency(CurrencyType currency, int value);
  bool TryPay(const Price& price) { return TryRemoveCurrency(price.CurrencyType, price.Amount); }
  // Takes the amount even if that leaves a debt.
  void ForceRemoveCurrency(CurrencyType currency, int value);
  void SetCurrency(CurrencyType currency, int value);

  // Passes the currency and its new balance.
  engine::Event<CurrencyType, int> CurrencyChangedEvent;

 private:
  std::string saveKey;
  std::map<CurrencyType, int> balances;
};

}  // namespace game
