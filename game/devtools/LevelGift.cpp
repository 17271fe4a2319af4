#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "game/devtools/NeededHero.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/skills/manager/ActiveSkillsManager.h"

namespace game {
namespace {

// Raises the hero to a level, so that a developer can look at what that level unlocks. If the
// content file (JSON) sets a rarity in "gear", the hero also gets gear of that rarity and learns
// the passive tree.
class LevelGift : public engine::Component {
 public:
  static void Describe(engine::Description<LevelGift>& d) {
    d.Field("lvl", &LevelGift::lvl).Field("gear", &LevelGift::gear);
  }

 protected:
  void Start() override {
    Player& player = NeededHero();
    Levels& levels = player.Levels();
    // Learn the skills of all levels up to `lvl` at once. Otherwise each level-up would announce
    // its own skills, and these messages would delay all others.
    player.ActiveSkillsManager()->OpenSkillOnCharLvl(lvl);
    // Add 1: GiveExp ignores amounts below one point.
    while (levels.Lvl() < lvl) levels.GiveExp(levels.RequiredExp() - levels.CurrentExp() + 1);
    if (gear.empty()) return;
    Wear(player, gear);
    LearnTree(player);
  }

 private:
  int lvl = 1;
  std::string gear;
};
ENGINE_CLASS(LevelGift);

}  // namespace
}  // namespace game
