#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/InspectorDictionary.h"

namespace game {

ENGINE_ENUM(EffectPointType, int, AboveHead, Head, Center, Legs, Buttom);

// Where on a character its effects show.
class EffectsPoints : public engine::Component {
 public:
  // Its own object for a point that it doesn't have.
  engine::SceneObject& GetPoint(EffectPointType type) const;

  static void Describe(engine::Description<EffectsPoints>& d);

 private:
  InspectorDictionary<EffectPointType, engine::Ref<engine::SceneObject>> points;
};

}  // namespace game
