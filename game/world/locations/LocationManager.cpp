#include "game/world/locations/LocationManager.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/characters/actors/EffectsPoints.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/SaveKey.h"
#include "game/core/SavedRecords.h"
#include "game/core/services/AnalyticsService.h"
#include "game/foundation/GameTime.h"
#include "game/foundation/Pools.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/interface/fades/ScreenFade.h"
#include "game/skills/Skill.h"
#include "game/world/arenas/IslandLocation.h"
#include "game/world/generators/LocationGenerator.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/RoadStone.h"

namespace game {

ENGINE_CLASS(LocationManager);

namespace {

const SaveKey visitedKey("VisitedLocationIds", SaveKey::Kind::ListFile);
const SaveKey difficultiesKey("LocationLastDifficulties", SaveKey::Kind::ListFile);
const SaveKey respawnKey("LastRespawnLocationId", SaveKey::Kind::Text);

// The first whose id this is, or none.
template <class T>
engine::Ref<T> FindById(const std::vector<engine::Ref<T>>& all, const std::string& id) {
  auto found = std::ranges::find_if(all, [&id](const auto& each) { return each->Id() == id; });
  return found == all.end() ? nullptr : *found;
}

// Where the player's middle is when it stands at the stone.
engine::Vector2 StandingAt(const RoadStone& stone, const Player& player) {
  return stone.BottomPoint().Position() +
         player.GetEffectSpawnPoint(EffectPointType::Center).Position() -
         player.GetButtomPosition();
}

std::string LastLocationKey(const std::string& characterId) {
  return CharacterKey(characterId, "LastLocationData");
}

}  // namespace

void LocationManager::OnDestroy() {
  if (!changing) return;
  // Who leaves the game in the middle of a journey must not find the menu covered.
  GameTime::Unpause(this);
  if (auto* loader = SceneLoader::Instance()) loader->ScreenFade().ForceFullFadeOut();
}

void LocationManager::OnFocus(bool focused) {
  if (!focused) SaveLastLocationData();
}

void LocationManager::Initialize() {
  characterId = Player::Current()->Id();
  auto visited = LoadList<std::string>(visitedKey.Of(characterId));
  visitedLocationIds = {visited.begin(), visited.end()};
  locationLastDifficulties = LoadList<LocationLastDifficulty>(difficultiesKey.Of(characterId));
  LoadStartingLocation();
}

void LocationManager::LoadStartingLocation() {
  engine::Ref<LocationAsset> start = gameStartLocationBase;
  std::string respawnId = SaveSystem::Settings().GetString(respawnKey.Of(characterId));
  if (auto respawn = FindById(respawnLocationBases, respawnId)) {
    lastRespawnLocationBase = respawn;
    start = respawn;
  }
  LocationLoadData loadData;
  auto last = LoadObject<LastLocationData>(LastLocationKey(characterId));
  if (auto realm = FindById(realmLocationAssets, last.lid)) {
    start = realm;
    const bool isAsItWas = last.lv >= realm->Version();
    if (isAsItWas) loadData.CustomPosition = last.cwp;
    loadData.IsSameVisit = true;
    loadData.SelectedDifficulty = FindById(realm->Difficulties(), last.ldid);
    loadData.OnArrival = [this, stone = isAsItWas ? last.rp : std::nullopt] {
      restingPlace = stone;
      // Whoever lives there is there already, and the player has just sat down.
      Player::Current()->BeSafeForAMoment();
    };
  }
  if (!loadData.SelectedDifficulty) loadData.SelectedDifficulty = start->Difficulties().at(0);
  LoadLocationAsync(*start, loadData);
}

void LocationManager::LoadLocationAsync(LocationAsset& asset, LocationLoadData loadData) {
  // One that was made for this journey has no other owner until its location is there.
  auto kept = asset.weak_from_this().lock();
  BehindFade([self = engine::Ref(this), to = engine::Ref(&asset), loadData, kept] {
    return Travel(self, to, loadData);
  });
}

void LocationManager::LoadLastRespawnLocation() {
  LocationAsset& asset =
      lastRespawnLocationBase ? *lastRespawnLocationBase : *gameStartLocationBase;
  LocationLoadData loadData;
  loadData.SelectedDifficulty = &GetLocationLastDifficulty(asset);
  LoadLocationAsync(asset, loadData);
}

void LocationManager::RestAt(const RoadStone& stone) {
  restingPlace = StandingAt(stone, *Player::Current());
  SaveLastLocationData();  // who loses power later goes on here, not where the game began
}

void LocationManager::OnGuardianSlain() {
  isGuardianSlain = true;
  SaveLastLocationData();
}

void LocationManager::BehindFade(std::function<engine::Task<>()> change) {
  if (changing) return engine::LogWarning("a journey has begun already");
  changing = true;
  GameTime::Pause(this);
  SceneLoader::Instance()->ScreenFade().StartFadeIn(
      [self = engine::Ref(this), change = std::move(change)] {
        if (self) Change(self, change);
      });
}

engine::Task<> LocationManager::Change(engine::Ref<LocationManager> self,
                                       std::function<engine::Task<>()> change) {
  try {
    co_await change();
  } catch (const std::exception& error) {
    engine::LogError(std::string("the location can't be entered: ") + error.what());
  }
  if (!self) co_return;
  self->changing = false;
  SceneLoader::Instance()->ScreenFade().StartFadeOut();
  GameTime::Unpause(self.Get());
}

engine::Task<> LocationManager::Travel(engine::Ref<LocationManager> self,
                                       engine::Ref<LocationAsset> asset,
                                       LocationLoadData loadData) {
  try {
    co_await LoadLocation(self, asset, loadData);
    co_return;
  } catch (const std::exception& error) {
    engine::LogError("the location \"" + asset->key + "\" can't be entered: " + error.what());
  }
  if (!self || asset == self->gameStartLocationBase) co_return;
  LocationLoadData fromStart;
  fromStart.SelectedDifficulty = self->gameStartLocationBase->Difficulties().at(0);
  co_await LoadLocation(self, self->gameStartLocationBase, fromStart);
}

engine::Task<> LocationManager::LoadLocation(engine::Ref<LocationManager> self,
                                             engine::Ref<LocationAsset> asset,
                                             LocationLoadData loadData) {
  self->UnloadLocation();
  Location* location = co_await asset->LoadInstance();
  // The game scene may have been left meanwhile.
  if (!self && location) location->Object().Destroy();
  if (!self || !location) co_return;
  self->currentLocation = location;
  IPlace::SetCurrent(location);
  location->Initialize(*asset, loadData);
  if (loadData.OnArrival) loadData.OnArrival();
  // Who has paid for the way isn't sent back when the game is killed.
  self->SaveLastLocationData();
  self->RememberRespawn(*asset);
  self->AfterLocationLoaded(*location);
}

void LocationManager::UnloadLocation() {
  restingPlace = {};
  isGuardianSlain = false;
  if (!currentLocation) return;
  // The rest of a cast would come in the next place, where its ground was in this one.
  if (Player* player = Player::Current()) {
    player->InterruptSkills();
    for (Skill* skill : player->Skills()) skill->Settle();
  }
  if (auto* pooler = Pooler::Instance()) pooler->DestroyAllObjects();
  PoolerV2::DestroyAllObjects();
  PoolerV3::Clear();
  BeforeLocationUnloaded(*currentLocation);
  currentLocation->Object().SetActive(false);
  currentLocation->Object().DestroyIn(0.01);
  currentLocation = nullptr;
  IPlace::SetCurrent(nullptr);
}

bool LocationManager::GoesOnIn(const Location& location) const {
  return Contains(realmLocationAssets, engine::Ref(&location.Asset()));
}

void LocationManager::RememberRespawn(LocationAsset& asset) {
  if (std::ranges::find(respawnLocationBases, engine::Ref(&asset)) == respawnLocationBases.end()) {
    return;
  }
  lastRespawnLocationBase = &asset;
  SaveSystem::Settings().SetString(respawnKey.Of(characterId), asset.Id());
}

bool LocationManager::TryTeleportPlayerToNearestRoadStone() {
  if (!currentLocation || !currentLocation->RoadStone()) return false;
  BehindFade([location = currentLocation]() -> engine::Task<> {
    Player* player = Player::Current();
    if (player && location) {
      player->Object().SetPosition(StandingAt(*location->RoadStone(), *player));
    }
    return engine::Task<>::Done();
  });
  return true;
}

void LocationManager::GetUp() {
  const bool isAtHome = currentLocation && lastRespawnLocationBase == &currentLocation->Asset();
  if (!restingPlace || isAtHome) return LoadLastRespawnLocation();
  BehindFade([this, place = *restingPlace]() -> engine::Task<> {
    // Or who has chased the player to the stone would wait there for it, again and again.
    for (auto* monster : Object().Scene().FindAll<MobCharacter>()) monster->GoHome();
    if (Player* player = Player::Current()) player->Object().SetPosition(place);
    if (auto* follow = Camera2DFollow::Instance()) follow->TeleportToPlayer();
    SaveLastLocationData();
    return engine::Task<>::Done();
  });
}

LocationDifficulty& LocationManager::GetLocationLastDifficulty(const LocationAsset& asset) const {
  for (const LocationLastDifficulty& record : locationLastDifficulties) {
    if (record.LocationId != asset.Id()) continue;
    if (auto found = FindById(asset.Difficulties(), record.DifficultyId)) return *found;
  }
  return *asset.Difficulties().at(0);
}

void LocationManager::SetLocationLastDifficulty(const LocationAsset& asset,
                                                const LocationDifficulty& difficulty) {
  LocationLastDifficulty record{asset.Id(), difficulty.Id()};
  auto known = std::ranges::find(locationLastDifficulties, record.LocationId,
                                 &LocationLastDifficulty::LocationId);
  if (known == locationLastDifficulties.end()) {
    locationLastDifficulties.push_back(record);
  } else {
    *known = record;
  }
  SaveList(difficultiesKey.Of(characterId), locationLastDifficulties);
}

void LocationManager::UnlockLocationTeleportation(const LocationAsset& asset, bool callMessage) {
  // One that was made for a single visit is nowhere to travel to.
  if (asset.IsMadeForOneVisit() || !visitedLocationIds.insert(asset.Id()).second) return;
  SaveList(visitedKey.Of(characterId),
           std::vector(visitedLocationIds.begin(), visitedLocationIds.end()));
  AnalyticsService::TryLogEvent("unlocked_" + asset.Name());
  // The first place is where the player is, and there is no other yet to travel from.
  if (callMessage && visitedLocationIds.size() > 1) {
    GlobalEvents::CallWarning(Format(Localize("TeleportWaypointUnlocked"), Localize(asset.Name())),
                              {0, 1, 0});
  }
}

void LocationManager::SaveLastLocationData() const {
  if (!currentLocation) return;
  const Player* player = Player::Current();
  if (!player) return;
  LastLocationData last;
  // The dead go on where they would have got up.
  if (!player->Dead() || restingPlace) {
    const LocationAsset& asset = currentLocation->Asset();
    last = {.lid = asset.Id(),
            .ldid = currentLocation->Difficulty().Id(),
            .lv = asset.Version(),
            .cwp = player->Dead() ? *restingPlace : player->Object().Position(),
            .rp = restingPlace};
    // Outside of a realm monsters are back then, and gates shut. So one goes on at the last road
    // stone, or at the entrance, which any older version stands for: also when the guardian is
    // back, and where the place is put together anew, since that stone will be elsewhere.
    if (asset.Type() != LocationType::Realm) {
      const engine::SceneObject& place = currentLocation->Object();
      const bool isBuiltAnew =
          place.GetInChildren<LocationGenerator>() || place.GetInChildren<IslandLocation>();
      if (restingPlace && !isGuardianSlain && !isBuiltAnew) {
        last.cwp = *restingPlace;
      } else {
        last.lv = asset.Version() - 1;
      }
    }
  }
  SaveObject(LastLocationKey(characterId), last);
}

void LocationManager::Describe(engine::Description<LocationManager>& d) {
  d.Field("gameStartLocationBase", &LocationManager::gameStartLocationBase)
      .Field("respawnLocationBases", &LocationManager::respawnLocationBases)
      .Field("realmLocationAssets", &LocationManager::realmLocationAssets)
      .Method("Initialize", &LocationManager::Initialize);
}

void LocationManager::LocationLastDifficulty::Describe(
    engine::Description<LocationLastDifficulty>& d) {
  d.Field("LocationId", &LocationLastDifficulty::LocationId)
      .Field("DifficultyId", &LocationLastDifficulty::DifficultyId);
}

void LastLocationData::Describe(engine::Description<LastLocationData>& d) {
  d.Field("lid", &LastLocationData::lid)
      .Field("ldid", &LastLocationData::ldid)
      .Field("lv", &LastLocationData::lv)
      .Field("cwp", &LastLocationData::cwp)
      .Field("rp", &LastLocationData::rp);
}

}  // namespace game
