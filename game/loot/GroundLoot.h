#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/object/Event.h"

namespace game {

class Item;
enum class CurrencyType : int;

// An item or an amount of money on the ground.
struct LootPile {
  std::shared_ptr<game::Item> item;
  CurrencyType currency{};
  int amount = 0;
};

// Registers loot that lies on the ground, or is about to fall there. The game saves all registered
// loot, and gives it back to the hero after a restart or the hero's death. Otherwise the items from
// an opened chest would be lost, because the chest stays open.
class GroundLoot {
 public:
  using Piles = std::vector<LootPile>;

  // Registers the loot that ownGetPiles returns, until this object is destroyed.
  explicit GroundLoot(std::function<Piles()> ownGetPiles);
  ~GroundLoot();
  GroundLoot(const GroundLoot&) = delete;
  GroundLoot& operator=(const GroundLoot&) = delete;

  static Piles All();
  static inline engine::Event<> Changed;

 private:
  std::function<Piles()> getPiles;
};

}  // namespace game
