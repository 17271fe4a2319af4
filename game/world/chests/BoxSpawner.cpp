#include "game/world/chests/BoxSpawner.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "game/core/GameTimer.h"
#include "game/foundation/Numbers.h"
#include "game/presentation/visuals/VisualTrigger.h"
#include "game/world/chests/ChestScript.h"
#include "game/world/locations/LocationData.h"
#include "game/world/locations/SavedState.h"

namespace game {

ENGINE_CLASS(BoxSpawner);

void BoxSpawnerData::Box::Place::Describe(engine::Description<Place>& d) {
  d.Field("x", &Place::x).Field("y", &Place::y);
}

void BoxSpawnerData::Box::Describe(engine::Description<Box>& d) {
  d.Field("id", &Box::id).Field("lPos", &Box::lPos);
}

void BoxSpawnerData::Describe(engine::Description<BoxSpawnerData>& d) {
  d.Field("intact", &BoxSpawnerData::intact)
      .Field("cooldownStartedTime", &BoxSpawnerData::cooldownStartedTime)
      .Field("boxesData", &BoxSpawnerData::boxesData);
}

namespace {

// Destroys boxes. Deactivates them first, because destroyed objects exist until the end of the
// frame, and these would push characters aside.
void TakeAway(engine::SceneObject& boxes) {
  boxes.SetActive(false);
  boxes.Destroy();
}

}  // namespace

void BoxSpawner::Describe(engine::Description<BoxSpawner>& d) {
  d.Field("id", &BoxSpawner::id)
      .Needed("visualTrigger", &BoxSpawner::visualTrigger)
      .Needed("spawnPoint", &BoxSpawner::spawnPoint)
      .Field("cooldownDuration", &BoxSpawner::cooldownDuration)
      .Needed("weightablePrerabs", &BoxSpawner::weightablePrerabs);
}

void BoxSpawner::Awake() {
  visualTrigger->BecameVisibleStart.Add(this, &BoxSpawner::OnFirstSeen);
  visualTrigger->BecameVisible.Add(this, &BoxSpawner::OnSeen);
}

void BoxSpawner::AddDrop(const std::vector<Drop>& more) {
  newDrops.insert(newDrops.end(), more.begin(), more.end());
}

BoxSpawner::Data BoxSpawner::GetState() const {
  Data state{intact, cooldownStartedTime, previousBoxesSpawnedData};
  for (const auto& each : spawnedBoxes) {
    if (each) state.boxesData.push_back({each->Id(), PlaceOf(*each)});
  }
  return state;
}

void BoxSpawner::RestoreState(const Data& state) {
  intact = state.intact;
  cooldownStartedTime = state.cooldownStartedTime;
  previousBoxesSpawnedData = state.boxesData;
}

template class ISavableEntity<BoxSpawnerData>;

bool BoxSpawner::InCooldown() const {
  return cooldownStartedTime != none &&
         static_cast<double>(cooldownStartedTime) + cooldownDuration >
             static_cast<double>(GameTimer::CurrentTime());
}

void BoxSpawner::OnFirstSeen() {
  spawnPoint->color = {0, 0, 0, 0};
  const auto saved = std::exchange(previousBoxesSpawnedData, {});
  // Restore nothing if a new group is due: a box was broken, and the cooldown has ended since.
  // OnSeen is called next, and places the new group.
  if (!intact && !InCooldown()) return;
  for (const BoxData& each : saved) Restore(each);
  if (spawnedBoxes.empty()) intact = false;
}

void BoxSpawner::OnSeen() {
  if (intact || InCooldown()) return;
  for (const auto& each : std::exchange(spawnedBoxes, {})) {
    if (each) TakeAway(each->Object());
  }
  SpawnGroup();
}

void BoxSpawner::SpawnGroup() {
  cooldownStartedTime = none;
  const engine::Vector2 at = spawnPoint->Object().Position();
  engine::SceneObject& group = ChooseElement(weightablePrerabs)->CreateAt(at, &Object());
  for (ChestScript* each : group.GetAllInChildren<ChestScript>()) TakeIn(*each);
  intact = true;
}

// Creates a saved box again. Boxes can only be created in groups, so this function creates the
// group that contains the box, and removes the rest of the group.
//
// Then it moves the box by the difference between the saved position and the present one, both in
// whole units. Positions are saved in whole units, so setting the saved position itself would shift
// the box a little each time the game is loaded.
void BoxSpawner::Restore(const BoxData& saved) {
  const engine::Vector2 at = spawnPoint->Object().Position();
  for (const auto& each : weightablePrerabs) {
    engine::SceneObject& group = each.element->CreateAt(at, &Object());
    const auto boxes = group.GetAllInChildren<ChestScript>();
    const auto found = std::ranges::find(boxes, saved.id, &ChestScript::Id);
    if (found != boxes.end()) {
      engine::SceneObject& box = (*found)->Object();
      const BoxData::Place begins = PlaceOf(**found);
      box.SetPosition(box.Position() +
                      engine::Vector2{static_cast<float>(saved.lPos.x - begins.x),
                                      static_cast<float>(saved.lPos.y - begins.y)});
      if (&box != &group) box.SetParent(&Object());
      TakeIn(**found);
      if (&box == &group) return;
    }
    TakeAway(group);
    if (found != boxes.end()) return;
  }
}

void BoxSpawner::TakeIn(ChestScript& box) {
  box.SetLvl(lvl);
  box.AddDrop(newDrops);
  box.SetFeatures(features);
  box.DeathEvent().Add(this, &BoxSpawner::OnBroken);
  spawnedBoxes.emplace_back(&box);
}

BoxSpawner::BoxData::Place BoxSpawner::PlaceOf(const ChestScript& box) const {
  const engine::Vector2 beside = box.Position() - Object().Position();
  return {ToInt(beside.x), ToInt(beside.y)};
}

void BoxSpawner::OnBroken(Character*) {
  if (cooldownStartedTime == none) cooldownStartedTime = GameTimer::CurrentTime();
  intact = false;
  LocationDataManager::SaveSoon();
  std::erase_if(spawnedBoxes, [](const auto& each) { return !each || !each->IsAlive(); });
}

}  // namespace game
