#pragma once

#include "engine/object/Color.h"
#include "game/trade/benches/YieldBench.h"

namespace game {

class IUniqueExchanger;

// A workbench that exchanges unique gear for the currency of an NPC. Code that opens the panel must
// call SetExchanger: without an exchanger the panel takes no items.
class UniqueExchangePanel : public YieldBench {
 public:
  void SetExchanger(IUniqueExchanger& exchanger);

  static void Describe(engine::Description<UniqueExchangePanel>& d);

 protected:
  bool Takes(const Item& item, std::string& whyFalse) const override;
  ItemAssetInfo YieldOf(const Item& item) const override;
  void ShowTotals(const Totals& totals) override;
  Result TryWork() override;
  void Awake() override;
  void OnDisable() override;

 private:
  engine::Color priceColor{1, 1, 1};
  engine::Ref<IUniqueExchanger> uniqueExchanger;
};

}  // namespace game
