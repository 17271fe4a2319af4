#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/InspectorDictionary.h"

namespace game {

ENGINE_ENUM(EffectPointType, int, AboveHead, Head, Center, Legs, Buttom);

// The objects on a character at which its effects are shown, such as the one above its head.
class EffectsPoints : public engine::Component {
 public:
  // Returns the component's own object if the JSON sets no such point.
  engine::SceneObject& GetPoint(EffectPointType type) const;

  static void Describe(engine::Description<EffectsPoints>& d);

 private:
  InspectorDictionary<EffectPointType, engine::Ref<engine::SceneObject>> points;
};

}  // namespace game
