#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/CurrencyType.h"

namespace engine {
class Label;
}

namespace game {

class Wallet;

// Shows the balance of one currency. If autoInitialize is true, shows the balance of the current
// player. Otherwise code has to call Show with a wallet.
class CurrencyInspector : public engine::Component {
 public:
  void Show(Wallet& shown);

  static void Describe(engine::Description<CurrencyInspector>& d);

 protected:
  // Updates the text at most once in a frame, however often the balance changes.
  void LateUpdate() override;

 private:
  void OnCurrencyChanged(CurrencyType currency, int balance);
  void UpdateCurrency();

  CurrencyType InspectedCurrency = CurrencyType::Gold;
  engine::Ref<engine::Label> CurrencyText;
  bool CurrencyIcon = false;  // whether an icon stands before the number
  bool autoInitialize = true;
  engine::Ref<Wallet> wallet;
  bool dirty = false;
};

}  // namespace game
