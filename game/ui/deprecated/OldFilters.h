// Earlier filters for items. No screen uses them any more.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/presentation/deprecated/Ticks.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace game {

class ButtonStates;
class FilterAsset;
class Item;
class ObjectType;
class UIAnimator;

// A check box for one kind of items. Its event TypeChanged passes on this kind and whether the box
// is ticked.
class ItemTypeTick : public TickOld {
 public:
  const engine::Ref<ObjectType>& ItemType() const { return itemType; }
  engine::Event<const ObjectType*, bool> TypeChanged;

  static void Describe(engine::Description<ItemTypeTick>& d);

 protected:
  void Awake() override { Changed.Add(this, &ItemTypeTick::OnChanged); }

 private:
  void OnChanged(bool selected) { TypeChanged(itemType.Get(), selected); }

  engine::Ref<ObjectType> itemType;
};

// A slider with which the player chooses the highest rarity that a filter lets through.
class MaxRaritySlider : public engine::Component {
 public:
  engine::Event<int> Changed;

  void SetValue(int value);
  void UpdateUI(int value);
  void OnValueChanged(double value);

  static void Describe(engine::Description<MaxRaritySlider>& d);

 private:
  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::Label> raritiesText;
  std::vector<engine::Ref<engine::SceneObject>> selectedOverlays;
};

// A filter that was never finished: it remembers what the player has chosen, but Filtrate refuses
// all items.
class FilterWindowOld : public engine::Component {
 public:
  void Open();
  void Close();
  void AddType(const ObjectType* type) { selectedItemTypes.insert(type); }
  void RemoveType(const ObjectType* type) { selectedItemTypes.erase(type); }
  void ChangeRarityValue(int value) { maxRarity = value; }
  bool Filtrate(const Item&) const { return false; }
  void Save() const;
  void Load();

  static void Describe(engine::Description<FilterWindowOld>& d);

 private:
  void Initialize();
  void OnTypeChanged(const ObjectType* type, bool selected);

  std::string saveKey;
  engine::Ref<UIAnimator> animator;
  std::vector<engine::Ref<ItemTypeTick>> ticks;
  engine::Ref<MaxRaritySlider> raritySlider;
  bool initialized = false;
  int maxRarity = 7;
  std::set<const ObjectType*> selectedItemTypes;
};

// A slider for the highest rarity that a filter lets through. The value is saved under SaveID.
class FilterSlider : public engine::Component {
 public:
  bool Filtrate(const Item* item) const;
  void OnValueChanged(double newValue);

  static void Describe(engine::Description<FilterSlider>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Ref<engine::Slider> Slider;
  std::string SaveID = "FilterSliderSell";
  engine::Ref<engine::Label> RaritiesText;
  int value = 0;
};

class SimpleFilterWindow : public engine::Component {
 public:
  bool Filtrate(const Item* item) const;

  static void Describe(engine::Description<SimpleFilterWindow>& d);

 private:
  std::vector<engine::Ref<ObjectType>> itemTypes;
  engine::Ref<FilterSlider> filterSlider;
};

// A check box that sets whether a filter lets one kind of items through. The choice is saved under
// SaveID.
class FilterTick : public engine::Component {
 public:
  bool Check(const Item* item) const;
  void TickOnClick();
  const engine::Ref<ObjectType>& ItemType() const { return itemType; }
  bool Selected() const { return selected; }

  static void Describe(engine::Description<FilterTick>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Ref<ObjectType> itemType;
  engine::Ref<game::ButtonStates> ButtonStates;
  std::string SaveID = "FilterTickSell0";
  bool selected = true;
};

// Lets an item through if at least one of the enabled filters does. Was used for picking up items
// automatically.
class FilterGroupOLD : public engine::Component {
 public:
  struct Filter {
    bool enabled = true;
    engine::Ref<FilterAsset> asset;

    static void Describe(engine::Description<Filter>& d);
  };
  struct FilterData {
    std::string id;
    bool enabled = false;

    static void Describe(engine::Description<FilterData>& d);
  };
  struct FilterGroupData {
    std::string id;
    std::vector<FilterData> filtersData;

    static void Describe(engine::Description<FilterGroupData>& d);
  };

  bool Filtrate(const Item& item) const;
  FilterGroupData GetData() const;

  static void Describe(engine::Description<FilterGroupOLD>& d);

 private:
  std::string id;
  std::vector<Filter> filters;
};

}  // namespace game
