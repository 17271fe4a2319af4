#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Ref.h"
#include "engine/time/Task.h"
#include "game/core/Instances.h"
#include "game/items/ItemAssetInfo.h"
#include "game/loot/DropTable.h"

namespace game {

class DeathDrops;
class ItemBaseGroup;
class Location;
class LocationDifficulty;
class Player;

// A Realm keeps the state of its objects after the hero has left: for example, an emptied chest
// stays empty for a while. All other locations are reset each time the hero enters.
ENGINE_ENUM(LocationType, int, PeacefulArea, WildArea, Dungeon, Arena, Realm);
// A Dependent location takes over the difficulty of the location that the hero comes from.
ENGINE_ENUM(LocationDifficultyType, int, Independent, Dependent);

// The range from the weakest to the strongest monsters of a location.
struct Lvls {
  int min = 1;
  int max = 1;

  int GetAverage() const { return (min + max) / 2; }
  int GetRandom() const;
  std::string ToString() const;

  bool operator==(const Lvls&) const = default;
  static void Describe(engine::Description<Lvls>& d);
};

// Implemented by components that change a location right after it was created, before its objects
// are initialized. For example, LocationGenerator adds the pieces of the location.
class IBeforeLocationInitializeCallbackReceiver {
 public:
  virtual ~IBeforeLocationInitializeCallbackReceiver() = default;
  virtual void OnBeforeLocationInitialize() = 0;
};

// An additional entrance fee that a location demands for one difficulty. The player pays it on top
// of the fee that the difficulty itself sets.
struct DifficultyFee {
  engine::Ref<LocationDifficulty> Difficulty;
  ItemAssetInfo Fee;

  static void Describe(engine::Description<DifficultyFee>& d);
};

// What is in a location, and how hard it is. A MapItem, which opens a location, sets only these
// fields of the LocationAsset.
struct LocationContent {
  TemplateReference templateReference;
  Lvls lvls;
  // At least one. The first is the default.
  std::vector<engine::Ref<LocationDifficulty>> difficulties;
  // lootSettings says how the loot is chosen at random. The two lists after it contain the items to
  // choose from.
  engine::Ref<LootSettings> lootSettings;
  std::vector<engine::Ref<ItemBaseGroup>> itemBaseGroups;
  std::vector<engine::Ref<ItemAsset>> dropItemBases;
  // Drops of the bosses and other special monsters. They are listed only to be shown to the player:
  // the monsters drop them anyway.
  std::vector<engine::TemplateOf<DeathDrops>> treasures;

  static void Describe(engine::Description<LocationContent>& d);
};

// Describes a location: its name, its difficulties, its loot, and the template with all of its
// objects. Most of these assets are content files (JSON). A MapItem creates one at run time, for a
// single visit. It is owned by std::shared_ptr and destroyed with its last owner.
class LocationAsset : public engine::Asset,
                      public LocationContent,
                      public std::enable_shared_from_this<LocationAsset> {
 public:
  const std::string& Id() const { return id; }
  // Whether a MapItem has created this location for a single visit. All such locations have the
  // same id.
  bool IsMadeForOneVisit() const { return id == madeId; }
  const std::string& Name() const { return name; }
  int Version() const { return version; }
  LocationType Type() const { return type; }
  game::LocationDifficultyType LocationDifficultyType() const { return locationDifficultyType; }
  const std::vector<engine::Ref<LocationDifficulty>>& Difficulties() const { return difficulties; }
  // The levels of the monsters. In some locations this is the level of the hero.
  game::Lvls Lvls() const;

  // Creates the location, which then has to be initialized. Throws an exception when the template
  // can't be loaded or has no Location component. The result is null when the player has left the
  // game meanwhile.
  engine::Task<Location*> LoadInstance() const { return Load(templateReference); }

  // The loot of this location that the player's class can use.
  DropTable GetTableFor(const Player& player) const;
  std::vector<engine::Ref<ItemAsset>> GetAllPossibleDrops() const;
  std::vector<ItemAssetInfo> GetEntranceFees(const LocationDifficulty& difficulty) const;
  // The loot that the LocationWindow lists before the hero enters the location.
  std::vector<ItemAssetInfo> GetDropsForUIFor(const Player& player) const;

  // Creates a location for a single visit. Its type is WildArea. All such locations have the same
  // name.
  static std::shared_ptr<LocationAsset> Create(const LocationContent& content);

  static void Describe(engine::Description<LocationAsset>& d);

 private:
  static engine::Task<Location*> Load(TemplateReference reference);

  static constexpr const char* madeId = "-1";
  std::string id;    // identifies the location in save files
  int version = 1;   // raise this when saved positions in the location no longer make sense
  std::string name;  // localization key
  LocationType type = LocationType::PeacefulArea;
  game::LocationDifficultyType locationDifficultyType = LocationDifficultyType::Independent;
  bool playerLvl = false;
  // If playerLvl is true, monsters have the hero's level. For heroes below the level playerLvlFrom,
  // the usual levels of the location count.
  int playerLvlFrom = 1;
  std::vector<DifficultyFee> difficultyFees;
  std::vector<engine::Ref<LootTable>> additionalLootTables;
  // Further items that the LocationWindow lists as loot, no matter what drops them.
  std::vector<engine::Ref<ItemAsset>> otherDrops;
};

}  // namespace game
