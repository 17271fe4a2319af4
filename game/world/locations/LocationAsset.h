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

// A realm keeps the state of its things between visits.
ENGINE_ENUM(LocationType, int, PeacefulArea, WildArea, Dungeon, Arena, Realm);
// A dependent location takes over the difficulty of the one that the player comes from.
ENGINE_ENUM(LocationDifficultyType, int, Independent, Dependent);

// From the weakest monsters of a place to the strongest.
struct Lvls {
  int min = 1;
  int max = 1;

  int GetAverage() const { return (min + max) / 2; }
  int GetRandom() const;
  std::string ToString() const;

  bool operator==(const Lvls&) const = default;
  static void Describe(engine::Description<Lvls>& d);
};

// Told before anything else touches a location that has just been created.
class IBeforeLocationInitializeCallbackReceiver {
 public:
  virtual ~IBeforeLocationInitializeCallbackReceiver() = default;
  virtual void OnBeforeLocationInitialize() = 0;
};

// What one difficulty costs besides its own fee.
struct DifficultyFee {
  engine::Ref<LocationDifficulty> Difficulty;
  ItemAssetInfo Fee;

  static void Describe(engine::Description<DifficultyFee>& d);
};

// What is in a place, and how hard it is. A map leads to one that has nothing else.
struct LocationContent {
  TemplateReference templateReference;
  Lvls lvls;
  // At least one; the first is the one to fall back on.
  std::vector<engine::Ref<LocationDifficulty>> difficulties;
  // How loot is rolled, and from which items.
  engine::Ref<LootSettings> lootSettings;
  std::vector<engine::Ref<ItemBaseGroup>> itemBaseGroups;
  std::vector<engine::Ref<ItemAsset>> dropItemBases;
  // What its guardians and beasts leave besides.
  std::vector<engine::TemplateOf<DeathDrops>> treasures;

  static void Describe(engine::Description<LocationContent>& d);
};

// A place that the player can travel to: what it is called, how hard it is, what is found there,
// and the template of all that is in it. One that is made for a single journey is shared by those
// who need it, and goes with the last of them.
class LocationAsset : public engine::Asset,
                      public LocationContent,
                      public std::enable_shared_from_this<LocationAsset> {
 public:
  const std::string& Id() const { return id; }
  // By a map. All of them have the same id.
  bool IsMadeForOneVisit() const { return id == madeId; }
  const std::string& Name() const { return name; }
  int Version() const { return version; }
  LocationType Type() const { return type; }
  game::LocationDifficultyType LocationDifficultyType() const { return locationDifficultyType; }
  const std::vector<engine::Ref<LocationDifficulty>>& Difficulties() const { return difficulties; }
  // The player's own level where the location follows that.
  game::Lvls Lvls() const;

  // Creates the location, not set up yet. Fails when the template can't be loaded or is none. Null
  // when the player has left the game meanwhile.
  engine::Task<Location*> LoadInstance() const { return Load(templateReference); }

  // What is found there, for the player's class.
  DropTable GetTableFor(const Player& player) const;
  std::vector<engine::Ref<ItemAsset>> GetAllPossibleDrops() const;
  std::vector<ItemAssetInfo> GetEntranceFees(const LocationDifficulty& difficulty) const;
  // What a player reads before he goes there.
  std::vector<ItemAssetInfo> GetDropsForUIFor(const Player& player) const;

  // A wild place without a name of its own.
  static std::shared_ptr<LocationAsset> Create(const LocationContent& content);

  static void Describe(engine::Description<LocationAsset>& d);

 private:
  static engine::Task<Location*> Load(TemplateReference reference);

  static constexpr const char* madeId = "-1";
  std::string id;    // saved
  int version = 1;   // raise it when a saved position in here no longer makes sense
  std::string name;  // the key of a text
  LocationType type = LocationType::PeacefulArea;
  game::LocationDifficultyType locationDifficultyType = LocationDifficultyType::Independent;
  bool playerLvl = false;
  // Whoever hasn't come that far finds the location's own levels.
  int playerLvlFrom = 1;
  std::vector<DifficultyFee> difficultyFees;
  std::vector<engine::Ref<LootTable>> additionalLootTables;
  // Listed for players, whoever drops them.
  std::vector<engine::Ref<ItemAsset>> otherDrops;
};

}  // namespace game
