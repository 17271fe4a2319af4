/*
 * Gives scenery its small behaviours: a random sprite, events that depend on the side of contact,
 * a note that turns transparent, and copies of a template on request. The components share no
 * state, and engine callbacks or content events start their work. KindsOf stands apart from them
 * as a free function that reads widths from short-lived samples.
 */
#include "game/world/scenery/Decorations.h"

#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/foundation/Delays.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(Decoration);
ENGINE_CLASS(DecorationRandom);
ENGINE_CLASS(DecorationTrigger);
ENGINE_CLASS(InfoTrigger);
ENGINE_CLASS(GenericSpawner);

void Decoration::Describe(engine::Description<Decoration>& d) {
  d.Field("width", &Decoration::width);
}

std::vector<DecorationKind> KindsOf(
    const std::vector<engine::TemplateOf<Decoration>>& decorations) {
  std::vector<DecorationKind> kinds;
  for (const auto& each : decorations) {
    engine::SceneObject& sample = each.Get()->CreateAsleep();
    // A width of 0 or less counts as 1, so a caller that advances by the width always moves on.
    // The width is copied before the sample is destroyed.
    kinds.push_back({each, std::max(1, sample.GetRequired<Decoration>().Width())});
    sample.Destroy();
  }
  return kinds;
}

void DecorationRandom::Describe(engine::Description<DecorationRandom>& d) {
  d.Base<Decoration>()
      .Needed("spriteRenderer", &DecorationRandom::spriteRenderer)
      .Needed("possibleVariants", &DecorationRandom::possibleVariants);
}

void DecorationRandom::Awake() { spriteRenderer->SetSprite(GetRandomElement(possibleVariants)); }

void DecorationTrigger::Describe(engine::Description<DecorationTrigger>& d) {
  d.Field("EnterFromLeft", &DecorationTrigger::EnterFromLeft)
      .Field("EnterFromRight", &DecorationTrigger::EnterFromRight)
      .Field("ExitFromLeft", &DecorationTrigger::ExitFromLeft)
      .Field("ExitFromRight", &DecorationTrigger::ExitFromRight);
}

// Uses the point of the other collider that is nearest to this object. With this object at x 10, a
// box at the same height from 12 to 20 gives 12, which is right. An equal x counts as left.
bool DecorationTrigger::IsRight(const engine::Collider& other) const {
  const engine::Vector2 here = Object().Position();
  return other.ClosestPoint(here).x > here.x;
}

void DecorationTrigger::OnTriggerEnter(engine::Collider& other) {
  (IsRight(other) ? EnterFromRight : EnterFromLeft)();
}

// The side is worked out anew here, so something that crosses from left to right raises
// EnterFromLeft and then ExitFromRight.
void DecorationTrigger::OnTriggerExit(engine::Collider& other) {
  (IsRight(other) ? ExitFromRight : ExitFromLeft)();
}

void InfoTrigger::Describe(engine::Description<InfoTrigger>& d) {
  d.Needed("SpriteRenderer", &InfoTrigger::SpriteRenderer);
}

void InfoTrigger::OnVisible() {
  if (Enabled()) SpriteRenderer->color = {1, 1, 1, 0};
}

void GenericSpawner::Describe(engine::Description<GenericSpawner>& d) {
  d.Needed("obj", &GenericSpawner::obj)
      .Field("parent", &GenericSpawner::parent)
      .Method("Spawn", &GenericSpawner::Spawn)
      .Method("SpawnDelayed", &GenericSpawner::SpawnDelayed);
}

void GenericSpawner::Spawn() { obj->CreateAt(Object().Position(), parent.Get()); }

// Spawn reads the position and the parent only when the delay is over, so the copy appears where
// this object is by then.
void GenericSpawner::SpawnDelayed(float delay) {
  WaitFor(*this, delay, [this] { Spawn(); });
}

}  // namespace game
