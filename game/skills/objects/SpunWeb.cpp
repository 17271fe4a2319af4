#include "game/skills/objects/SpunWeb.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {

ENGINE_CLASS(SpunWeb);

void SpunWeb::Describe(engine::Description<SpunWeb>& d) { d.Needed("owner", &SpunWeb::owner); }

void SpunWeb::Start() {
  constexpr float mostBelow = 90;  // world units
  const auto ground = GamePhysics::GroundBelow(Object().Position(), mostBelow);
  if (!ground) return Object().Destroy();
  // The web gets the owner's parent. So it stays when the owner moves on, and is removed with the
  // location.
  Object().SetParent(owner->Object().Parent());
  Object().SetPosition(*ground);
}

void SpunWeb::Update() {
  if (!owner || owner->Dead()) Object().Destroy();
}

}  // namespace game
