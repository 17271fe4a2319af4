#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/CurrencyType.h"

namespace engine {
class Label;
}

namespace game {

class Wallet;

// Shows how much of a currency somebody has: the one who plays, as soon as there is one, unless
// content says otherwise.
class CurrencyInspector : public engine::Component {
 public:
  void Show(Wallet& shown);

  static void Describe(engine::Description<CurrencyInspector>& d);

 protected:
  // Once a frame at most, however often the balance changes.
  void LateUpdate() override;

 private:
  void OnCurrencyChanged(CurrencyType currency, int balance);
  void UpdateCurrency();

  CurrencyType InspectedCurrency = CurrencyType::Gold;
  engine::Ref<engine::Label> CurrencyText;
  bool CurrencyIcon = false;  // before the number
  bool autoInitialize = true;
  engine::Ref<Wallet> wallet;
  bool dirty = false;
};

}  // namespace game
