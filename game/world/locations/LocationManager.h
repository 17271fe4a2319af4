#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/time/Task.h"
#include "game/foundation/Singleton.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/world/locations/Location.h"

namespace game {

// What is saved about a hero's journeys: where the next game begins, and which visits the hero can
// continue.
struct LastLocationData {
  std::string lid;   // id of the location; empty for a dead hero, who wakes in town
  std::string ldid;  // id of the difficulty
  // Version of the location. If it is lower than LocationAsset::Version(), the saved position is
  // ignored, and the hero starts at a road stone.
  int lv = 0;
  engine::Vector2 cwp;  // position of the hero

  // A visit begins when the hero enters a location, and ends when the hero leaves it. The hero's
  // death and a restart of the game only interrupt a visit: the hero continues it when it comes
  // back.
  struct Visit {
    std::string lid;
    std::string ldid;
    // Index of the road stone that the hero touched last. Empty for the location's main road stone.
    std::optional<int> rs;
    static void Describe(engine::Description<Visit>& d);
  };
  std::vector<Visit> visits;

  static void Describe(engine::Description<LastLocationData>& d);
};

// Takes the hero from one location to another, while the screen is black and the game is paused.
// Only one location exists at a time. Also saves for each hero to which locations it may travel,
// and in which town it wakes after its death.
class LocationManager : public engine::Component,
                        public IOnBeforeSceneUnloaded,
                        public SceneSingleton<LocationManager> {
 public:
  // Loads the saved records of the hero, and the location in which the game begins.
  void Initialize();

  // Null while the hero travels, and before the first location is loaded.
  Location* CurrentLocation() const { return currentLocation.Get(); }
  // Whether a MapItem has created the current location for a single visit. The hero can't come back
  // to it.
  bool IsHereOnlyOnce() const {
    return currentLocation && currentLocation->Asset().IsMadeForOneVisit();
  }
  // Whether the hero is in one of the towns in which it can wake after its death.
  bool IsInTown() const;
  // Whether the hero can continue a visit to this location after its death or a restart of the
  // game.
  bool GoesOnIn(const Location& location) const;
  engine::Event<Location&> BeforeLocationUnloaded;
  engine::Event<Location&> AfterLocationLoaded;

  // Takes the hero to a location. All journeys go through this method. Does nothing while another
  // journey is under way. If the location can't be loaded, the hero gets to the location in which
  // new games begin.
  void LoadLocationAsync(LocationAsset& asset, LocationLoadData loadData);
  // Whether the hero would continue an interrupted visit by entering this location in this
  // difficulty. The hero pays no new entrance fee in that case.
  bool LeadsBack(const LocationAsset& asset, const LocationDifficulty& difficulty) const;
  void LoadLastRespawnLocation();
  // If the current visit is interrupted later, the hero continues it at this road stone. Has no
  // effect after OnGuardianSlain.
  void RestAt(const RoadStone& stone);
  // Call this when the boss of the location is dead. If the visit is interrupted later, the hero
  // continues it at the location's main road stone.
  //
  // Without this call, the hero could continue at a road stone close to the boss, who is alive
  // again by then, and kill it every minute. The call has no effect in realms, which save that the
  // boss is dead.
  void OnGuardianSlain();
  // Makes the screen black, calls "change", and shows the game again. Does nothing while another
  // change or journey is under way.
  void BehindFade(std::function<engine::Task<>()> change);
  // Takes the hero to the main road stone of the current location, even if another one is nearer.
  // Returns false if the location has no main road stone.
  bool TryTeleportPlayerToNearestRoadStone();

  LocationDifficulty& GetLocationLastDifficulty(const LocationAsset& asset) const;
  void SetLocationLastDifficulty(const LocationAsset& asset, const LocationDifficulty& difficulty);

  // Lets the hero travel to this location from now on. If callMessage is true, a message tells the
  // player.
  void UnlockLocationTeleportation(const LocationAsset& asset, bool callMessage);
  bool IsVisited(const LocationAsset& asset) const {
    return visitedLocationIds.contains(asset.Id());
  }
  const std::set<std::string>& VisitedLocationIds() const { return visitedLocationIds; }

  void OnBeforeSceneUnloaded() override;

  static void Describe(engine::Description<LocationManager>& d);

 protected:
  void Awake() override { BecomeInstance(); }
  void OnFocus(bool focused) override;
  void OnDestroy() override;

 private:
  struct LocationLastDifficulty {
    std::string LocationId;
    std::string DifficultyId;
    static void Describe(engine::Description<LocationLastDifficulty>& d);
  };

  void LoadStartingLocation();
  void CancelChange();
  static engine::Task<> Change(engine::Ref<LocationManager> self,
                               std::function<engine::Task<>()> change);
  static engine::Task<> Travel(engine::Ref<LocationManager> self, engine::Ref<LocationAsset> asset,
                               LocationLoadData loadData);
  static engine::Task<> LoadLocation(engine::Ref<LocationManager> self,
                                     engine::Ref<LocationAsset> asset, LocationLoadData loadData);
  void UnloadLocation();
  // Null if the hero has no visit to this location that it can continue.
  const LastLocationData::Visit* VisitOf(const LocationAsset& asset) const;
  void BeginVisit(std::optional<int> stone);
  void EndVisit(const LocationAsset& asset);
  void GoOnAt(std::optional<int> stone);
  void RememberRespawn(LocationAsset& asset);
  void SaveLastLocationData() const;

  engine::Ref<LocationAsset> gameStartLocationBase;
  // The towns. After its death the hero wakes in the town that it has visited last. When the game
  // is started again, it begins in that town, too, unless the hero was in one of the
  // realmLocationAssets.
  std::vector<engine::Ref<LocationAsset>> respawnLocationBases;
  // Locations in which the hero continues when the game is started again.
  std::vector<engine::Ref<LocationAsset>> realmLocationAssets;

  engine::Ref<Location> currentLocation;
  engine::Ref<LocationAsset> lastRespawnLocationBase;
  std::vector<LastLocationData::Visit> visits;  // the interrupted visits and the current one
  bool hasDied = false;                         // the hero has died, and is on the way to town
  bool isGuardianSlain = false;
  std::string characterId;
  std::set<std::string> visitedLocationIds;
  std::vector<LocationLastDifficulty> locationLastDifficulties;
  bool changing = false;
};

}  // namespace game
