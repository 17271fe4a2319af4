/*
 * Keeps a label in step with one currency of a wallet. Show subscribes to the wallet and draws the
 * balance at once. Later changes only set the dirty flag, and LateUpdate redraws the text.
 */
#include "game/items/money/CurrencyInspector.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"

namespace game {

ENGINE_CLASS(CurrencyInspector);

void CurrencyInspector::Describe(engine::Description<CurrencyInspector>& d) {
  d.Field("InspectedCurrency", &CurrencyInspector::InspectedCurrency)
      .Needed("CurrencyText", &CurrencyInspector::CurrencyText)
      .Field("CurrencyIcon", &CurrencyInspector::CurrencyIcon)
      .Field("autoInitialize", &CurrencyInspector::autoInitialize)
      .Method("Show", &CurrencyInspector::Show);
}

void CurrencyInspector::Show(Wallet& shown) {
  // Unsubscribes first, so that a wallet shown earlier can't mark this label as dirty any more.
  if (wallet) wallet->CurrencyChangedEvent.Remove(this, &CurrencyInspector::OnCurrencyChanged);
  wallet = &shown;
  wallet->CurrencyChangedEvent.Add(this, &CurrencyInspector::OnCurrencyChanged);
  UpdateCurrency();
}

void CurrencyInspector::LateUpdate() {
  // Tried again in each frame until there is a current player. A wallet passed to Show before that
  // is kept.
  if (autoInitialize && !wallet && Player::Current()) {
    Show(PlayerItems::Of(*Player::Current()).Wallet());
  }
  if (dirty && wallet) UpdateCurrency();
}

void CurrencyInspector::OnCurrencyChanged(CurrencyType currency, int) {
  // Uses |= because a later change of another currency in the same frame must not clear the flag.
  dirty |= currency == InspectedCurrency;
}

// Needs a wallet: Show sets it before the call, and LateUpdate checks for it.
void CurrencyInspector::UpdateCurrency() {
  dirty = false;
  std::string balance = wallet->GetCurrencyString(InspectedCurrency);
  CurrencyText->SetText(CurrencyIcon ? GetIconCode(InspectedCurrency) + " " + balance : balance);
}

}  // namespace game
