/*
 * Lets dying characters drop spheres that heal the hero. SpawnLifeSphereOnDeath takes a sphere
 * from the pool, and OnPoolStart makes it ready to fall. On the ground it stops and its magnet is
 * switched on; a touch heals the hero and plays the take animation, whose end returns the sphere
 * to the pool. A sphere that nobody takes goes back when its time is up.
 */
#include "game/world/pickups/LifeSphere.h"

#include "engine/content/Describe.h"
#include "engine/graphics/animation/ClipPlayer.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/foundation/Chance.h"
#include "game/loot/pickups/Magnets.h"
#include "game/world/interaction/Interactables.h"

namespace game {

ENGINE_CLASS(LifeSphere);
ENGINE_CLASS(LifeSphereDropChance);
ENGINE_CLASS(SpawnLifeSphereOnDeath);

void LifeSphere::Describe(engine::Description<LifeSphere>& d) {
  d.Needed("collider", &LifeSphere::collider)
      .Needed("rigidbody", &LifeSphere::rigidbody)
      .Needed("touchable", &LifeSphere::touchable)
      .Needed("magnetizable", &LifeSphere::magnetizable)
      .Needed("animator", &LifeSphere::animator)
      .Needed("idleAnimation", &LifeSphere::idleAnimation)
      .Needed("takeAnimation", &LifeSphere::takeAnimation);
}

void LifeSphere::OnInitialize() {
  // Added here and not in OnPoolStart, where each reuse of the sphere would add the handlers once
  // more.
  touchable->TouchEvent.Add(this, &LifeSphere::OnTouched);
  animator->Ended.Add(this, &LifeSphere::OnTaken);
}

void LifeSphere::OnPoolStart() {
  constexpr float gravity = 50, livesFor = 60;
  // Undoes what the last use left behind: OnTriggerEnter switches off the collider and the
  // gravity, and OnTouched sets "used". Any new state that changes during use has to be reset
  // here, too.
  collider->SetEnabled(true);
  magnetizable->Object().SetActive(false);
  used = false;
  rigidbody->SetKind(engine::BodyKind::Dynamic);
  rigidbody->SetGravityScale(gravity);
  aliveCounter = livesFor;
  animator->Play(idleAnimation);
  Object().SetActive(true);
}

void LifeSphere::OnPoolEnd() { Object().SetActive(false); }

void LifeSphere::Update() {
  aliveCounter -= Time().Delta();
  if (aliveCounter < 0) Release();
}

void LifeSphere::OnTriggerEnter(engine::Collider& other) {
  if (other.Object().Layer() != static_cast<int>(PhysicalLayer::Ground)) return;
  // Without gravity and velocity the sphere stays where it landed, although its collider no longer
  // holds it.
  collider->SetEnabled(false);
  rigidbody->SetVelocity({});
  rigidbody->SetGravityScale(0);
  magnetizable->Object().SetActive(true);
}

void LifeSphere::OnTouched(Player& player) {
  constexpr float healed = 15;  // percent of the hero's maximum health
  // The sphere remains visible during the take animation, and a second touch in that time must not
  // heal again.
  if (std::exchange(used, true)) return;
  auto& health = player.Stats().health;
  // With a maximum health of 200, this is 30.
  health.Regenerate(health.GetHealthPer(healed), true, true);
  magnetizable->Object().SetActive(false);
  animator->Play(takeAnimation);
}

void LifeSphere::OnTaken() {
  // The end of another animation, such as the idle one, must not remove a sphere that nobody has
  // touched.
  if (used) Release();
}

void LifeSphereDropChance::Describe(engine::Description<LifeSphereDropChance>& d) {
  d.Needed("value", &LifeSphereDropChance::value);
}

void SpawnLifeSphereOnDeath::Describe(engine::Description<SpawnLifeSphereOnDeath>& d) {
  d.Needed("lifeSphere", &SpawnLifeSphereOnDeath::lifeSphere)
      .Needed("dropChance", &SpawnLifeSphereOnDeath::dropChance);
}

void SpawnLifeSphereOnDeath::Awake() {
  RequireInParents<Character>(*this).Stats().health.SelfDeathEvent.Add(
      this, &SpawnLifeSphereOnDeath::OnDeath);
}

void SpawnLifeSphereOnDeath::OnDeath(Character& dead) {
  ILocation* place = ILocation::Current();
  if (!place || !Chance(*dropChance)) return;
  LifeSphere& sphere = PoolerV3::GetObject(lifeSphere);
  // The sphere belongs to the location and not to the dead character, so it doesn't disappear
  // together with the body.
  sphere.Object().SetParent(&place->Root());
  sphere.Object().SetPosition(dead.Object().Position());
}

}  // namespace game
