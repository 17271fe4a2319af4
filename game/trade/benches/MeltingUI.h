#pragma once

#include "engine/object/Event.h"
#include "game/trade/benches/YieldBench.h"

namespace game {

class FilterWindow;

// The workbench that melts items into resources. Gems and cards that were inserted into an item
// return to the bag.
class MeltingUI : public YieldBench {
 public:
  // Lets the player choose items by their kinds. Leaves out gear that is better than what the hero
  // wears.
  void OpenFilterWindow();

  // Raised when the items are destroyed and the resources are in the bag.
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
