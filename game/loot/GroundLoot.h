#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/object/Event.h"

namespace game {

class Item;
enum class CurrencyType : int;

// Something on the ground: an item, or money.
struct LootPile {
  std::shared_ptr<game::Item> item;
  CurrencyType currency{};
  int amount = 0;
};

// What lies there for the player, or is about to fall. It is kept when the game ends or the hero
// falls: with a chest that was opened goes what came out of it.
class GroundLoot {
 public:
  using Piles = std::vector<LootPile>;

  // As long as this lives.
  explicit GroundLoot(std::function<Piles()> ownTell);
  ~GroundLoot();
  GroundLoot(const GroundLoot&) = delete;
  GroundLoot& operator=(const GroundLoot&) = delete;

  static Piles All();
  static inline engine::Event<> Changed;

 private:
  std::function<Piles()> tell;
};

}  // namespace game
