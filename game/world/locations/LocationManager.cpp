#include "game/world/locations/LocationManager.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/characters/actors/EffectsPoints.h"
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
#include "game/presentation/widgets/fades/ScreenFade.h"
#include "game/skills/Skill.h"
#include "game/world/locations/LocationData.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/RoadStone.h"

namespace game {

ENGINE_CLASS(LocationManager);

namespace {

const SaveKey visitedKey("VisitedLocationIds", SaveKey::Kind::ListFile);
const SaveKey difficultiesKey("LocationLastDifficulties", SaveKey::Kind::ListFile);
const SaveKey respawnKey("LastRespawnLocationId", SaveKey::Kind::Text);

template <class T>
engine::Ref<T> FindById(const std::vector<engine::Ref<T>>& all, const std::string& id) {
  auto found = std::ranges::find_if(all, [&id](const auto& each) { return each->Id() == id; });
  return found == all.end() ? nullptr : *found;
}

// Returns the position of a hero who stands at the road stone. The position of a character is its
// center, not its feet.
engine::Vector2 StandingAt(const RoadStone& stone, const Player& player) {
  return stone.BottomPoint().Position() +
         player.GetEffectSpawnPoint(EffectPointType::Center).Position() -
         player.GetButtomPosition();
}

std::string LastLocationKey(const std::string& characterId) {
  return CharacterKey(characterId, "LastLocationData");
}

}  // namespace

// Removes the black screen when the player leaves the game during a change of location. It would
// otherwise stay in front of the main menu.
void LocationManager::OnDestroy() {
  if (changing) CancelChange();
}

// Called when the player leaves the game. Saves the current location, because the next game begins
// there. The scene runs for some more frames. A journey that has only just begun could still take
// the hero to another location in these frames, so cancel it.
void LocationManager::OnBeforeSceneUnloaded() {
  if (changing && currentLocation) CancelChange();
  SaveLastLocationData();
}

void LocationManager::CancelChange() {
  changing = false;
  GameTime::Unpause(this);
  if (auto* loader = SceneLoader::Instance()) loader->ScreenFade().ForceFullFadeOut();
}

void LocationManager::OnFocus(bool focused) {
  if (!focused) SaveLastLocationData();
}

void LocationManager::Initialize() {
  characterId = Player::Current()->Id();
  // Save when the hero dies and when it revives. If the process is killed in between, the next game
  // begins in town.
  Health& health = Player::Current()->Stats().health;
  health.SelfDeathEvent.Add(this, &LocationManager::SaveLastLocationData);
  health.RessurectEvent.Add(this, &LocationManager::SaveLastLocationData);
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
  visits = last.visits;
  if (auto realm = FindById(realmLocationAssets, last.lid)) {
    start = realm;
    // Older save files contain no visits, only the last location.
    if (!VisitOf(*realm)) visits.push_back({last.lid, last.ldid, {}});
    if (last.lv >= realm->Version()) loadData.CustomPosition = last.cwp;
    loadData.SelectedDifficulty = FindById(realm->Difficulties(), last.ldid);
  }
  if (!loadData.SelectedDifficulty) loadData.SelectedDifficulty = start->Difficulties().at(0);
  LoadLocationAsync(*start, loadData);
}

const LastLocationData::Visit* LocationManager::VisitOf(const LocationAsset& asset) const {
  const auto found = std::ranges::find(visits, asset.Id(), &LastLocationData::Visit::lid);
  return found == visits.end() ? nullptr : &*found;
}

bool LocationManager::LeadsBack(const LocationAsset& asset,
                                const LocationDifficulty& difficulty) const {
  const bool isThere = currentLocation && &currentLocation->Asset() == &asset;
  const auto* visit = VisitOf(asset);
  return !isThere && visit && visit->ldid == difficulty.Id();
}

void LocationManager::LoadLocationAsync(LocationAsset& asset, LocationLoadData loadData) {
  // Remember now whether the hero is dead: it revives during the journey.
  if (!changing) hasDied = Player::Current()->Dead();
  if (loadData.SelectedDifficulty && LeadsBack(asset, *loadData.SelectedDifficulty)) {
    loadData.IsSameVisit = true;
    loadData.Stone = VisitOf(asset)->rs;
  }
  // Keep the asset alive. If a MapItem has created it for this journey, it has no other owner until
  // the location is loaded.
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
  const auto stones = currentLocation->Stones();
  if (!isGuardianSlain) {
    GoOnAt(static_cast<int>(std::ranges::find(stones, &stone) - stones.begin()));
  }
}

void LocationManager::OnGuardianSlain() {
  isGuardianSlain = currentLocation->Asset().Type() != LocationType::Realm;
  if (isGuardianSlain) GoOnAt({});
}

void LocationManager::GoOnAt(std::optional<int> stone) {
  for (auto& visit : visits) {
    if (visit.lid == currentLocation->Asset().Id()) visit.rs = stone;
  }
  // Save now: if the device loses power later, the hero continues at this road stone.
  SaveLastLocationData();
}

void LocationManager::BehindFade(std::function<engine::Task<>()> change) {
  if (changing) return engine::LogWarning("another journey is still under way");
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
  // The player may have left the game while the location was loading.
  if (!self && location) location->Object().Destroy();
  if (!self || !location) co_return;
  self->currentLocation = location;
  ILocation::SetCurrent(location);
  location->Initialize(*asset, loadData);
  self->BeginVisit(loadData.Stone);
  // A continued visit begins among monsters that are already awake, so protect the hero for a
  // moment.
  if (loadData.IsSameVisit) Player::Current()->BeSafeForAMoment();
  if (loadData.OnArrival) loadData.OnArrival();
  // Save now, because the entrance fee is paid: if the process is killed, the next game must begin
  // in this location, and not in the one that the hero has left.
  self->SaveLastLocationData();
  self->RememberRespawn(*asset);
  self->AfterLocationLoaded(*location);
}

void LocationManager::UnloadLocation() {
  if (!currentLocation) return;
  if (std::exchange(hasDied, false)) {
    currentLocation->Object().GetRequired<LocationDataManager>().Interrupt();
  } else {
    EndVisit(currentLocation->Asset());
  }
  // Finish the skills that the hero is casting. Otherwise their last effects would happen in the
  // next location, at positions that belong to this one.
  if (Player* player = Player::Current()) {
    player->InterruptSkills();
    for (Skill* skill : player->Skills()) skill->FinishInterruptedCast();
  }
  if (auto* pooler = Pooler::Instance()) pooler->DestroyAllObjects();
  PoolerV3::Clear();
  BeforeLocationUnloaded(*currentLocation);
  currentLocation->Object().SetActive(false);
  currentLocation->Object().DestroyIn(0.01);
  currentLocation = nullptr;
  ILocation::SetCurrent(nullptr);
}

void LocationManager::BeginVisit(std::optional<int> stone) {
  const LocationAsset& asset = currentLocation->Asset();
  EndVisit(asset);
  if (GoesOnIn(*currentLocation)) {
    visits.push_back({asset.Id(), currentLocation->Difficulty().Id(), stone});
  }
  isGuardianSlain = false;
}

void LocationManager::EndVisit(const LocationAsset& asset) {
  std::erase_if(visits, [&asset](const auto& visit) { return visit.lid == asset.Id(); });
}

bool LocationManager::GoesOnIn(const Location& location) const {
  return location.Asset().Type() == LocationType::Realm ||
         Contains(realmLocationAssets, engine::Ref(&location.Asset()));
}

bool LocationManager::IsInTown() const {
  return currentLocation && Contains(respawnLocationBases, engine::Ref(&currentLocation->Asset()));
}

void LocationManager::RememberRespawn(LocationAsset& asset) {
  if (!Contains(respawnLocationBases, engine::Ref(&asset))) return;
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
  // A location that was made for a single visit can't be travelled to.
  if (asset.IsMadeForOneVisit() || !visitedLocationIds.insert(asset.Id()).second) return;
  SaveList(visitedKey.Of(characterId),
           std::vector(visitedLocationIds.begin(), visitedLocationIds.end()));
  AnalyticsService::TryLogEvent("unlocked_" + asset.Name());
  if (callMessage) {
    GlobalEvents::CallWarning(Format(Localize("TeleportWaypointUnlocked"), Localize(asset.Name())),
                              {0, 1, 0});
  }
}

void LocationManager::SaveLastLocationData() const {
  const Player* player = Player::Current();
  if (!currentLocation || !player) return;
  LastLocationData last{.visits = visits};
  if (!player->Dead() && !hasDied) {
    const LocationAsset& asset = currentLocation->Asset();
    last.lid = asset.Id();
    last.ldid = currentLocation->Difficulty().Id();
    last.cwp = player->Object().Position();
    // Outside of realms, monsters are alive again and gates are shut after a restart. So the hero
    // must not start at the saved position. Save a version that is too low: this makes
    // LoadStartingLocation ignore the position.
    last.lv = asset.Version() - (asset.Type() == LocationType::Realm ? 0 : 1);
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
      .Field("visits", &LastLocationData::visits);
}

void LastLocationData::Visit::Describe(engine::Description<Visit>& d) {
  d.Field("lid", &Visit::lid).Field("ldid", &Visit::ldid).Field("rs", &Visit::rs);
}

}  // namespace game
