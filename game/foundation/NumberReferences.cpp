#include "game/foundation/NumberReferences.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(IntValue);
ENGINE_CLASS(FloatValue);

void IntValue::Describe(engine::Description<IntValue>& d) { d.Field("value", &IntValue::value); }
void FloatValue::Describe(engine::Description<FloatValue>& d) {
  d.Field("value", &FloatValue::value);
}

}  // namespace game
