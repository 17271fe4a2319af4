#pragma once

#include <map>

#include "engine/content/Enum.h"
#include "game/characters/stats/StatModifier.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/collections/InspectorDictionary.h"
#include "game/items/OlderItems.h"
#include "game/legacy_items/SavableItem.h"

namespace game {

// Records hold the numbers of both.
ENGINE_ENUM(GemType, int, Amethyst, Ruby, Emerald, Aquamarine, Topaz, Heliodor, Diamond);
ENGINE_ENUM(ArtType, int, BloodyRing, NecklaceOfMight, NecklaceOfStability, AbyssalBrooch,
            RingOfEase, GoldRaven, Equilibrium, DragonEye, CupOfReason, DeepMineral, Povzefly);

// What an old item is today, for rarity 1 to 7.
using NewVersions = std::array<engine::Ref<ItemAsset>, 7>;

// What is known of one kind of old gem.
struct OldGem {
  StatName stat = StatName::Undefined;
  std::array<float, 7> values{};
  NewVersions becomes;

  static void Describe(engine::Description<OldGem>& d);
};

// What is known of one kind of old resource. None of these changed but in its amount.
struct OldResource {
  // Of one piece, in gold and in any other currency.
  int gold = 10;
  int other = 1;
  // Whether a stack of any size costs the same in other currencies.
  bool otherIsForAll = false;
  // The key of its description; empty for that of its name.
  std::string description;
  // Of the layout of its records.
  int version = 0;
  engine::Ref<ItemAsset> becomes;

  static void Describe(engine::Description<OldResource>& d);
};

// All that content knows of old items: the tables of their kinds, and those that can still be
// found, each under a name.
class ItemDatabase : public OlderItems {
 public:
  // The one that the registry of items has.
  static const ItemDatabase& Instance();

  // A new one each time. Null, with a warning, for an unknown name.
  std::shared_ptr<SavableItem> GetItemCopy(const std::string& name) const;
  // Always the same one, to look at. It warns only once.
  const std::shared_ptr<SavableItem>& GetItemReadonly(const std::string& name) const;

  std::shared_ptr<Item> TryRead(const ObjectData& record) const override;

  InspectorDictionary<std::string, OldResource> resources;
  InspectorDictionary<GemType, OldGem> gems;
  // As they were for rarity 1. Kinds that aren't listed did nothing.
  InspectorDictionary<ArtType, std::vector<StatModifier>> artifacts;
  InspectorDictionary<StatName, NewVersions> potions;
  // What became of single kinds, under their names.
  InspectorDictionary<std::string, engine::Ref<ItemAsset>> others;
  InspectorDictionary<std::string, std::shared_ptr<SavableItem>> items;

  static void Describe(engine::Description<ItemDatabase>& d);

 private:
  std::shared_ptr<SavableItem> MakeOfType(const std::string& type) const;

  mutable std::map<std::string, std::shared_ptr<SavableItem>> cachedItems;
};

// Of a list for rarity 1 to 7; null for any other.
template <class T, std::size_t count>
const T* TryGetOfRarity(const std::array<T, count>& list, int rarity) {
  return rarity >= 1 && rarity <= static_cast<int>(count)
             ? &list[static_cast<std::size_t>(rarity) - 1]
             : nullptr;
}

}  // namespace game
