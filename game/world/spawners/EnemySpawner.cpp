/*
 * Creates monsters for the spawners and takes them out of play while they are unseen. Place gives
 * a new monster the level, features and drops stored in the spawner, so these must be set before
 * it is called. ParkWhenUnseen starts a watch that leads to Park, which puts the monster into
 * disabledMobs. From there it returns through BringBack, wherever it is, or through
 * BringBackUnseen, once the hero is near and the monster is off the screen.
 */
#include "game/world/spawners/EnemySpawner.h"

#include <numeric>

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/DeathReactions.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/presentation/visuals/Visuals.h"

namespace game {

ENGINE_CLASS(EnemyPack);

namespace {

// Whether a monster that was parked (see EnemySpawner) no longer waits for the hero: it was
// destroyed, or other code has activated it again.
bool IsNoLongerParked(const engine::Ref<MobCharacter>& parked) {
  return !parked || parked->Object().IsActive();
}

}  // namespace

void EnemyStruct::Describe(engine::Description<EnemyStruct>& d) {
  d.Needed("Enemy", &EnemyStruct::Enemy).Field("Chance", &EnemyStruct::Chance);
}

engine::TemplateOf<MobCharacter> GetRandomEnemyTemplate(const std::vector<EnemyStruct>& enemies) {
  const int total = std::accumulate(enemies.begin(), enemies.end(), 0,
                                    [](int sum, const auto& each) { return sum + each.Chance; });
  // If the chances add up to 0, there is nothing to choose, and the result is an empty template,
  // for which Place returns null. Chances of 3 and 1 make a total of 4, so Choose runs.
  return total > 0 ? Choose(enemies)->Enemy : engine::TemplateOf<MobCharacter>();
}

MobCharacter& PlaceEnemy(const engine::TemplateOf<MobCharacter>& kind, engine::Vector2 position,
                         engine::SceneObject& parent, int lvl,
                         const std::vector<LocationFeature>& features,
                         const std::vector<Drop>& drops) {
  MobCharacter& enemy = kind.CreateAt(position, &parent);
  enemy.SetLvl(lvl);
  enemy.SetFeatures(features);
  // Only a monster whose object has an IHasDrop gets the extra items. For others they are left out
  // silently.
  if (auto* loot = enemy.Object().Get<IHasDrop>()) loot->AddDrop(drops);
  return enemy;
}

void EnemyPack::Describe(engine::Description<EnemyPack>& d) {
  d.Needed("EnemyStructs", &EnemyPack::EnemyStructs);
}

void EnemySpawner::Describe(engine::Description<EnemySpawner>& d) {
  d.Field("drops", &EnemySpawner::drops).Method("Trigger", &EnemySpawner::Trigger);
}

void EnemySpawner::AddDrop(const std::vector<Drop>& more) {
  drops.insert(drops.end(), more.begin(), more.end());
}

MobCharacter* EnemySpawner::Place(const engine::TemplateOf<MobCharacter>& kind,
                                  engine::Vector2 position) {
  ILocation* place = ILocation::Current();
  if (!kind || !place) return nullptr;
  return &PlaceEnemy(kind, position, place->Root(), lvl, features, drops);
}

void EnemySpawner::ParkWhenUnseen(MobCharacter& enemy) {
  constexpr float unseenFor = 15;
  engine::SceneObject& body = enemy.Visuals()->SpriteRenderer()->Object();
  // The callback runs later, when the spawner or the monster may be gone. It therefore holds Refs
  // and checks both.
  body.Add<DestroyInvisible>().Initialize(unseenFor,
                                          [self = engine::Ref(this), gone = engine::Ref(&enemy)] {
                                            if (self && gone) self->Park(*gone);
                                          });
}

void EnemySpawner::Park(MobCharacter& enemy) {
  // A dead monster stays off the list, or BringBack would activate it again as if it could still
  // fight.
  if (enemy.Dead()) return;
  enemy.Object().SetActive(false);
  enemy.Object().SetPosition(ParkingPlace());
  disabledMobs.push_back(&enemy);
  OnParked();
}

std::vector<engine::Ref<MobCharacter>> EnemySpawner::BringBack() {
  // Emptying disabledMobs first means that a monster parked during the activation below goes into
  // a new list and doesn't disturb the loop. If A, B and C were parked in this order and B was
  // destroyed, the result is C, A.
  auto parked = std::exchange(disabledMobs, {});
  std::ranges::reverse(parked);
  std::erase_if(parked, IsNoLongerParked);
  for (const auto& each : parked) each->Object().SetActive(true);
  return parked;
}

void EnemySpawner::BringBackUnseen(float distance) {
  constexpr float near = 375;  // distance at which monsters notice the hero
  const engine::Camera* camera = engine::Camera::Main();
  if (disabledMobs.empty() || distance > near || !camera) return;
  const engine::Rect view = camera->View();
  // True takes a monster off the list. False keeps it waiting until the next call.
  std::erase_if(disabledMobs, [&](const engine::Ref<MobCharacter>& each) {
    if (IsNoLongerParked(each)) return true;
    if (each->Visuals()->SpriteRenderer()->WorldBounds().Overlaps(view)) {
      // Don't let the monster appear on the screen from nowhere. Try another point, which may be
      // off the screen, instead of waiting until the hero leaves.
      each->Object().SetPosition(ParkingPlace());
      return false;
    }
    each->Object().SetActive(true);
    return true;
  });
}

}  // namespace game
