/*
 * Finds the object at which to show a type of effect. A type without an entry, or with an empty
 * reference, gives this component's own object.
 */
#include "game/characters/actors/EffectsPoints.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(EffectsPoints);

void EffectsPoints::Describe(engine::Description<EffectsPoints>& d) {
  d.Field("points", &EffectsPoints::points);
}

engine::SceneObject& EffectsPoints::GetPoint(EffectPointType type) const {
  const auto* point = points.TryGetValue(type);
  return point && *point ? **point : Object();
}

}  // namespace game
