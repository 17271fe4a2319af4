#include "game/loot/DropRequirement.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"

namespace game {

ENGINE_CLASS(DropRequirement);

namespace {

class CombinedRequirement : public DropRequirement {
 public:
  bool IsFulfilled(const Character& enemy, const Character* killer) const override {
    return std::ranges::all_of(requirements,
                               [&](const auto& each) { return each->IsFulfilled(enemy, killer); });
  }

  static void Describe(engine::Description<CombinedRequirement>& d) {
    d.Base<DropRequirement>().Needed("requirements", &CombinedRequirement::requirements);
  }

 private:
  std::vector<engine::Ref<DropRequirement>> requirements;
};
ENGINE_CLASS(CombinedRequirement);

// Keeps the hero from collecting rare items by killing weak monsters. Fulfilled if the killer's
// level isn't much higher than the enemy's, and always for enemies of a very high level.
class WorthyRequirement : public DropRequirement {
 public:
  bool IsFulfilled(const Character& enemy, const Character* killer) const override {
    constexpr int alwaysFrom = 100;
    constexpr int maxLvlDifference = 10;
    return enemy.Lvl() >= alwaysFrom || (killer && killer->Lvl() - enemy.Lvl() <= maxLvlDifference);
  }

  static void Describe(engine::Description<WorthyRequirement>& d) { d.Base<DropRequirement>(); }
};
ENGINE_CLASS(WorthyRequirement);

}  // namespace
}  // namespace game
