#pragma once

#include "engine/content/Template.h"
#include "game/characters/actors/IPlayerPart.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"
#include "game/items/equipment/FixedStatName.h"

namespace game {

class ILocation;
class PetItem;

// Defines a companion that the player can summon and send away.
class PetItemAsset : public ExtendedItemAsset<PetItem, DefaultData> {
 public:
  const engine::Ref<engine::Template>& PetTemplate() const { return petTemplate; }
  // These modifiers change the owner's stats while the companion is summoned.
  std::vector<StatModifier> StatModifiers() const;

  bool Stackable() const override { return false; }
  std::string GetLocalizedItemType() const override { return LocalizeType("PetItem"); }
  std::shared_ptr<PetItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<PetItemAsset>& d);

 private:
  engine::Ref<engine::Template> petTemplate;
  std::vector<FixedStatModifier> statModifiers;
};

class PetItem : public ItemInstanceOf<PetItemAsset, DefaultData>, public IHasActions {
 public:
  using ItemInstanceOf::ItemInstanceOf;

  std::vector<ActionData<Player>> GetActionsData() override;
  void Summon(Player& player);
  void Unsummon(Player& player);

  DefaultData GetDataT() const override { return DefaultData(*this); }
  void SetDataT(const DefaultData& data) override;
};

// Summons the player's companion and keeps it near the hero. There is only one at a time, and a
// change of scene sends it away.
class PetUser : public engine::Component, public IPlayerPart {
 public:
  Step JoinsAt() const override { return Step::Pet; }
  void Join(Player& player) override { owner = &player; }

  PetItem* CurrentPetItem() const { return currentPetItem.get(); }
  bool HasSummonedPet() const { return currentPetItem != nullptr; }
  void Summon(PetItem& petItem);
  void UnsummonCurrent();

  static void Describe(engine::Description<PetUser>&) {}

 protected:
  void Update() override;

 private:
  // Called when the item was sold, melted or thrown away.
  void OnItemGone() { UnsummonCurrent(); }
  void OnPetDied(Character* killer);
  engine::Vector2 PositionBesideOwner() const;
  bool CanReachPet() const;

  engine::Ref<Player> owner;
  std::shared_ptr<PetItem> currentPetItem;
  engine::Ref<engine::SceneObject> pet;
  engine::Ref<ILocation> lastLocation;  // where the owner was in the last frame
  std::vector<StatModifier> modifiers;
  float separatedFor = 0;  // how many seconds the companion has been separated from its owner
};

}  // namespace game
