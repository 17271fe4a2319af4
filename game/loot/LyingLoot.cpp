/*
 * Keeps a list of all living LyingLoot objects, from which All gathers the piles by asking each
 * object anew.
 */
#include "game/loot/LyingLoot.h"

namespace game {
namespace {

std::vector<const LyingLoot*>& Everything() {
  static std::vector<const LyingLoot*> all;
  return all;
}

}  // namespace

LyingLoot::LyingLoot(std::function<Piles()> ownTell) : tell(std::move(ownTell)) {
  Everything().push_back(this);
  Changed();
}

LyingLoot::~LyingLoot() {
  // Comes before Changed, so that a call of All from there no longer asks this object.
  std::erase(Everything(), this);
  Changed();
}

LyingLoot::Piles LyingLoot::All() {
  Piles all;
  for (const LyingLoot* each : Everything()) {
    for (LootPile& pile : each->tell()) all.push_back(std::move(pile));
  }
  return all;
}

}  // namespace game
