#pragma once

#include "game/items/screens/Workbench.h"

namespace game {

class IEnchantable;

// A workbench that removes all enchantment steps of an item, and refunds most of the crystals that
// they have cost.
class Disenchanting : public Workbench {
 public:
  static int GetRefund(const IEnchantable& item);

  static void Describe(engine::Description<Disenchanting>& d);

 protected:
  bool Takes(const Item& item, std::string& whyFalse) const override;
  void Show() override;
  std::optional<Question> GetQuestion() const override;
  Result TryWork() override;
};

}  // namespace game
