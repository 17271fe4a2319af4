#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "game/characters/actors/Player.h"

namespace game {
namespace {

// Lets the player gather what leads to a level, to look at what that opens.
class LevelGift : public engine::Component {
 public:
  static void Describe(engine::Description<LevelGift>& d) { d.Field("lvl", &LevelGift::lvl); }

 protected:
  void Start() override {
    Levels& levels = Player::Current()->Levels();
    while (levels.Lvl() < lvl) levels.GiveExp(levels.RequiredExp() - levels.CurrentExp());
  }

 private:
  int lvl = 1;
};
ENGINE_CLASS(LevelGift);

}  // namespace
}  // namespace game
