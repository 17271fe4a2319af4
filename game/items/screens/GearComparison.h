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

// Tells whether the hero would be better off wearing what is shown, by its gear score against that
// of the piece that would give way to it, and by the bonuses of sets, which the score leaves out.
// It belongs beside an ItemTranslation or an ItemDescriptionPanel, which know what that is.
class GearComparison : public engine::Component {
 public:
  // 0 for what can't be worn now, or is worn.
  static int GetGain(Equipment& worn, const Item& item);
  // In these slots, the last not included.
  static bool HasBetter(Equipment& worn, ItemContainer& bag, std::size_t from, std::size_t to);
  // Whether it stays with who gives things away by kind: it is better, or awaits its level.
  static bool Stays(Player& player, const Item& item);
  // For who sees nothing go then.
  static void TellWhatStays(Player& player);

  // Null for what is no single item.
  void Show(const Item* item);

  static void Describe(engine::Description<GearComparison>& d);

 private:
  // In that slot, which takes it.
  static int GetGain(const Equipment& worn, const Item& item, const ItemSlot& slot);
  void Compare();

  engine::Ref<engine::SceneObject> better;  // seen when it is
  engine::Ref<engine::Label> difference;    // "+120", or "-30"
  engine::Ref<const Item> shown;
  engine::Ref<Equipment> worn;
};

// Tells outside of the bag that something better lies in it, or that something waits for room.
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
