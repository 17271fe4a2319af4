#pragma once

#include "engine/object/Component.h"

namespace game {

class Player;

// Converts old saves in which all characters shared one wallet. The first character that is played
// gets the money, and more room in its storage.
class CurrencyUpgrader : public engine::Component {
 public:
  void TryUpgrade(Player& player);
  static void Describe(engine::Description<CurrencyUpgrader>& d);
};

}  // namespace game
