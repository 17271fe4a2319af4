// Gems and jewellery from old saves.
#pragma once

#include <vector>

#include "game/items/equipment/IEquipable.h"
#include "game/items/equipment/Sockets.h"
#include "game/legacy_items/ItemDatabase.h"

namespace game {

class GemItem;

// Old jewellery. Its modifiers depend only on its kind and its rarity.
class Artifact : public SavableKind<Artifact>,
                 public IEquipable,
                 public IMeltable,
                 public IUpdatableLegacyItem {
 public:
  Artifact() = default;
  Artifact(game::ArtType type, int ownRarity);

  int LastVersion() const override { return 6; }
  void OnAfterDeserialize() override;
  void Complete() override;

  const game::EquipmentType& EquipmentType() const override;
  std::vector<StatModifier> GetStatModifiers() const override { return modifiers; }
  std::vector<std::shared_ptr<PassiveSkill>> GetPassiveSkills() const override { return {}; }
  float GetTotalGearScore() const override;
  float GetItemGearScore() const override { return GetTotalGearScore(); }

  std::string GetDescription() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;
  int GetPrice(CurrencyType currency) const override;
  ItemAssetInfo GetMeltResource() const override;
  std::shared_ptr<ItemInstance> TryGetNewItemVersion() const override;

  static void Describe(engine::Description<Artifact>& d);

 private:
  void MakeModifiers();

  game::ArtType ArtType{};
  std::vector<StatModifier> modifiers;
};

// An old gem, which improved the armour that it was put into.
class Gem : public SavableKind<Gem, SavableStack>, public IMeltable, public IUpdatableLegacyItem {
 public:
  Gem() = default;
  Gem(game::GemType type, int ownRarity, int ownAmount);

  int LastVersion() const override { return 7; }
  void Complete() override;

  const std::vector<StatModifier>& Modifiers() const { return modifiers; }
  bool CanStackWith(const Item& other) const override;
  std::string GetDescription() const override;
  int GetPrice(CurrencyType currency) const override;
  ItemAssetInfo GetMeltResource() const override;
  std::shared_ptr<GemItem> TryGetNewGemVersion() const;
  std::shared_ptr<ItemInstance> TryGetNewItemVersion() const override;

  static void Describe(engine::Description<Gem>& d);

 protected:
  void UpdateObsolete() override;

 private:
  void SetName();
  void SetModifiers();

  game::GemType GemType{};
  std::vector<StatModifier> modifiers;
};

// A socket of old armour. Old records save the whole gem in it, with all of its values.
struct OldGemSlot {
  ItemSocketStatus Status = ItemSocketStatus::Locked;
  game::Gem Gem;

  static void Describe(engine::Description<OldGemSlot>& d);
};

// What the hero gets for melting old equipment. The amount doubles with each rarity.
ItemAssetInfo MeltOldEquipment(int rarity);

}  // namespace game
