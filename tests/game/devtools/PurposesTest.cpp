// Checks that players can use each item that they can find.
#include "game/devtools/tables/Purposes.h"
#include "game/effects/passives/tree/SkillTree.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

using PurposesTest = RealHeroTest;

TEST_F(PurposesTest, EveryItemThatCanBeFoundIsUseful) {
  const Purposes purposes(assets, options.content);
  // An item that the tables don't know makes at() throw, which fails the test.
  auto of = [&](const char* key) { return purposes.All().at(assets.Get<ItemAsset>(key).Get()); };
  EXPECT_TRUE(of("items/resources/herb").sources.contains("quest sleeping_tea") ||
              of("items/resources/herb").uses.contains("recipe"));
  EXPECT_TRUE(of("items/potions/health_potion").sources.contains("shop remedies"));
  EXPECT_TRUE(of("items/potions/health_potion").uses.contains("used from the bag"));
  int found = 0;
  for (const auto& [asset, purpose] : purposes.All()) {
    // Players can't get an item without a source, so it needs no use.
    if (purpose.sources.empty()) continue;
    ++found;
    EXPECT_FALSE(purpose.uses.empty())
        << asset->key << " comes from " << *purpose.sources.begin() << ", but has no use";
  }
  // Without this check, the test would also pass if no sources were found at all.
  EXPECT_GT(found, 300);
}

TEST_F(PurposesTest, AllPassivePointsCanBeSpent) {
  player->Levels().SetLvl(Levels::MAX_LVL);
  auto& tree = *player->Object().GetInChildren<SkillTree>(true);
  // One pass may not be enough, since a node can depend on one that comes later in the list. The
  // passes end when one of them spends nothing. Starting at -1 makes sure that there is a first
  // pass.
  for (int before = -1; before != tree.AvailablePoints();) {
    before = tree.AvailablePoints();
    for (SkillTreeNode& node : tree.Nodes()) node.TryLearn();
  }
  EXPECT_EQ(tree.AvailablePoints(), 0);
}

}  // namespace
}  // namespace game
