#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "engine/content/Template.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/LocationFeature.h"
#include "game/loot/DropTable.h"
#include "game/loot/ILootLocation.h"
#include "game/world/locations/LocationAsset.h"

namespace engine {
class Tilemap;
}

namespace game {

class Background;
class LocationPassage;
class Player;
class RoadStone;
struct Limit;

// How the hero enters a location.
struct LocationLoadData {
  engine::Ref<LocationDifficulty> SelectedDifficulty;
  // The location that the hero comes from, and the id of the passage at which the hero arrives.
  engine::Ref<LocationAsset> LocationLoadFrom;
  std::string PassageId;
  // Where the hero starts, no matter what the other fields say. Ignored if there is no ground
  // below.
  std::optional<engine::Vector2> CustomPosition;
  // Whether the hero continues an interrupted visit, for example after its death. In this case,
  // chests that the hero has emptied stay empty.
  bool IsSameVisit = false;
  // The road stone at which the hero arrives, as an index in Location::Stones(). If empty, the hero
  // arrives at the main road stone. Ignored if LocationLoadFrom is set.
  std::optional<int> Stone;
  // Features that apply in addition to those of the difficulty, such as stronger monsters.
  std::vector<LocationFeature> AdditionalFeatures;
  // Called when the hero has arrived. Take the price of the journey here, so that a journey that
  // fails costs nothing.
  std::function<void()> OnArrival;
};

// The sides at which a location can be closed. Up has no effect: all locations are open upwards.
ENGINE_ENUM(LocationLimit, int, Up, Down, Left, Right);
// How much of the location the camera shows at a time.
ENGINE_ENUM(CameraViewField, int, Default, Extended, Medium);
float CameraSize(CameraViewField field);

// The component on the root object of a location. It knows the ground, the ends and the passages.
// When the hero enters, it initializes the components of all objects in the location.
// docs/place-parts.md lists what a location has to contain.
class Location : public engine::Component, public ILootLocation {
 public:
  // Call this once, in the same frame in which the location was created. Moves the hero and the
  // camera into the location.
  void Initialize(LocationAsset& asset, const LocationLoadData& loadData);

  LocationAsset& Asset() const { return *locationBase; }
  LocationDifficulty& Difficulty() const { return *selectedDifficulty; }
  const std::vector<LocationFeature>& Features() const override { return features; }
  game::DropTable& DropTable() override { return *dropTable; }
  engine::SceneObject& Root() const override { return Object(); }
  // Where the hero arrived.
  engine::Vector2 StartPosition() const override { return startPosition; }
  engine::Tilemap& Ground() const { return *GroundTilemap; }
  // Sets the point at which the hero arrives if the LocationLoadData says nothing else. Call this
  // before the location is initialized.
  void SetStartPoint(engine::SceneObject& point) { StartPoint = &point; }
  const std::vector<engine::Ref<LocationPassage>>& Passages() const { return passages; }
  // The main road stone, at which travelling heroes arrive. Null in locations that the hero can't
  // travel to.
  game::RoadStone* RoadStone() const { return roadStone.Get(); }
  bool CanBeTeleportedTo() const;
  // All road stones of the location. Save files refer to a road stone by its index in this list. So
  // the order is the same each time the location is loaded, even if a LocationGenerator chooses
  // other pieces.
  std::vector<game::RoadStone*> Stones() const;

  // Gives the levels, features and additional drops of this location to an object and all of its
  // children. Call this for objects that are created after the location was initialized, and
  // initialize them afterwards. The overload with "lvls" uses these levels instead of the
  // location's own.
  void Attune(engine::SceneObject& things) { Attune(things, locationBase->Lvls()); }
  void Attune(engine::SceneObject& things, const Lvls& lvls);
  // Moves the deadly zone down until it is below this ground. Call this for ground that is added
  // later: otherwise characters that stand on it could die.
  void KeepAboveKillZone(const engine::Tilemap& ground);

  static void Describe(engine::Description<Location>& d);

 protected:
  void OnDestroy() override;

 private:
  void ChooseDifficulty(const LocationLoadData& loadData);
  void MakeBarriers();
  static void SetLevels(engine::SceneObject& things, const Lvls& lvls);
  void InitializeContent();
  void Remember(const LocationLoadData& loadData);
  const game::RoadStone* StoneToArriveAt(std::optional<int> wanted) const;
  void PlacePlayer(const LocationLoadData& loadData);
  void PlaceCamera();
  void MakeBackground();
  bool EndsAt(LocationLimit limit) const;
  Limit GetLimit() const;

  CameraViewField cameraViewField = CameraViewField::Default;
  std::vector<LocationLimit> limits{LocationLimit::Down, LocationLimit::Left, LocationLimit::Right};
  engine::TemplateOf<Background> backgroundTemplate;
  engine::Color backgroundColor;
  engine::Ref<game::RoadStone> roadStone;
  std::vector<engine::Ref<LocationPassage>> passages;
  engine::Ref<engine::Tilemap> GroundTilemap;
  // A point above the ground. If its horizontal scale is negative, the hero looks to the left on
  // arrival.
  engine::Ref<engine::SceneObject> StartPoint;
  // A wall that closes the left or the right end. Its origin is put at a corner of the ground, so
  // it has to reach far up and down from there.
  engine::Ref<engine::Template> BarrierTemplate;
  // A deadly zone below the ground. Its origin is put at the lower left corner of the ground, so it
  // has to reach from there to the right end.
  engine::Ref<engine::Template> KillZoneTemplate;
  engine::AuthoredEvent<Location&> initEvent;

  engine::Ref<LocationAsset> locationBase;
  std::shared_ptr<LocationAsset> ownAsset;  // keeps the asset alive if a MapItem has created it
  std::optional<game::DropTable> dropTable;
  engine::Ref<LocationDifficulty> selectedDifficulty;
  std::vector<LocationFeature> features;
  engine::Vector2 startPosition;
  engine::Ref<Background> background;
  engine::Ref<engine::SceneObject> killZone;
};

// Replaces the background of its location. Works only if its object is active when the hero enters.
// If there are several, the last one counts.
class BackgroundOverrider : public engine::Component {
 public:
  engine::TemplateOf<Background> Template;
  engine::Color Color;

  static void Describe(engine::Description<BackgroundOverrider>& d);
};

}  // namespace game
