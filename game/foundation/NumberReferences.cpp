#include "game/foundation/NumberReferences.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(FloatValue);

void FloatValue::Describe(engine::Description<FloatValue>& d) {
  d.Field("value", &FloatValue::value);
}

}  // namespace game
