// Picks up items on the ground as soon as the hero can reach them. The player chooses which kinds
// of items to pick up, and filters them by rarity and other properties.
#pragma once

#include <algorithm>
#include <array>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/IPlayerPart.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/foundation/Rarity.h"

namespace game {

class IInteractable;
class Item;

// A filter for one property of items, such as the rarity. Items with one of these values are picked
// up.
template <class T>
struct FilterGroup {
  std::string id;  // identifies the filter in the save file
  std::vector<T> values;

  bool GetValue(T value) const { return std::ranges::find(values, value) != values.end(); }
  void SetValue(T value, bool on) {
    if (on == GetValue(value)) return;
    if (on) {
      values.push_back(value);
    } else {
      std::erase(values, value);
    }
  }
  bool NothingSelected() const { return values.empty(); }
};
using RarityFilterGroup = FilterGroup<Rarity>;
using SubrarityFilterGroup = FilterGroup<Subrarity>;
using EquipmentTypeFilterGroup = FilterGroup<EquipmentTypeEnum>;

// The component of the hero that picks up items, and that knows and saves the player's choices.
class AutoCollect : public engine::Component, public IPlayerPart {
 public:
  // The filters for one kind of items, such as gems.
  struct Block {
    std::string Name;  // localization key
    std::string Id;    // identifies this kind of items in the save file
    bool (*IsOne)(const Item& item);
    bool Enabled = false;
    RarityFilterGroup rarities{};
    // Null for kinds of items that don't have these filters.
    std::unique_ptr<SubrarityFilterGroup> subrarities{};
    std::unique_ptr<EquipmentTypeFilterGroup> types{};

    bool Filtrate(const Item& item) const;
  };

  AutoCollect();

  Step JoinsAt() const override { return Step::AutoCollect; }
  void Join(Player& player) override;

  std::vector<Block>& Blocks() { return blocks; }
  // Whether the item should be picked up. Items of the rarity Special always are.
  bool Filtrate(const Item& item) const;
  // Call this each time after the player has changed a filter. Also picks up the items within reach
  // that the filters now let through.
  void Save();

  static void Describe(engine::Description<AutoCollect>&) {}

 protected:
  void Update() override;

 private:
  void Load();
  void OnReached(IInteractable& interactable);

  std::vector<Block> blocks;
  engine::Ref<Player> owner;
  bool hasChosen = false;
};

}  // namespace game
