/*
 * Reacts to the death event of a character's health by waiting for a delay and then creating
 * something at the body: a pooled piece of flesh, or monsters that take over traits of the dead
 * one. The listeners are added in Awake, which works because the character's own Awake runs
 * earlier and has created the stats. The last component is independent of this and counts the time
 * its object is out of view.
 */
#include "game/characters/actors/DeathReactions.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/time/Clock.h"
#include "game/characters/ILocation.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Delays.h"
#include "game/foundation/Pools.h"
#include "game/presentation/widgets/fades/SpriteFades.h"

namespace game {

ENGINE_CLASS(FleshPart);
ENGINE_CLASS(SpawnFleshOnDeath);
ENGINE_CLASS(SpawnMobsOnDeath);
ENGINE_CLASS(DestroyInvisible);

void FleshPart::Describe(engine::Description<FleshPart>& d) {
  d.Needed("spriteRenderer", &FleshPart::spriteRenderer)
      .Field("airSprite", &FleshPart::airSprite)
      .Needed("rigidbody", &FleshPart::body)
      .Needed("fadeOut", &FleshPart::fadeOut);
}

void FleshPart::Resset() {
  spriteRenderer->SetSprite(airSprite);
  // A piece from the pool may have been used before, and its last fade has left it transparent.
  spriteRenderer->SetAlpha(1);
  Object().SetRotation(0);
}

void FleshPart::Initialize(engine::Vector2 position, engine::Vector2 velocity,
                           engine::Vector2 scale, float despawnIn) {
  constexpr float spin = 100;
  Resset();
  Object().SetPosition(position);
  Object().SetLocalScale(scale);
  // The scale also turns the flight: velocity (3, 4) with scale (-1, 1) gives (-3, 4), so a
  // mirrored character throws the piece the other way. A larger character throws it faster.
  body->SetVelocity(velocity * scale);
  body->SetAngularVelocity(spin);
  Object().SetActive(true);
  // Two steps: wait for despawnIn seconds, then fade. Switching the object off at the end is what
  // frees the piece for the next use.
  WaitFor(*this, despawnIn,
          [this] { fadeOut->StartFade(spriteRenderer, 1, [this] { Object().SetActive(false); }); });
}

void SpawnFleshOnDeath::Describe(engine::Description<SpawnFleshOnDeath>& d) {
  d.Field("character", &SpawnFleshOnDeath::character)
      .Field("fleshTemplate", &SpawnFleshOnDeath::fleshTemplate)
      .Field("velocity", &SpawnFleshOnDeath::velocity)
      .Field("delay", &SpawnFleshOnDeath::delay)
      .Field("despawnIn", &SpawnFleshOnDeath::despawnIn);
}

void SpawnFleshOnDeath::Awake() {
  character->Stats().health.DeathEvent.Add(this, &SpawnFleshOnDeath::OnDeath);
}

void SpawnFleshOnDeath::OnDeath() {
  WaitFor(*this, delay, [this] { Spawn(); });
}

void SpawnFleshOnDeath::Spawn() {
  Pooler::GetObject(fleshTemplate)
      .Initialize(Object().Position(), velocity, character->Object().LocalScale(), despawnIn);
}

void SpawnMobsOnDeath::MobAndPoint::Describe(engine::Description<MobAndPoint>& d) {
  d.Field("template", &MobAndPoint::Template).Field("point", &MobAndPoint::Point);
}

void SpawnMobsOnDeath::Describe(engine::Description<SpawnMobsOnDeath>& d) {
  d.Field("owner", &SpawnMobsOnDeath::owner)
      .Field("delay", &SpawnMobsOnDeath::delay)
      .Field("mobAndPoints", &SpawnMobsOnDeath::mobAndPoints);
}

void SpawnMobsOnDeath::Awake() {
  owner->Stats().health.DeathEvent.Add(this, &SpawnMobsOnDeath::OnDeath);
}

void SpawnMobsOnDeath::OnDeath(Character* killer) {
  // The killer may be destroyed during the delay, so it is kept as a Ref and not as a bare
  // pointer. Spawn accepts a null killer.
  WaitFor(*this, delay, [this, killer = engine::Ref(killer)] {
    for (const MobAndPoint& each : mobAndPoints) Spawn(each, killer.Get());
  });
}

void SpawnMobsOnDeath::Spawn(const MobAndPoint& spawned, Character* killer) {
  constexpr float lifeTime = 60;
  const engine::Vector2 body = owner->Object().Position();
  const engine::Vector2 point = spawned.Point->Position();
  // The spawn point may lie behind a wall or a closed door. In that case create the new monster at
  // the position of the dead one.
  MobCharacter& mob = spawned.Template.CreateAt(CanGo(body, point) ? point : body);
  ILocation::TryParent(mob.Object());
  // Limits the life of the new monster to 60 seconds, whatever kind of character the owner is.
  mob.Effectable().TryApplyEffect(MakeEffect(EffectKind::KillSummoned, lifeTime));
  mob.SetSide(owner->Side());
  auto* parent = dynamic_cast<MobCharacter*>(owner.Get());
  // Level, features and the drop block exist only on a MobCharacter. For another owner the new
  // monster keeps its template's values, and isn't set on the killer either.
  if (!parent) return;
  mob.SetLvl(parent->Lvl());
  mob.SetFeatures(parent->Features());
  mob.SetDropBlocked(parent->DropBlocked());
  if (killer) mob.SetTargetIfAggressive(*killer);
}

void DestroyInvisible::Initialize(float seconds, std::function<void()> whenUnseen) {
  waitTime = seconds;
  action = std::move(whenUnseen);
}

void DestroyInvisible::Update() {
  // Being visible resets the count, so only unbroken time out of view adds up. An object that has
  // never been seen counts from its first update. With a waitTime of 5, the action runs in the
  // first frame in which the timer exceeds 5, and the count then starts again from 0.
  timer = isVisible ? 0 : timer + Time().Delta();
  if (timer <= waitTime) return;
  timer = 0;
  if (action) action();
}

}  // namespace game
