#pragma once

#include "engine/object/Event.h"
#include "game/trade/benches/YieldBench.h"

namespace game {

class FilterWindow;

// Makes resources of things. What was put into them, such as gems and a card, comes back.
class MeltingUI : public YieldBench {
 public:
  // Lets the player choose by kinds, but for gear better than what is worn.
  void OpenFilterWindow();

  // The things are gone, and the resources are in the bag.
  static inline engine::Event<> MeltedEvent;

  static void Describe(engine::Description<MeltingUI>& d);

 protected:
  bool Takes(const Item& item, std::string& whyFalse) const override;
  ItemAssetInfo YieldOf(const Item& item) const override;
  void ShowTotals(const Totals& totals) override;
  Result TryWork() override;

 private:
  void Fill(const std::vector<std::shared_ptr<Item>>& chosen);

  engine::Ref<FilterWindow> filterWindow;
};

}  // namespace game
