#pragma once

#include "game/items/screens/Workbench.h"

namespace game {

class ChanceStoneItem;

// Betters a thing by one step for crystals, if luck is with it. Stones in the second place make it
// likelier. Nobody offers this so far.
class Enchanting : public Workbench {
 public:
  static void Describe(engine::Description<Enchanting>& d);

 protected:
  void Wake() override;
  bool Takes(const Item&, std::string&) const override { return true; }
  void Show() override;
  Result TryWork() override;

 private:
  ChanceStoneItem* ChanceStones() const;
  // Uses up as many stones as it takes to be certain.
  float GetChanceAndRemoveStones();
};

}  // namespace game
