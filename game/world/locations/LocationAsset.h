#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Ref.h"
#include "engine/time/Task.h"
#include "game/core/Instances.h"

namespace game {

class Location;
class LocationDifficulty;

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

// A place that the player can travel to: what it is called, how hard it is, and the template of
// all that is in it.
class LocationAsset : public engine::Asset {
 public:
  const std::string& Id() const { return id; }
  const std::string& Name() const { return name; }
  int Version() const { return version; }
  LocationType Type() const { return type; }
  game::LocationDifficultyType LocationDifficultyType() const { return locationDifficultyType; }
  // At least one; the first is the one to fall back on.
  const std::vector<engine::Ref<LocationDifficulty>>& Difficulties() const { return difficulties; }
  // The player's own level where the location follows that.
  game::Lvls Lvls() const;

  // Creates the location, not set up yet. Fails when the template can't be loaded or is none.
  engine::Task<Location*> LoadInstance() const { return Create(templateReference); }

  static void Describe(engine::Description<LocationAsset>& d);

 private:
  static engine::Task<Location*> Create(TemplateReference reference);

  std::string id;    // saved
  int version = 1;   // raise it when a saved position in here no longer makes sense
  std::string name;  // the key of a text
  TemplateReference templateReference;
  LocationType type = LocationType::PeacefulArea;
  game::LocationDifficultyType locationDifficultyType = LocationDifficultyType::Independent;
  bool playerLvl = false;
  game::Lvls lvls;
  std::vector<engine::Ref<LocationDifficulty>> difficulties;
};

}  // namespace game
