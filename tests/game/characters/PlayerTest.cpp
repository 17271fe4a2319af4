#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "tests/game/FightTest.h"

namespace game {
namespace {

struct Players : FightTest {
  Players() { CharacterDatabase::SelectChar(CharacterDatabase::CreateChar(Class::Archer, "Ivo")); }

  static float Healthy(int lvl) { return 1000 * LevelStat(lvl); }
};

TEST_F(Players, WakeAsTheChosenCharacter) {
  std::string id = CharacterDatabase::CurrentCharId();
  CharacterDatabase::SetLvl(id, 40);
  settings.SetFloat("CurrentExp" + id, 30);
  Player& player = world.Make<Player>();
  EXPECT_EQ(Player::Current(), &player);
  EXPECT_EQ(player.Name(), "Ivo");
  EXPECT_EQ(player.Lvl(), 40);
  EXPECT_EQ(player.Levels().CurrentExp(), 30);
  EXPECT_FLOAT_EQ(player.Stats().health.MaxValue(), Healthy(40));

  // Two levels at once, at 100 experience each.
  player.Levels().GiveExp(200);
  EXPECT_EQ(CharacterDatabase::CurrentCharLvl(), 42);
  EXPECT_EQ(settings.GetFloat("CurrentExp" + id), 30);
  EXPECT_FLOAT_EQ(player.Stats().health.MaxValue(), Healthy(42));

  player.ChangeName("Ada");
  EXPECT_EQ(CharacterDatabase::CurrentCharName(), "Ada");
  player.Object().Destroy();
  world.Frames(1);
  EXPECT_FALSE(Player::Current());
}

TEST_F(Players, GetUpAgainNowAndThen) {
  Player& player = world.Make<Player>();
  Health& health = player.Stats().health;
  for (bool late : {false, true}) {
    EXPECT_TRUE(player.CanResurrect());
    health.DealAbsoluteDamage(health.MaxValue());
    EXPECT_TRUE(player.CanResurrect());
    health.Resurrect();
    EXPECT_FALSE(player.CanResurrect());
    world.Run(60);
    EXPECT_FALSE(player.CanResurrect());
    if (!late) world.Run(61);
  }
  world.Run(61);
  health.AbsoluteKill();
  EXPECT_FALSE(player.CanResurrect());
}

}  // namespace
}  // namespace game
