/*
 * Kills a goblin of level 7 in the real game and gathers what lies on the ground afterwards.
 * BlockDrop comes before the kill, yet the items listed in DropOnDeath have to fall.
 */
#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {

struct DropOnDeathTest : RealHeroTest {};

TEST_F(DropOnDeathTest, DropsItsItemsEvenIfOtherDropsAreBlocked) {
  // A chance of 100 is certain, 0 is none, and an entry without a chance falls as well.
  auto& goblin = *engine::MakeTemplate(R"({"from": "characters/monsters/goblin", "components": {
      "DropOnDeath": {"chanceables": [{"element": "items/gear/1/bow_epic", "chance": 100},
        {"element": "items/food/apple", "chance": 0}, {"element": "items/runes/life"}]}}})")
                      .CreateAt({40, 20})
                      .Get<MobCharacter>();
  goblin.SetLvl(7);
  goblin.BlockDrop();
  Run(0.1);
  goblin.Damageable()->AbsoluteKill();
  std::vector<std::string> fallen;
  for (auto* drop : app.world.scene.FindAll<ItemDropHolder>()) {
    fallen.push_back(dynamic_cast<ItemInstance&>(*drop->Item()).ItemAsset().key);
    auto* bow = dynamic_cast<EquipmentItem*>(drop->Item().get());
    // What isn't equipment compares 7 with 7, so just the bow's level is tested.
    EXPECT_EQ(bow ? bow->Lvl() : 7, 7);
  }
  EXPECT_THAT(fallen, testing::UnorderedElementsAre("items/gear/1/bow_epic", "items/runes/life"))
      << "the bow drops for a warrior, too";
}

}  // namespace game
