#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "game/characters/actors/IPlayerPart.h"
#include "game/items/containers/ItemContainer.h"

namespace game {

// Where the player keeps items: the bag, a storage of the character's own, and one that all
// characters share. Each is read from its file when somebody first asks for it.
class PlayerItems : public engine::Component, public IPlayerPart {
 public:
  static PlayerItems& Of(Player& player);
  // The bag of a character that isn't there yet.
  static void SaveInventory(const std::string& characterId, const SavedItemList::Items& items);

  ItemContainer& Inventory();
  ItemContainer& PersonalStorage();
  ItemContainer& SharedStorage();
  // What the player pays with.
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
