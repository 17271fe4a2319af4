// The first design of picking up items automatically: the player chooses a lowest rarity for each
// kind of items. No screen opens it any more. AutoCollect.h has the current design.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/foundation/deprecated/EnumInspector.h"

namespace engine {
class Label;
class LayoutElement;
class Slider;
}  // namespace engine

namespace game {

class ObjectType;
class Player;
class TickOld;
class UIAnimatorNew;

// Marks an object, such as a slot in a window, with the type of equipment that it is made for.
using ArmorTypeInspector = EnumInspector<EquipmentTypeEnum>;

namespace AutoCollection {

class Block : public engine::Tracked {
 public:
  virtual ~Block() = default;

  bool Selected() const { return selected; }
  void SetSelected(bool value);
  // How many rarities are collected, beginning with the highest.
  int Rarities() const { return std::clamp(rarities, 1, 6); }
  void SetMinRarity(int minRarity);

  engine::Event<> Changed;

  // The kind of items to which this block applies. No screen can change itemType and maxRarity.
  engine::Ref<ObjectType> itemType;
  int maxRarity = 0;

  static void Describe(engine::Description<Block>& d);

 private:
  bool selected = false;
  int rarities = 0;
};

class EquipmentBlock : public Block {
 public:
  bool HasArmorType(EquipmentTypeEnum type) const;
  void AddArmorType(EquipmentTypeEnum type);
  void RemoveArmorType(EquipmentTypeEnum type) { std::erase(armorTypes, type); }

  static void Describe(engine::Description<EquipmentBlock>& d);

 private:
  std::vector<EquipmentTypeEnum> armorTypes;
};

class AutoCollect {
 public:
  engine::Ref<Player> owner;
  std::string saveKey;
  EquipmentBlock equipmentBlock;
  Block gems, resources, potions, books, questItems, runes;

  std::vector<Block*> Blocks() {
    return {&equipmentBlock, &gems, &resources, &potions, &books, &questItems, &runes};
  }
  engine::Event<> Changed;
  void Save() const;

  static void Describe(engine::Description<AutoCollect>& d);
};

}  // namespace AutoCollection

namespace UI::AutoCollection {

// A slider with which the player chooses the rarities to collect of one kind of items. The slider
// unfolds when the player turns on collecting this kind, and folds when the player turns it off.
class SettingsBlock : public engine::Component {
 public:
  engine::Event<int> Changed;

  void SetValue(int value);
  void UpdateUI(int value);
  void OnValueChanged(double value);
  void SetMinDesiredHeight() { desiredHeight = 0; }
  void SetMinHeightImmediately();
  void SetMaxDesiredHeight() { desiredHeight = maxHeight; }
  void SetMaxHeightImmediately();

  static void Describe(engine::Description<SettingsBlock>& d);

 protected:
  void Update() override;

 private:
  void SetHeight(float height);

  engine::Ref<engine::LayoutElement> layoutElement;
  float maxHeight = 134;
  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::Label> raritiesText;
  std::vector<engine::Ref<engine::SceneObject>> selectedOverlays;
  float desiredHeight = 134;
};

class AutoCollectBlockUI : public engine::Component {
 public:
  virtual void Initialize(game::AutoCollection::Block& newBlock);
  virtual void Terminate();
  void SetSelected(bool value);

  static void Describe(engine::Description<AutoCollectBlockUI>& d);

 protected:
  engine::Ref<game::AutoCollection::Block> block;

 private:
  engine::Ref<engine::Label> itemTypeText;  // the text is set in the JSON
  engine::Ref<TickOld> selectTick;
  engine::Ref<SettingsBlock> rarityBlock;
};

// An AutoCollectBlockUI that also has a check box for each type of equipment. The
// ArmorTypeInspector on the check box's object contains the type.
class AutoCollectEquipmentBlockUI : public AutoCollectBlockUI {
 public:
  void Initialize(game::AutoCollection::Block& newBlock) override;
  // The check boxes call these functions: the JSON connects them with the events of the check
  // boxes.
  void AddArmorType(engine::Ref<ArmorTypeInspector> inspector);
  void RemoveArmorType(engine::Ref<ArmorTypeInspector> inspector);

  static void Describe(engine::Description<AutoCollectEquipmentBlockUI>& d);

 private:
  game::AutoCollection::EquipmentBlock* EquipmentBlock() const;

  std::vector<engine::Ref<TickOld>> typeTicks;
};

class AutoCollectUI : public engine::Component {
 public:
  void Open(game::AutoCollection::AutoCollect& newAutoCollect);
  void Close();

  static void Describe(engine::Description<AutoCollectUI>& d);

 private:
  engine::Ref<UIAnimatorNew> animator;
  // In the order of AutoCollect::Blocks.
  std::vector<engine::Ref<AutoCollectBlockUI>> autoCollectBlocksUI;
  game::AutoCollection::AutoCollect* autoCollect = nullptr;
};

}  // namespace UI::AutoCollection
}  // namespace game
