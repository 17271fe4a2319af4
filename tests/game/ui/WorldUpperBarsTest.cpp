/*
 * Gives a fighter bars for health and mana and a label for its level, and checks that they follow
 * its stats. The test steps the world by hand, because the bar reacts within a frame while the
 * trail behind it catches up later.
 */
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/text/WorldText.h"
#include "game/characters/stats/Stats.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

struct WorldUpperBarsTest : ArenaTest {
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
};

TEST_F(WorldUpperBarsTest, FollowHealthAndStayReadable) {
  std::string fills;
  for (std::string name : {"Health", "HealthTrail", "Mana", "ManaTrail"}) {
    fills += ", {'name': '" + name + R"(', 'components': {
        'SpriteRenderer': {'size': [20, 2]}, 'WorldSpriteFill': {'spriteRenderer': '.'}}})";
  }
  Character& fighter = MakeFighter({0, 0}, Side::Wild,
                                   R"({'name': 'Bars', 'components': {
      'WorldUpperBars': {'character': '..', 'lvlText': 'Lvl',
        'healthFill': 'Health', 'healthDropEffect': 'HealthTrail',
        'manaFill': 'Mana', 'manaDropEffect': 'ManaTrail'}},
      'children': [{'name': 'Lvl', 'components': {'WorldText': {}}})" +
                                       fills + "]}");
  auto& bars = *fighter.Object().Find("Bars");
  auto width = [&](const char* name) {
    return bars.Find(name)->Get<engine::SpriteRenderer>()->size.x;
  };
  world.Frames(1);
  EXPECT_EQ(bars.Find("Lvl")->Get<engine::WorldText>()->Text(), "1");
  EXPECT_EQ(width("Health"), 20);

  Health& health = fighter.Stats().health;
  health.DealAbsoluteDamage(health.MaxValue() / 2);
  world.Frames(1);
  // Half of the full width of 20 is 10. After a single frame the trail is still longer than 15,
  // and three seconds later both have the same width.
  EXPECT_NEAR(width("Health"), 10, 0.1f);
  EXPECT_GT(width("HealthTrail"), 15);
  world.Run(3);
  EXPECT_EQ(width("HealthTrail"), width("Health"));
  EXPECT_EQ(width("Mana"), 20);

  // The fighter is mirrored to face the other way. The bars mirror themselves once more, and -1 *
  // -1 = 1 keeps the level readable.
  fighter.Object().SetLocalScale({-1, 1});
  world.Frames(1);
  EXPECT_EQ(bars.LocalScale().x, -1);
}

}  // namespace
}  // namespace game
