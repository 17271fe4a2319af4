/*
 * Sets up the heroes, foes and gear that the tables calculate with. MakeHero and MakeOrdinaryFoe
 * create objects from templates and run one frame before they return them. MakeGear finds an item
 * by line, level and rarity, and Wear combines it with GearLinesOf to fill the hero's slots. Wear
 * uses the hero's level at the time of the call, so set the level first.
 */
#include "game/devtools/tables/TrialHeroes.h"

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "game/effects/passives/tree/SkillTree.h"
#include "game/items/CharacterConfig.h"
#include "game/items/ItemFiles.h"
#include "game/items/StartingKit.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"

namespace game {

const std::vector<std::string> classNames{"warrior", "mage", "archer", "rogue", "vagrant"};

Player& MakeHero(engine::App& app, const std::string& className, int lvl) {
  auto& assets = app.world.Get<engine::Assets>();
  const auto config = assets.Get<CharacterConfig>("characters/classes/" + className + "_config");
  const std::string id = CreateCharacter(*config, className);
  // The level is stored and the character selected before the player object is created from its
  // template.
  CharacterDatabase::SetLvl(id, lvl);
  CharacterDatabase::SelectChar(id);
  auto& hero = assets.Get<engine::Template>("characters/players/" + className)
                   ->Create()
                   .GetRequired<Player>();
  // One short frame lets the new object do its first update before the caller reads any numbers
  // from it.
  app.Frame(0.02, false);
  return hero;
}

MobCharacter& MakeOrdinaryFoe(engine::App& app, int lvl) {
  auto& foe = app.world.Get<engine::Assets>()
                  .Get<engine::Template>("characters/monsters/goblin")
                  ->CreateAt({200, 0})
                  .GetRequired<MobCharacter>();
  foe.SetLvl(lvl);
  // Both chances are zero before the foe's first frame runs.
  foe.SetFeatures({{LocationFeatureType::DefectiveEnemySpawnChance, 0},
                   {LocationFeatureType::InvisibleEnemySpawnChance, 0}});
  app.Frame(0.02, false);
  return foe;
}

std::vector<std::string> GearLinesOf(Class characterClass) {
  std::vector<std::string> lines;
  switch (characterClass) {
    case Class::Mage:
      lines = {"staff", "orb"};
      break;
    case Class::Archer:
      lines = {"bow", "quiver"};
      break;
    case Class::Rogue:
      lines = {"dagger", "knife"};
      break;
    case Class::Vagrant:
      lines = {"sabre", "stiletto"};
      break;
    default:
      lines = {"sword", "shield"};
  }
  lines.insert(lines.end(),
               {"helmet", "torso", "pants", "gauntlets", "pauldrons", "boots", "ring", "amulet"});
  return lines;
}

std::shared_ptr<EquipmentItem> MakeGear(const std::string& line, const std::string& rarity,
                                        int lvl) {
  const ItemAsset* asset = nullptr;
  // Not every level has an item, so this searches downwards: for a rare helmet at level 7 it tries
  // helmet_7_rare, then helmet_6_rare, then helmet_5_rare, and takes the first that exists. At
  // least one must exist between level 1 and lvl.
  for (int row = lvl; !asset && row > 0; --row) {
    asset = ItemFiles::Instance()->TryGetItemBase(line + "_" + std::to_string(row) + "_" + rarity);
  }
  auto piece = std::dynamic_pointer_cast<EquipmentItem>(asset->GetItemInstance());
  piece->SetLvl(lvl);
  return piece;
}

void Wear(Player& hero, const std::string& rarity) {
  auto& slots = Equipment::Of(hero).Slots();
  // All slots are emptied first, because the loop below passes over slots that hold an item.
  for (ItemSlot& slot : slots) slot.RemoveItem();
  for (const std::string& line : GearLinesOf(hero.Class())) {
    const auto piece = MakeGear(line, rarity, hero.Lvl());
    for (ItemSlot& slot : slots) {
      if (slot.HasItem() || !slot.CanBePlaced(piece.get(), false)) continue;
      slot.SetItem(piece);
      // Stops at the first free slot that accepts the piece, so one piece doesn't land in two
      // slots.
      break;
    }
  }
}

void LearnTree(Player& hero) {
  const engine::Ref tree = hero.Object().GetInChildren<SkillTree>(true);
  // Learning a node can open one that comes earlier in the list, so the passes repeat until one
  // spends no points. Starting at -1 makes sure of a first pass.
  for (int before = -1; before != tree->AvailablePoints();) {
    before = tree->AvailablePoints();
    for (SkillTreeNode& node : tree->Nodes()) node.TryLearn();
  }
}

}  // namespace game
