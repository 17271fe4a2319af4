/*
 * Keeps a list of all living GroundLoot objects, from which All collects the piles anew at each
 * call.
 */
#include "game/loot/GroundLoot.h"

namespace game {
namespace {

std::vector<const GroundLoot*>& Everything() {
  static std::vector<const GroundLoot*> all;
  return all;
}

}  // namespace

GroundLoot::GroundLoot(std::function<Piles()> ownGetPiles) : getPiles(std::move(ownGetPiles)) {
  Everything().push_back(this);
  Changed();
}

GroundLoot::~GroundLoot() {
  // Must come before Changed, so that listeners calling All don't reach this object.
  std::erase(Everything(), this);
  Changed();
}

GroundLoot::Piles GroundLoot::All() {
  Piles all;
  for (const GroundLoot* each : Everything()) {
    for (LootPile& pile : each->getPiles()) all.push_back(std::move(pile));
  }
  return all;
}

}  // namespace game
