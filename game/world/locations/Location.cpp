/*
 * Prepares a location for play and cleans up after it. Initialize runs its steps in an order that
 * matters: the difficulty supplies the features and drops that Attune hands out, content is
 * initialized after that, and the camera follows once the hero has been placed. The hero's
 * position is chosen from several candidates, of which the later ones override the earlier.
 * OnDestroy lets the content terminate and removes the background, which is attached to the camera
 * and not to the location.
 */
#include "game/world/locations/Location.h"

#include <limits>

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/EffectsPoints.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/camera/GameCamera.h"
#include "game/presentation/scenery/Background.h"
#include "game/world/locations/LocationData.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationHooks.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/locations/LocationPassage.h"
#include "game/world/locations/RoadStone.h"

namespace game {

ENGINE_CLASS(Location);
ENGINE_CLASS(BackgroundOverrider);

float CameraSize(CameraViewField field) {
  switch (field) {
    case CameraViewField::Extended:
      return 110;
    case CameraViewField::Medium:
      return 100;
    default:
      return 90;
  }
}

void Location::Initialize(LocationAsset& asset, const LocationLoadData& loadData) {
  locationBase = &asset;
  // Shares ownership of an asset that a shared_ptr manages, which keeps it alive as long as this
  // location. For other assets lock gives null instead of throwing, and locationBase is used in
  // both cases.
  ownAsset = asset.weak_from_this().lock();
  // The table depends on the hero, so the current player has to exist before a location is
  // initialized.
  dropTable = asset.GetTableFor(*Player::Current());
  ChooseDifficulty(loadData);
  MakeBarriers();
  // Has to run after ChooseDifficulty, which fills the features, and before InitializeContent, so
  // that objects already know their level when their Initialize is called.
  Attune(Object());
  InitializeContent();
  PlacePlayer(loadData);
  Remember(loadData);
  PlaceCamera();
  MakeBackground();
}

void Location::ChooseDifficulty(const LocationLoadData& loadData) {
  const auto& offered = locationBase->Difficulties();
  selectedDifficulty = loadData.SelectedDifficulty;
  // A choice that the asset doesn't offer is replaced by its first difficulty. The asset has to
  // offer at least one, as at(0) throws on an empty list.
  if (std::ranges::find(offered, selectedDifficulty) == offered.end()) {
    engine::LogError(
        "The location was initialized with unlisted difficulty, first difficulty was set");
    selectedDifficulty = offered.at(0);
  }
  features = selectedDifficulty->Features();
  // Extra features of this load are appended to the location's own copy, so the difficulty itself
  // doesn't change.
  features.insert(features.end(), loadData.AdditionalFeatures.begin(),
                  loadData.AdditionalFeatures.end());
}

bool Location::EndsAt(LocationLimit limit) const {
  return std::ranges::find(limits, limit) != limits.end();
}

void Location::MakeBarriers() {
  // Has to come before the bounds are read: their corners place the barriers and the kill zone,
  // and GetLimit later uses the same bounds for the camera.
  GroundTilemap->CompressBounds();
  engine::Rect bounds = GroundTilemap->LocalBounds();
  if (EndsAt(LocationLimit::Left)) BarrierTemplate->CreateAt(bounds.min, &Object());
  if (EndsAt(LocationLimit::Right)) BarrierTemplate->CreateAt(bounds.max, &Object());
  // Without a lower limit killZone stays null, which KeepAboveKillZone checks.
  if (EndsAt(LocationLimit::Down)) killZone = &KillZoneTemplate->CreateAt(bounds.min, &Object());
}

void Location::KeepAboveKillZone(const engine::Tilemap& ground) {
  if (!killZone) return;
  const float lowest = ground.Object().Position().y + ground.LocalBounds().min.y;
  const engine::Vector2 place = killZone->Position();
  // The zone is only ever lowered. With the zone at y -50, ground that reaches down to -120 moves
  // it to -120, while ground that ends at -20 leaves it at -50.
  killZone->SetPosition({place.x, std::min(place.y, lowest)});
}

void Location::Attune(engine::SceneObject& things, const Lvls& lvls) {
  SetLevels(things, lvls);
  for (auto* each : things.GetAllInChildren<INeedLocationFeatures>(true)) {
    each->SetFeatures(features);
  }
  for (auto* each : things.GetAllInChildren<IHasDrop>(true)) {
    // Receivers may append these drops to their own, as StreetInteractable does, so the same
    // things must not be attuned twice.
    each->AddDrop(selectedDifficulty->Drops());
  }
}

void Location::SetLevels(engine::SceneObject& things, const Lvls& lvls) {
  std::map<int, std::vector<INeedLocationLevel*>> groups;
  for (auto* each : things.GetAllInChildren<INeedLocationLevel>(true)) {
    groups[each->LvlGroup()].push_back(each);
  }
  for (const auto& [group, members] : groups) {
    // Spreads the range evenly in the order in which the members were found. For levels 10 to 14
    // and 4 members the step is 1, which gives 10, 11, 12 and 13. For 3 members it is 1.33, and
    // rounding up gives 10, 12 and 13. A group exists only if it has a member, so the divisor is
    // never zero.
    float step = static_cast<float>(lvls.max - lvls.min) / static_cast<float>(members.size());
    for (std::size_t i = 0; i < members.size(); ++i) {
      float lvl = step * static_cast<float>(i) + static_cast<float>(lvls.min);
      members[i]->SetLvl(static_cast<int>(std::ceil(lvl)));
    }
  }
  for (auto* each : things.GetAllInChildren<INeedAverageLocationLevel>(true)) {
    each->SetAverageLvl(lvls.GetAverage());
  }
}

void Location::InitializeContent() {
  auto content = Object().GetAllInChildren<IInitializable<Location&>>(true);
  // Higher orders are initialized first, and the stable sort keeps equal ones in the order in
  // which they were found. The list is complete before the first call, so objects created by an
  // Initialize are not picked up by this loop.
  std::ranges::stable_sort(content, std::ranges::greater{},
                           [](const auto* each) { return each->Order(); });
  for (auto* each : content) each->Initialize(*this);
  initEvent(*this);
}

void Location::Remember(const LocationLoadData& loadData) {
  using Begin = LocationDataManager::Begin;
  const bool isRealm = locationBase->Type() == LocationType::Realm;
  // A realm keeps its state between visits. Other locations keep it only when the load continues
  // the same visit.
  const Begin begin = isRealm || loadData.IsSameVisit ? Begin::AsItWasLeft : Begin::Anew;
  Object().Add<LocationDataManager>().Initialize(*this, begin);
}

void Location::PlacePlayer(const LocationLoadData& loadData) {
  Player& player = *Player::Current();
  engine::Vector2 aboveGround =
      player.GetEffectSpawnPoint(EffectPointType::Center).Position() - player.GetButtomPosition();
  auto startAt = [&](const engine::SceneObject& bottomPoint) {
    startPosition = bottomPoint.Position() + aboveGround;
  };
  // The fallback, used without the offset for the feet. A matching passage or road stone replaces
  // it, and a saved position with ground below it replaces them all.
  startPosition = StartPoint->Position();
  if (loadData.LocationLoadFrom) {
    auto arriveAt = [&](auto fits) {
      auto found = std::ranges::find_if(passages, fits);
      if (found != passages.end()) startAt((*found)->BottomPoint());
    };
    arriveAt([&](const auto& passage) {
      return passage->GetLocationAssetToLoad() == loadData.LocationLoadFrom;
    });
    if (!loadData.PassageId.empty()) {
      // Runs second so that it wins: several passages may lead to the location the hero came from,
      // and the id tells them apart. If no passage has this id, the first match stays.
      arriveAt([&](const auto& passage) { return passage->Id() == loadData.PassageId; });
    }
  } else if (const auto* stone = StoneToArriveAt(loadData.Stone)) {
    startAt(stone->BottomPoint());
  }
  // Ignore a saved position without ground below it: the game ended while the hero was jumping over
  // a pit, and the hero would fall into this pit now.
  constexpr float farthest = 2000;
  if (loadData.CustomPosition && GamePhysics::GroundBelow(*loadData.CustomPosition, farthest)) {
    startPosition = *loadData.CustomPosition;
  }

  player.Object().SetPosition(startPosition);
  // A start point mirrored by a negative x scale makes the hero face left, wherever the hero
  // arrives.
  if (StartPoint->LocalScale().x < 0 && player.Walk()) player.Walk()->LookLeft();
}

Limit Location::GetLimit() const {
  constexpr float endless = std::numeric_limits<float>::max();
  engine::Rect bounds = GroundTilemap->LocalBounds();
  engine::Vector2 origin = GroundTilemap->Object().Position();
  // The bounds are local, so the tilemap's position is added: with an origin at x 100 and a local
  // minimum of -40, the left limit is 60. Open sides get the largest float, and the top is open in
  // every location.
  return {.MinX = EndsAt(LocationLimit::Left) ? origin.x + bounds.min.x : -endless,
          .MaxX = EndsAt(LocationLimit::Right) ? origin.x + bounds.max.x : endless,
          .MinY = EndsAt(LocationLimit::Down) ? origin.y + bounds.min.y : -endless,
          .MaxY = endless};
}

void Location::PlaceCamera() {
  auto* follow = Camera2DFollow::Instance();
  if (!follow) return;
  // The camera follower outlives the location, so limits of the previous one have to go before the
  // new ones are set.
  follow->ClearLimits();
  follow->SetLimit(GetLimit());
  follow->TeleportToPlayer();
  if (auto* camera = follow->Camera().Object().Get<GameCamera>()) {
    camera->ChangeCameraSize(CameraSize(cameraViewField));
  }
}

void Location::MakeBackground() {
  engine::TemplateOf<Background> made = backgroundTemplate;
  engine::Color color = backgroundColor;
  for (auto* overrider : Object().GetAllInChildren<BackgroundOverrider>()) {
    // If there are several overriders, the last one found wins. It replaces template and colour
    // together, so one without a template leaves the location without a background.
    made = overrider->Template;
    color = overrider->Color;
  }
  auto* follow = Camera2DFollow::Instance();
  if (!made || !follow) return;
  engine::SceneObject& camera = follow->Camera().Object();
  background = &made.Create(&camera);
  background->Initialize(camera, color);
}

void Location::OnDestroy() {
  // The background is a child of the camera, so it would stay on screen if it were not destroyed
  // here.
  if (background) background->Object().Destroy();
  for (auto* each : Object().GetAllInChildren<ITerminatable>(true)) each->Terminate();
}

std::vector<game::RoadStone*> Location::Stones() const {
  return Object().GetAllInChildren<game::RoadStone>(true);
}

const game::RoadStone* Location::StoneToArriveAt(std::optional<int> wanted) const {
  const auto stones = Stones();
  // With 3 stones, the numbers 0 to 2 are accepted. Any other number, or none, falls back to
  // roadStone, which may be null; PlacePlayer then keeps the start point.
  const bool isKnown = wanted && *wanted >= 0 && *wanted < std::ssize(stones);
  return isKnown ? stones.begin()[*wanted] : roadStone.Get();
}

bool Location::CanBeTeleportedTo() const {
  return LocationManager::Instance()->IsVisited(*locationBase);
}

void Location::Describe(engine::Description<Location>& d) {
  d.Field("cameraViewField", &Location::cameraViewField)
      .Field("limits", &Location::limits)
      .Field("backgroundTemplate", &Location::backgroundTemplate)
      .Field("backgroundColor", &Location::backgroundColor)
      .Field("roadStone", &Location::roadStone)
      .Field("passages", &Location::passages)
      .Needed("GroundTilemap", &Location::GroundTilemap)
      .Needed("StartPoint", &Location::StartPoint)
      .Needed("BarrierTemplate", &Location::BarrierTemplate)
      .Needed("KillZoneTemplate", &Location::KillZoneTemplate)
      .Field("initEvent", &Location::initEvent);
}

void BackgroundOverrider::Describe(engine::Description<BackgroundOverrider>& d) {
  d.Field("Template", &BackgroundOverrider::Template).Field("Color", &BackgroundOverrider::Color);
}

}  // namespace game
