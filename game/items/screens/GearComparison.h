#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/actors/IPlayerView.h"

namespace engine {
class Label;
class SceneObject;
}  // namespace engine

namespace game {

class Equipment;
class Item;
class ItemContainer;
class ItemSlot;

// Shows whether the hero would gain by wearing an item. Compares the gear scores of the item and of
// the worn item that it would replace. Also counts the bonuses of equipment sets, which the gear
// score leaves out. Place this component on the object of an ItemTranslation or an
// ItemDescriptionPanel: these tell it which item they show.
class GearComparison : public engine::Component {
 public:
  // In points of gear score; negative when the hero would lose. 0 for an item that the hero already
  // wears or can't wear now.
  static int GetGain(Equipment& worn, const Item& item);
  // Whether any slot from "from" up to, but not including, "to" has an item that is better than
  // what the hero wears.
  static bool HasBetter(Equipment& worn, ItemContainer& bag, std::size_t from, std::size_t to);
  // Whether to leave the item out when the player sells or melts whole groups of items. True for an
  // item that is better than what the hero wears, and for one that the hero can wear at a higher
  // level.
  static bool Stays(Player& player, const Item& item);
  // Tells the player that better equipment stays in the bag. Call this if the player wants to sell
  // or melt a group of items, but Stays is true for all of them. Otherwise the player would wonder
  // why nothing happens.
  static void TellWhatStays(Player& player);

  // Pass null when something other than a single item is shown.
  void Show(const Item* item);

  static void Describe(engine::Description<GearComparison>& d);

 private:
  // The slot must accept the item.
  static int GetGain(const Equipment& worn, const Item& item, const ItemSlot& slot);
  void Compare();

  engine::Ref<engine::SceneObject> better;  // visible while the item is better than the worn one
  engine::Ref<engine::Label> difference;    // the gain or loss, such as "+120" or "-30"
  engine::Ref<const Item> shown;
  engine::Ref<Equipment> worn;
};

// Shows hints while the bag is closed: that it contains better equipment, or that items wait for
// room in it.
class BagHints : public engine::Component, public IPlayerView {
 public:
  void Initialize(Player& player) override;

  static void Describe(engine::Description<BagHints>& d);

 protected:
  void LateUpdate() override;

 private:
  void OnChanged() { isStale = true; }

  engine::Ref<engine::SceneObject> better;
  engine::Ref<engine::SceneObject> waiting;
  engine::Ref<Player> owner;
  bool isStale = true;
};

}  // namespace game
