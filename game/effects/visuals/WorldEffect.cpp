#include "game/effects/visuals/WorldEffect.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/foundation/Delays.h"
#include "game/presentation/visuals/Visuals.h"

namespace game {

ENGINE_CLASS(WorldEffect);

void WorldEffect::Describe(engine::Description<WorldEffect>& d) {
  d.Needed("spriteRenderer", &WorldEffect::spriteRenderer)
      .Field("particleSystemRenderers", &WorldEffect::particleSystemRenderers)
      .Field("effectPointType", &WorldEffect::effectPointType)
      .Field("enableEvent", &WorldEffect::enableEvent)
      .Field("disableEvent", &WorldEffect::disableEvent)
      .Field("deathEvent", &WorldEffect::deathEvent)
      .Field("resurrectEvent", &WorldEffect::resurrectEvent)
      .Method("DisableIn", &WorldEffect::DisableIn)
      .Method("DestroyIn", &WorldEffect::DestroyIn)
      .Method("ReleaseIn", &WorldEffect::ReleaseIn);
}

void WorldEffect::OnInitialize() { baseColor = spriteRenderer->color; }

void WorldEffect::SetTarget(Character& character) {
  releasing = false;
  target = &character;
  spriteRenderer->SetEnabled(true);
  spriteRenderer->color = baseColor;
  if (character.Dead()) Hide();
  character.Stats().health.DeathEvent.Add(this, &WorldEffect::Hide);
  character.Stats().health.RessurectEvent.Add(this, &WorldEffect::Show);
  Object().SetParent(&character.GetEffectSpawnPoint(effectPointType));
  Object().SetLocalPosition({0, 0});
  SortAbove(character);
  Object().SetActive(true);
  enableEvent(character);
  if (character.Dead()) deathEvent(character);
}

// Draws the visual in front of the character. The higher its effect point lies on the character,
// the further in front it is drawn.
void WorldEffect::SortAbove(const Character& character) {
  if (!character.Visuals()) return;
  const engine::SpriteRenderer& sprite = *character.Visuals()->SpriteRenderer();
  auto sort = [&](engine::Renderer& renderer) {
    renderer.SetSortingLayer(sprite.SortingLayer());
    renderer.SetSortingOrder(sprite.SortingOrder() + 5 - static_cast<int>(effectPointType));
  };
  sort(*spriteRenderer);
  for (const auto& renderer : particleSystemRenderers) sort(*renderer);
}

void WorldEffect::Hide() {
  spriteRenderer->SetEnabled(false);
  deathEvent(*target);
}

void WorldEffect::Show() {
  if (releasing) return;
  spriteRenderer->SetEnabled(true);
  resurrectEvent(*target);
}

void WorldEffect::Disable() {
  if (target) disableEvent(*target);
}

void WorldEffect::DisableIn(float seconds) { DisableAfter(*this, seconds); }

void WorldEffect::ReleaseIn(float seconds) {
  releasing = true;
  secondsLeft = seconds;
  if (seconds <= 0) Release();
}

// Counts down in Update instead of in a routine: a routine would end without releasing the object
// when the character is deactivated.
void WorldEffect::Update() {
  if (!releasing) return;
  secondsLeft -= Time().Delta();
  if (secondsLeft <= 0) Release();
}

// An attacking monster is moved in front of others while it prepares its attack, so its sorting
// order can change in any frame.
void WorldEffect::LateUpdate() {
  if (target) SortAbove(*target);
}

void WorldEffect::OnPoolEnd() {
  if (target) {
    target->Stats().health.DeathEvent.Remove(this, &WorldEffect::Hide);
    target->Stats().health.RessurectEvent.Remove(this, &WorldEffect::Show);
  }
  target = nullptr;
  Object().SetActive(false);
}

}  // namespace game
