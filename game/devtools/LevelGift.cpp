#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "game/characters/actors/Player.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/skills/manager/ActiveSkillsManager.h"

namespace game {
namespace {

// Lets the player gather what leads to a level, to look at what that opens; and wear what one has
// there, if a rarity is named.
class LevelGift : public engine::Component {
 public:
  static void Describe(engine::Description<LevelGift>& d) {
    d.Field("lvl", &LevelGift::lvl).Field("gear", &LevelGift::gear);
  }

 protected:
  void Start() override {
    Player& player = *Player::Current();
    Levels& levels = player.Levels();
    // All at once: announced one by one, they would keep other messages waiting.
    player.ActiveSkillsManager()->OpenSkillOnCharLvl(lvl);
    // Less than one point counts for nothing.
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
