#pragma once

#include <string>
#include <utility>

#include "game/legacy_items/SavableItem.h"

namespace game {

enum class CurrencyType : int;
struct OldResource;

// Old materials, keys, scrolls and trophies. The table "resources" of ItemDatabase lists everything
// in which the kinds differ.
class Resource : public SavableKind<Resource, SavableStack>, public IUpdatableLegacyItem {
 public:
  Resource() = default;
  explicit Resource(std::string ownKind) : kind(std::move(ownKind)) {}

  std::string Type() const override { return kind; }
  int LastVersion() const override;
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override;
  int GetPrice(CurrencyType currency) const override;
  std::shared_ptr<ItemInstance> TryGetNewItemVersion() const override;
  // If the item has no kind yet, its name becomes its kind.
  void Complete() override;

  static void Describe(engine::Description<Resource>& d);

 private:
  const OldResource& Kind() const;

  std::string kind;
};

// In old versions of the game, this scroll reset something that the hero had learned. Today it has
// no effect, but is still used up.
class ScrollOfOblivion : public SavableKind<ScrollOfOblivion, Resource>, public IConsumable {
 public:
  ScrollOfOblivion() : SavableKind("ScrollOfOblivion") {}

  void Consume(Player& consumer) override;
};

// An old item that increases the chance of an enchantment.
class ChanceStone : public SavableKind<ChanceStone, SavableStack>, public IUpdatableLegacyItem {
 public:
  ChanceStone() = default;
  ChanceStone(int ownRarity, int ownAmount);

  int LastVersion() const override { return 5; }
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override;
  int GetPrice(CurrencyType currency) const override;
  std::shared_ptr<ItemInstance> TryGetNewItemVersion() const override;
  void Complete() override;

  static std::string GetName(int rarity);
  // Percentage points that a stone of this rarity adds to the chance of an enchantment.
  static int GetChance(int rarity);

  static void Describe(engine::Description<ChanceStone>& d);

 protected:
  void UpdateObsolete() override { name = GetName(rarity); }

 private:
  int Chance = 0;
};

// Money that goes into the wallet as soon as the hero picks it up.
class Currency : public SavableKind<Currency, SavableStack>, public IAutoConsumable {
 public:
  Currency() = default;
  Currency(game::CurrencyType type, int ownAmount);

  std::string GetDescription() const override;
  int GetPrice(game::CurrencyType currency) const override;
  void Consume(Player& consumer) override;
  void Complete() override;

  static void Describe(engine::Description<Currency>& d);

 private:
  game::CurrencyType CurrencyType{};
};

}  // namespace game
