#include "engine/content/Describe.h"
#include "game/foundation/NumberReferences.h"

namespace game {
namespace {

// A whole number as an asset, so that several JSON files can refer to it.
class IntValue : public IntReference {
 public:
  int GetInt() const override { return value; }

  static void Describe(engine::Description<IntValue>& d) { d.Field("value", &IntValue::value); }

 private:
  int value = 0;
};
ENGINE_CLASS(IntValue);

}  // namespace
}  // namespace game
