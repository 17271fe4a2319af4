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

// Where the player is when the next game begins, for locations in which it goes on just there.
struct LastLocationData {
  std::string lid;      // of the location; none for who has fallen, and wakes at home
  std::string ldid;     // of the difficulty
  int lv = 0;           // the location's version
  engine::Vector2 cwp;  // of the player

  // Breaks and falls only interrupt them: they go on when the player comes back.
  struct Visit {
    std::string lid;
    std::string ldid;
    std::optional<int> rs;  // which of the road stones was touched last
    static void Describe(engine::Description<Visit>& d);
  };
  std::vector<Visit> visits;

  static void Describe(engine::Description<LastLocationData>& d);
};

// Holds the one location that the player is in. Exchanges it for another while the screen is black
// and the game stands still, and remembers for each character where it may travel to and where it
// gets up again.
class LocationManager : public engine::Component,
                        public IOnBeforeSceneUnloaded,
                        public SceneSingleton<LocationManager> {
 public:
  // Loads the records of the player's character, and the location that it begins in.
  void Initialize();

  // Null between two locations, and before the first.
  Location* CurrentLocation() const { return currentLocation.Get(); }
  // No way leads back to a place that a map has made.
  bool IsHereOnlyOnce() const {
    return currentLocation && currentLocation->Asset().IsMadeForOneVisit();
  }
  // Where one wakes after a fall.
  bool IsInTown() const;
  // Whether a visit there goes on after a break or a fall.
  bool GoesOnIn(const Location& location) const;
  engine::Event<Location&> BeforeLocationUnloaded;
  engine::Event<Location&> AfterLocationLoaded;

  // The one way to travel. Counts for nothing while another journey is on its way. A location that
  // fails is replaced by the one where the game starts.
  void LoadLocationAsync(LocationAsset& asset, LocationLoadData loadData);
  // Whether an interrupted visit goes on there, which has been paid for.
  bool LeadsBack(const LocationAsset& asset, const LocationDifficulty& difficulty) const;
  void LoadLastRespawnLocation();
  // Where the visit goes on when it is interrupted.
  void RestAt(const RoadStone& stone);
  // He will be back with the rest of the place. Whoever then went on at the stone before him could
  // beat him every minute.
  void OnGuardianSlain();
  // Covers the screen, does it, and shows the game again: one journey at a time, long or short.
  void BehindFade(std::function<engine::Task<>()> change);
  // False when there is none in this location.
  bool TryTeleportPlayerToNearestRoadStone();

  LocationDifficulty& GetLocationLastDifficulty(const LocationAsset& asset) const;
  void SetLocationLastDifficulty(const LocationAsset& asset, const LocationDifficulty& difficulty);

  // With a message for the player, if wanted.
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
  void CallOff();
  static engine::Task<> Change(engine::Ref<LocationManager> self,
                               std::function<engine::Task<>()> change);
  static engine::Task<> Travel(engine::Ref<LocationManager> self, engine::Ref<LocationAsset> asset,
                               LocationLoadData loadData);
  static engine::Task<> LoadLocation(engine::Ref<LocationManager> self,
                                     engine::Ref<LocationAsset> asset, LocationLoadData loadData);
  void UnloadLocation();
  // Null when none goes on there.
  const LastLocationData::Visit* VisitOf(const LocationAsset& asset) const;
  void BeginVisit(std::optional<int> stone);
  void EndVisit(const LocationAsset& asset);
  void GoOnAt(std::optional<int> stone);
  void RememberRespawn(LocationAsset& asset);
  void SaveLastLocationData() const;

  engine::Ref<LocationAsset> gameStartLocationBase;
  // Whoever dies or leaves the game comes back to the last of these (towns) …
  std::vector<engine::Ref<LocationAsset>> respawnLocationBases;
  // … but goes on in one of these where the game was left.
  std::vector<engine::Ref<LocationAsset>> realmLocationAssets;

  engine::Ref<Location> currentLocation;
  engine::Ref<LocationAsset> lastRespawnLocationBase;
  std::vector<LastLocationData::Visit> visits;  // the present one, too
  bool hasFallen = false;                       // and is on his way home
  bool isGuardianSlain = false;
  std::string characterId;
  std::set<std::string> visitedLocationIds;
  std::vector<LocationLastDifficulty> locationLastDifficulties;
  bool changing = false;
};

}  // namespace game
