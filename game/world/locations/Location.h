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
#include "game/loot/ILootPlace.h"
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

// How a location is to be entered.
struct LocationLoadData {
  engine::Ref<LocationDifficulty> SelectedDifficulty;
  // Where the player comes from, and the passage to arrive at.
  engine::Ref<LocationAsset> LocationLoadFrom;
  std::string PassageId;
  // Counts more than all other places to start at.
  std::optional<engine::Vector2> CustomPosition;
  // An interrupted visit goes on: what was used stays so.
  bool IsSameVisit = false;
  // Which of the road stones to arrive at, if not at the first.
  std::optional<int> Stone;
  // Besides those of the difficulty.
  std::vector<LocationFeature> AdditionalFeatures;
  // Once the player is there. Takes what the journey costs: whoever doesn't arrive hasn't paid.
  std::function<void()> OnArrival;
};

// The sides at which a location ends. Nothing ever ends upwards.
ENGINE_ENUM(LocationLimit, int, Up, Down, Left, Right);
// How much of it is seen at a time.
ENGINE_ENUM(CameraViewField, int, Default, Extended, Medium);
float CameraSize(CameraViewField field);

// The root of a place: knows its ground, its ends and its ways out, and sets up everything below
// it once the player is there. See docs/places.md for what a location has to hold.
class Location : public engine::Component, public ILootLocation {
 public:
  // Once, right after its creation and in the same frame. Moves the player and the camera here.
  void Initialize(LocationAsset& asset, const LocationLoadData& loadData);

  LocationAsset& Asset() const { return *locationBase; }
  LocationDifficulty& Difficulty() const { return *selectedDifficulty; }
  const std::vector<LocationFeature>& Features() const override { return features; }
  game::DropTable& DropTable() override { return *dropTable; }
  engine::SceneObject& Root() const override { return Object(); }
  // Where the player arrived.
  engine::Vector2 StartPosition() const override { return startPosition; }
  engine::Tilemap& Ground() const { return *GroundTilemap; }
  // Before the location is set up: where the player arrives when nothing else applies.
  void SetStartPoint(engine::SceneObject& point) { StartPoint = &point; }
  const std::vector<engine::Ref<LocationPassage>>& Passages() const { return passages; }
  // None in places that one can't travel to.
  game::RoadStone* RoadStone() const { return roadStone.Get(); }
  bool CanBeTeleportedTo() const;
  // In the same order each time, also where the place is put together anew.
  std::vector<game::RoadStone*> Stones() const;

  // Makes everything below the object as strong and as rich as this place is, or a part of it with
  // levels of its own. For what comes while the player is here; it still has to be initialized.
  void Attune(engine::SceneObject& things) { Attune(things, locationBase->Lvls()); }
  void Attune(engine::SceneObject& things, const Lvls& lvls);
  // For ground that comes later. Who falls beside it dies, and nobody who stands on it.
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
  // Stands above the ground. Who arrives there looks left when its scale is negative.
  engine::Ref<engine::SceneObject> StartPoint;
  // Stands at the left and the right end; reaches far up and down from its origin.
  engine::Ref<engine::Template> BarrierTemplate;
  // Lies at the lower left corner; reaches along the whole ground below it.
  engine::Ref<engine::Template> KillZoneTemplate;
  engine::AuthoredEvent<Location&> initEvent;

  engine::Ref<LocationAsset> locationBase;
  std::shared_ptr<LocationAsset> ownAsset;  // one that was made for this journey
  std::optional<game::DropTable> dropTable;
  engine::Ref<LocationDifficulty> selectedDifficulty;
  std::vector<LocationFeature> features;
  engine::Vector2 startPosition;
  engine::Ref<Background> background;
  engine::Ref<engine::SceneObject> killZone;
};

// Gives its location another background while it is active. Of several, the last one counts.
class BackgroundOverrider : public engine::Component {
 public:
  engine::TemplateOf<Background> Template;
  engine::Color Color;

  static void Describe(engine::Description<BackgroundOverrider>& d);
};

}  // namespace game
