#include "game/characters/classes/CharacterClass.h"
#include "game/items/EquipmentType.h"
#include "tests/game/ArenaTest.h"

namespace game {

class Classes : public ArenaTest {};

TEST_F(Classes, KnowWhatTheyMayWearAndWhoBelongs) {
  AddContent("test/bow", "{'$class': 'EquipmentType', 'type': 'Bow'}");
  AddContent("test/staff", "{'$class': 'EquipmentType', 'type': 'Staff'}");
  AddContent("test/archer", R"({'$class': 'CharacterClass', 'id': 'test_archer', 'enum': 'Archer',
      'equipmentTypes': ['test/bow']})");
  AddContent("test/mage", "{'$class': 'CharacterClass', 'id': 'test_mage', 'enum': 'Mage'}");
  AddContent("test/shooters", "{'$class': 'CharacterClasses', 'classes': ['test/archer']}");
  auto archer = assets.Get<CharacterClass>("test/archer");
  auto mage = assets.Get<CharacterClass>("test/mage");
  auto bow = assets.Get<EquipmentType>("test/bow");
  EXPECT_TRUE(archer->CanUse(*bow));
  EXPECT_FALSE(archer->CanUse(*assets.Get<EquipmentType>("test/staff")));
  EXPECT_FALSE(mage->CanUse(*bow));

  auto shooters = assets.Get<CharacterClasses>("test/shooters");
  EXPECT_TRUE(shooters->Contains(*archer) && shooters->Contains(Class::Archer));
  EXPECT_FALSE(shooters->Contains(*mage) || shooters->Contains(Class::None));
}

}  // namespace game
