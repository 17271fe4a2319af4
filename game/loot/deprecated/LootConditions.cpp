// Conditions for loot. No file in content/ uses them.
#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/Player.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/loot/DropRequirement.h"
#include "game/loot/LootTree.h"

namespace game {
namespace {

// Looks only at the level of the enemy and ignores the other character. The bound is inclusive:
// with the default of 100, an enemy of level 100 passes and one of level 99 doesn't.
class LevelRequirement : public DropRequirement {
 public:
  bool IsFulfilled(const Character& enemy, const Character*) const override {
    return enemy.Lvl() >= level;
  }

  static void Describe(engine::Description<LevelRequirement>& d) {
    d.Base<DropRequirement>().Field("level", &LevelRequirement::level);
  }

 private:
  int level = 100;
};
ENGINE_CLASS(LevelRequirement);

// Ignores the level and asks for the class of the current player, not for the class in the
// LootRoll. Without a player the limit counts as fulfilled.
class LootClassLimiter : public ILootLimit {
 public:
  bool IsFulfilled(int) const override {
    const Player* player = Player::Current();
    return !player || classes->Contains(player->Class());
  }

  static void Describe(engine::Description<LootClassLimiter>& d) {
    d.Base<ILootLimit>().Needed("classes", &LootClassLimiter::classes);
  }

 private:
  engine::Ref<CharacterClasses> classes;
};
ENGINE_CLASS(LootClassLimiter);

}  // namespace
}  // namespace game
