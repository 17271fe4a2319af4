#pragma once

#include <optional>

#include "game/items/screens/Workbench.h"

namespace game {

class ChanceStoneItem;
class ReforgingSlider;

// The workbench that raises an item's enchantment by one step. Each attempt costs crystals and can
// fail. Chance stones in the second slot raise the chance of success.
class Enchanting : public Workbench {
 public:
  static void Describe(engine::Description<Enchanting>& d);

 protected:
  void Awake() override;
  bool Takes(const Item&, std::string&) const override { return true; }
  void ShowNothing() override;
  void Show() override;
  std::optional<Question> GetQuestion() const override;
  Result TryWork() override;

 private:
  ChanceStoneItem* ChanceStones() const;
  // The number of placed chance stones that still raise the chance of success. Once the chance
  // reaches 100 percent, further stones are useless.
  int UsefulStones() const;
  int StonesToUse() const;
  // In percent. Can exceed 100.
  float ChanceWith(int stones) const;
  void OnStonesChosen();
  void OnStonesChanged(const std::shared_ptr<Item>&) { wantedStones.reset(); }

  engine::Ref<ReforgingSlider> stonesSlider;
  std::optional<int> wantedStones;  // set by the player with the slider; empty until then
};

}  // namespace game
