/*
 * Turns a character's hits, death and steps into sound. The components for damage and death
 * subscribe in Awake to the health events of the Character on or above their object, and their
 * handlers do the rest; those for damage let a SoundThrottle drop hits that follow too soon.
 * Footsteps use no event: TryPlaySound searches downwards and lets the tile it finds supply the
 * clip.
 */
#include "game/characters/looks/CharacterSounds.h"

#include <algorithm>
#include <utility>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/World.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/GroundChecker.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(PlaySoundOnDamageTaken);
ENGINE_CLASS(BlowSounds);
ENGINE_CLASS(PlaySoundOnDeath);
ENGINE_CLASS(PlaySoundOnDeathGrounded);
ENGINE_CLASS(PlaySoundOnWalk);

namespace {

constexpr int groundLayer = 0;
// From a point on the surface of the ground, this offset leads into the tile below that surface.
constexpr engine::Vector2 intoTile{0, -2};

template <class T>
Health& HealthOf(const T& sound) {
  return RequireInParents<Character>(sound).Stats().health;
}

// Null if the collider has no tilemap, or if the tile is missing or has no sound. The caller then
// tries the next hit.
engine::Ref<engine::AudioClip> StepOn(const engine::RayHit& hit) {
  auto* map = hit.collider->Object().Get<engine::Tilemap>();
  if (!map) return nullptr;
  auto tile = map->TileAt(map->WorldToCell(hit.point + intoTile));
  auto* sounding = dynamic_cast<ISoundTile*>(tile.Get());
  return sounding ? sounding->TryGetAudioClip() : nullptr;
}

}  // namespace

// A refused call leaves lastPlayedIn alone, so that a stream of hits can't prolong the pause. With
// a delay of 0.2, hits at 1.0, 1.1 and 1.25 seconds let the first and the third pass.
bool SoundThrottle::TryPass(const engine::Clock& clock) {
  if (clock.RealTime() <= lastPlayedIn + delay) return false;
  lastPlayedIn = clock.RealTime();
  return true;
}

void PlaySoundOnDamageTaken::Awake() {
  HealthOf(*this).DamageTakenEvent.Add(this, &PlaySoundOnDamageTaken::OnDamageTaken);
}

void PlaySoundOnDamageTaken::OnDamageTaken(const HitResult& hit) {
  // TryPass comes last because it starts the pause: a hit that is ignored anyway mustn't silence
  // the next one.
  if (hit.isIndirect || sounds.empty() || !throttle.TryPass(Time())) return;
  // The sound that played last is at the end of the list, and is left out this time.
  int others = std::max(1, static_cast<int>(std::ssize(sounds)) - 1);
  // Play has to come before the swap, because `next` refers to the slot and not to the sound. A
  // single sound is swapped with itself and plays each time.
  auto& next = sounds[static_cast<std::size_t>(engine::SharedRandom().Range(0, others))];
  next->Play();
  std::swap(next, sounds.back());
}

void BlowSounds::Awake() { HealthOf(*this).DamageTakenEvent.Add(this, &BlowSounds::OnDamageTaken); }

void BlowSounds::OnDamageTaken(const HitResult& hit) {
  // hit.target is null if the damage comes from no attack, for example when the hero chokes. Then
  // there is no blow to hear.
  if (hit.isIndirect || !hit.target || !throttle.TryPass(Time())) return;
  constexpr float heavyFrom = 0.5f;
  constexpr float heavyPitch = 0.85f;
  const bool heavy = hit.Weight() >= heavyFrom;
  PlayBody(heavy);
  if (!hit.FromCloseBy()) return;
  // The weapon's sound is taken from the attacker's own BlowSounds, but plays at the position of
  // the body that is hit.
  const auto* attacker = hit.attacker->Object().GetInChildren<BlowSounds>();
  if (!attacker || !attacker->weapon) return;
  AudioManager::Play(attacker->weapon->GetRandom(), 1, heavy ? heavyPitch : 1, Object().Position());
}

