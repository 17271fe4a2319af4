#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/object/Event.h"

namespace game {

class Item;
enum class CurrencyType : int;

// An item on the ground, or an amount of money if "item" is null.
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

  // Registers loot until this object is destroyed. ownGetPiles must return this loot, and is called
  // each time the game saves it.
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
