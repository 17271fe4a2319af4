#pragma once

#include <map>

#include "engine/content/Enum.h"
#include "game/characters/stats/StatModifier.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/collections/InspectorDictionary.h"
#include "game/items/OlderItems.h"
#include "game/legacy_items/SavableItem.h"

namespace game {

// Saved records contain the numbers of these two enums, so never change their order.
ENGINE_ENUM(GemType, int, Amethyst, Ruby, Emerald, Aquamarine, Topaz, Heliodor, Diamond);
ENGINE_ENUM(ArtType, int, BloodyRing, NecklaceOfMight, NecklaceOfStability, AbyssalBrooch,
            RingOfEase, GoldRaven, Equilibrium, DragonEye, CupOfReason, DeepMineral, Povzefly);

// The newer items (ItemInstance) that replace an old item, one for each rarity from 1 to 7.
using NewVersions = std::array<engine::Ref<ItemAsset>, 7>;

// Describes one kind of old gem: the stat that it improved, the value for each rarity, and the
// newer gems that replace it.
struct OldGem {
  StatName stat = StatName::Undefined;
  std::array<float, 7> values{};
  NewVersions becomes;

  static void Describe(engine::Description<OldGem>& d);
};

// The data of one kind of old resource. Two items of one kind differ only in their amount.
struct OldResource {
  // The price of one piece, in gold and in all other currencies.
  int gold = 10;
  int other = 1;
  // If true, a whole stack costs as much as a single piece. This only applies to currencies other
  // than gold.
  bool otherIsForAll = false;
  // The localization key of the description. If empty, the key is made from the name.
  std::string description;
  // The latest version of the layout in which this resource is saved.
  int version = 0;
  engine::Ref<ItemAsset> becomes;

  static void Describe(engine::Description<OldResource>& d);
};

// The data of items from old versions of the game: tables for each kind of item, and the old items
// that the hero can still find, by name. Set in the content files (JSON).
class ItemDatabase : public OlderItems {
 public:
  // Returns the database that is set in ItemFiles.
  static const ItemDatabase& Instance();

  // Creates a new item. Null if the name is unknown, which is logged as a warning.
  std::shared_ptr<SavableItem> GetItemCopy(const std::string& name) const;
  // All callers get the same item, so don't change it. An unknown name is logged only once.
  const std::shared_ptr<SavableItem>& GetItemReadonly(const std::string& name) const;

  std::shared_ptr<Item> TryRead(const ObjectData& record) const override;

  InspectorDictionary<std::string, OldResource> resources;
  InspectorDictionary<GemType, OldGem> gems;
  // The modifiers of each kind of artifact at rarity 1. Kinds that aren't listed have no modifiers.
  InspectorDictionary<ArtType, std::vector<StatModifier>> artifacts;
  InspectorDictionary<StatName, NewVersions> potions;
  // Old items that are in none of the tables above. The key is the old item's name, the value the
  // newer item that replaces it.
  InspectorDictionary<std::string, engine::Ref<ItemAsset>> others;
  InspectorDictionary<std::string, std::shared_ptr<SavableItem>> items;

  static void Describe(engine::Description<ItemDatabase>& d);

 private:
  std::shared_ptr<SavableItem> MakeOfType(const std::string& type) const;

  mutable std::map<std::string, std::shared_ptr<SavableItem>> cachedItems;
};

// Returns the value for this rarity from a list for rarity 1 to 7. Null for any other rarity.
template <class T, std::size_t count>
const T* TryGetOfRarity(const std::array<T, count>& list, int rarity) {
  return rarity >= 1 && rarity <= static_cast<int>(count)
             ? &list[static_cast<std::size_t>(rarity) - 1]
             : nullptr;
}

}  // namespace game
