#pragma once

#include <optional>

#include "game/items/screens/Workbench.h"

namespace game {

class ChanceStoneItem;
class ReforgingSlider;

// Betters a thing by one step for crystals, if luck is with it. Stones in the second place make it
// likelier.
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
  // As many as lie there, but none that adds nothing.
  int UsefulStones() const;
  int StonesToUse() const;
  // In per cent.
  float ChanceWith(int stones) const;
  void OnStonesChosen();
  void OnStonesChanged(const std::shared_ptr<Item>&) { wantedStones.reset(); }

  engine::Ref<ReforgingSlider> stonesSlider;
  std::optional<int> wantedStones;  // by the player, for this step and the next ones
};

}  // namespace game
