// Packs that contained one random item, and books that taught one skill.
#pragma once

#include <string>

#include "game/legacy_items/SavableItem.h"

namespace game {

class Pack : public SavableStack, public IConsumable {};

class SingleItemPack : public Pack, public IUpdatableLegacyItem {
 public:
  std::string GetDescription() const override;
  int GetPrice(CurrencyType) const override { return 10; }
  // Opens one pack and puts its item into the inventory. If the inventory is full, only shows a
  // warning.
  void Consume(Player& consumer) override;
  std::shared_ptr<ItemInstance> TryGetNewItemVersion() const override;
  void Complete() override;

  // Null if the pack is empty.
  virtual std::shared_ptr<Item> GetRandomItemFor(Player& player) const = 0;

  static void Describe(engine::Description<SingleItemPack>& d);

 protected:
  static int RollRarity();
};

class GemPack : public SavableKind<GemPack, SingleItemPack> {
 public:
  std::shared_ptr<Item> GetRandomItemFor(Player& player) const override;
};

class SkillBookPack : public SavableKind<SkillBookPack, SingleItemPack> {
 public:
  std::shared_ptr<Item> GetRandomItemFor(Player& player) const override;
};

class UniqueArmorPack : public SavableKind<UniqueArmorPack, SingleItemPack> {
 public:
  std::shared_ptr<Item> GetRandomItemFor(Player&) const override { return nullptr; }
};

class SkillBook : public SavableKind<SkillBook>, public IConsumable {
 public:
  SkillBook() = default;
  SkillBook(int rank, const std::string& skillName);

  int LastVersion() const override { return 5; }
  std::string GetDescription() const override { return ""; }
  int GetPrice(CurrencyType currency) const override;
  void Consume(Player&) override { Destroy(); }

  static void Describe(engine::Description<SkillBook>& d);

 protected:
  void UpdateObsolete() override;

 private:
  int Rank = 0;
  std::string SkillName;
};

}  // namespace game