// A heavy hit without `heavyBody` falls back to `body`; with neither, nothing plays. The throttle
// is checked in OnDamageTaken, so direct calls aren't limited.
void BlowSounds::PlayBody(bool heavy) {
  if (const auto& struck = heavy && heavyBody ? heavyBody : body) {
    AudioManager::Play(struck->GetRandom(), Object().Position());
  }
}

void PlaySoundOnDeath::Awake() { HealthOf(*this).DeathEvent.Add(this, &PlaySoundOnDeath::OnDeath); }

void PlaySoundOnDeath::OnDeath() { sound->Play(); }

void PlaySoundOnDeathGrounded::Awake() {
  HealthOf(*this).DeathEvent.Add(this, &PlaySoundOnDeathGrounded::OnDeath);
}

void PlaySoundOnDeathGrounded::OnDeath() { StartRoutine(PlayOnGround()); }

engine::Routine PlaySoundOnDeathGrounded::PlayOnGround() {
  // Check each frame, because the GroundChecker of a flying monster raises no event when it lands.
  auto* ground = &RequireInParents<GroundChecker>(*this);
  // Two waits come before the first check, so the sound can't play in the frame of the death, even
  // if the character already stands on the ground.
  co_yield engine::NextFrame{};
  do {
    co_yield engine::NextFrame{};
  } while (!ground->CheckGrounded());
  sound->Play();
}

void PlaySoundOnWalk::Awake() {
  // Keep the point in local coordinates, so that it moves along with the character. If the lower
  // edge of the collider is at 10, the default values make the search run from 9.5 down to 8.5.
  engine::Rect bounds = collider->Bounds();
  center = Object().WorldTransform().ToLocal({bounds.Center().x, bounds.min.y - offset});
}

void PlaySoundOnWalk::TryPlaySound() {
  engine::Vector2 start = Object().WorldTransform().Point(center);
  auto hits = World().Get<engine::Physics>().LineCast(start, start - engine::Vector2{0, distance},
                                                      engine::Physics::Mask(groundLayer),
                                                      engine::Triggers::Skip);
  // Stop at the first hit that has a sound, so that one step never plays two.
  for (const engine::RayHit& hit : hits) {
    auto step = StepOn(hit);
    if (!step) continue;
    float volume = engine::SharedRandom().Range(0.75f, 1.0f);
    float pitch = engine::SharedRandom().Range(0.9f, 1.1f);
    return AudioManager::Play(step, volume, pitch, hit.point);
  }
}

void PlaySoundOnDamageTaken::Describe(engine::Description<PlaySoundOnDamageTaken>& d) {
  d.Field("sounds", &PlaySoundOnDamageTaken::sounds)
      .Property("delay", &PlaySoundOnDamageTaken::Delay, &PlaySoundOnDamageTaken::SetDelay);
}

void BlowSounds::Describe(engine::Description<BlowSounds>& d) {
  d.Field("body", &BlowSounds::body)
      .Field("heavyBody", &BlowSounds::heavyBody)
      .Field("weapon", &BlowSounds::weapon);
}

void PlaySoundOnDeath::Describe(engine::Description<PlaySoundOnDeath>& d) {
  d.Needed("sound", &PlaySoundOnDeath::sound);
}

void PlaySoundOnDeathGrounded::Describe(engine::Description<PlaySoundOnDeathGrounded>& d) {
  d.Needed("sound", &PlaySoundOnDeathGrounded::sound);
}

void PlaySoundOnWalk::Describe(engine::Description<PlaySoundOnWalk>& d) {
  d.Needed("collider", &PlaySoundOnWalk::collider)
      .Field("offset", &PlaySoundOnWalk::offset)
      .Field("distance", &PlaySoundOnWalk::distance)
      .Method("TryPlaySound", &PlaySoundOnWalk::TryPlaySound);
}

}  // namespace game
