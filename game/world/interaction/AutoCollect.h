// Takes what the player wants to have as soon as it can be reached. What that is, the player says
// by kinds of items, each with its own filters.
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

// One list of values that are let through.
template <class T>
struct FilterGroup {
  std::string id;  // saved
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

class AutoCollect : public engine::Component, public IPlayerPart {
 public:
  // One kind of items.
  struct Block {
    std::string Name;  // the key of a text
    std::string Id;    // saved
    bool (*IsOne)(const Item& item);
    bool Enabled = false;
    RarityFilterGroup rarities{};
    // Some kinds have no use for these; null then.
    std::unique_ptr<SubrarityFilterGroup> subrarities{};
    std::unique_ptr<EquipmentTypeFilterGroup> types{};

    bool Filtrate(const Item& item) const;
  };

  AutoCollect();

  Step JoinsAt() const override { return Step::AutoCollect; }
  void Join(Player& player) override;

  std::vector<Block>& Blocks() { return blocks; }
  // Special items are always taken.
  bool Filtrate(const Item& item) const;
  // Each time after the player has chosen.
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
