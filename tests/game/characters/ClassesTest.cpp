/*
 * Checks which equipment each character class may use, and which classes belong to a group. The
 * first test builds tiny classes from inline content, so it doesn't depend on the game's data. The
 * second reads the real classes and compares them with a table for every named equipment type.
 */
#include "game/characters/classes/CharacterClass.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemFiles.h"
#include "tests/game/ArenaTest.h"

namespace game {

class Classes : public ArenaTest {};

TEST_F(Classes, KnowWhatTheyMayWearAndWhoBelongs) {
  AddContent("test/bow", "{'$class': 'EquipmentType', 'type': 'Bow'}");
  AddContent("test/staff", "{'$class': 'EquipmentType', 'type': 'Staff'}");
  AddContent("test/archer", R"({'$class': 'CharacterClass', 'id': 'test_archer', 'enum': 'Archer',
      'equipmentTypes': ['test/bow']})");
  // This class lists no equipment types, so it must refuse the bow.
  AddContent("test/mage", "{'$class': 'CharacterClass', 'id': 'test_mage', 'enum': 'Mage'}");
  AddContent("test/shooters", "{'$class': 'CharacterClasses', 'classes': ['test/archer']}");
  auto archer = assets.Get<CharacterClass>("test/archer");
  auto mage = assets.Get<CharacterClass>("test/mage");
  auto bow = assets.Get<EquipmentType>("test/bow");
  EXPECT_TRUE(archer->CanUse(*bow));
  EXPECT_FALSE(archer->CanUse(*assets.Get<EquipmentType>("test/staff")));
  EXPECT_FALSE(mage->CanUse(*bow));

  auto shooters = assets.Get<CharacterClasses>("test/shooters");
  // A group can be asked with a class asset or with the enum value, and both must give the same
  // answer.
  EXPECT_TRUE(shooters->Contains(*archer) && shooters->Contains(Class::Archer));
  EXPECT_FALSE(shooters->Contains(*mage) || shooters->Contains(Class::None));
}

TEST_F(Classes, OfTheGameHaveTheirOwnWeapons) {
  using enum EquipmentTypeEnum;
  // Rows may overlap: Sword belongs to the warrior and the vagrant.
  struct {
    const char* characterClass;
    std::vector<EquipmentTypeEnum> weapons;
  } cases[] = {{"warrior", {Sword, Shield}},
               {"mage", {Staff, Orb}},
               {"archer", {Bow, Quiver}},
               {"rogue", {Dagger, MainDagger, OffHandDagger}},
               {"vagrant", {Sword, OffHandDagger}}};
  const auto items = assets.Get<ItemFiles>("items/files");
  for (const auto& [key, weapons] : cases) {
    auto characterClass = assets.Get<CharacterClass>(std::string("characters/classes/") + key);
    for (const auto& [value, name] : engine::NamesOf<EquipmentTypeEnum>()) {
      if (value == Undefined) continue;
      const EquipmentType& type = items->GetEquipmentTypeAsset(value);
      EXPECT_EQ(type, value);
      EXPECT_FALSE(type.SlotTypes().empty()) << name;
      // This depends on the order of the enum: a type declared before Staff counts as usable by
      // everybody.
      bool forEverybody = value < Staff || value == Artifact || value == ArtifactSkill;
      // The comparison works in both directions, so a class must also refuse weapons that are
      // missing from its row.
      EXPECT_EQ(characterClass->CanUse(type), forEverybody || Contains(weapons, value))
          << key << " " << name;
    }
  }
}

}  // namespace game
