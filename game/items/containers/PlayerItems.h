#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "game/characters/actors/IPlayerPart.h"
#include "game/items/containers/ItemContainer.h"

namespace game {

// The containers in which a player keeps items: the hero's bag, a storage for this hero only, and a
// storage that all heroes share. Each is loaded when it is first used.
class PlayerItems : public engine::Component, public IPlayerPart {
 public:
  static PlayerItems& Of(Player& player);
  // Saves the bag of a new hero, who hasn't entered the game yet.
  static void SaveInventory(const std::string& characterId, const SavedItemList::Items& items);

  ItemContainer& Inventory();
  ItemContainer& PersonalStorage();
  ItemContainer& SharedStorage();
  // Holds the money with which the player pays.
  game::Wallet& Wallet() { return Inventory().Wallet(); }

  Step JoinsAt() const override { return Step::Items; }
  void Join(Player& player) override;

  static void Describe(engine::Description<PlayerItems>&) {}

 protected:
  void OnFocus(bool focused) override;
  void OnDestroy() override { SavedItemList::SaveAllDirty(); }

 private:
  std::string id;
  std::unique_ptr<ItemContainer> inventory;
  std::unique_ptr<ItemContainer> personalStorage;
  std::unique_ptr<ItemContainer> sharedStorage;
};

}  // namespace game
