/*
 * Keeps the balances of one owner and sends their changes through SetCurrency, which stores, saves
 * and announces the new value. Adding and paying first check the balance against the cap and
 * calculate in 64 bits; the forced removal skips the cap check.
 */
#include "game/items/money/Wallet.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>

#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/Numbers.h"

namespace game {
namespace {

// Returns the amount without its sign. 64 bits, so that sums of two balances can't overflow.
std::int64_t Magnitude(int value) { return std::abs(static_cast<std::int64_t>(value)); }

}  // namespace

Wallet::Wallet(std::string ownSaveKey) : saveKey(std::move(ownSaveKey)) {
  // Only these currencies get an entry. For any other, GetCurrency returns 0 and SetCurrency does
  // nothing, so a new currency must be added here.
  for (CurrencyType each : {CurrencyType::Gold, CurrencyType::Crystals, CurrencyType::Orbs}) {
    balances[each] = SaveSystem::LoadCurrency(each, saveKey);
  }
}

int Wallet::GetCurrency(CurrencyType currency) const {
  auto found = balances.find(currency);
  return found == balances.end() ? 0 : found->second;
}

std::string Wallet::GetCurrencyString(CurrencyType currency) const {
  return NumberToStringK(static_cast<float>(GetCurrency(currency)));
}

bool Wallet::HasCurrency(CurrencyType currency, int value) const {
  int balance = GetCurrency(currency);
  return balance <= GetCurrencyCap(currency) && balance >= value;
}

void Wallet::AddCurrency(CurrencyType currency, int value) {
  std::int64_t cap = GetCurrencyCap(currency);
  std::int64_t bottom = GetCurrencyBottom(currency);
  int balance = GetCurrency(currency);
  if (balance > cap) return;
  // Clamps before the cast to int. With a cap of 1000, a balance of 900 plus 300 becomes 1000, and
  // the other 200 are lost.
  SetCurrency(currency, static_cast<int>(std::clamp(balance + Magnitude(value), bottom, cap)));
}

bool Wallet::TryRemoveCurrency(CurrencyType currency, int value) {
  int balance = GetCurrency(currency);
  // A balance above the cap refuses the payment without a warning.
  if (balance > GetCurrencyCap(currency)) return false;
  if (balance < Magnitude(value)) {
    GlobalEvents::CallWarning(Localize("NoMoney"));
    return false;
  }
  SetCurrency(currency, static_cast<int>(balance - Magnitude(value)));
  return true;
}

void Wallet::ForceRemoveCurrency(CurrencyType currency, int value) {
  SetCurrency(currency, ToInt(static_cast<double>(GetCurrency(currency) - Magnitude(value))));
}

void Wallet::SetCurrency(CurrencyType currency, int value) {
  auto found = balances.find(currency);
  if (found == balances.end()) return;
  // Changes the map before raising the event, so listeners that read the wallet already see the
  // new balance.
  found->second = value;
  SaveSystem::SaveCurrency(currency, value, saveKey);
  CurrencyChangedEvent(currency, value);
}

}  // namespace game
