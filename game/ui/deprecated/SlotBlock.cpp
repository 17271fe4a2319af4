#include "engine/content/Describe.h"
#include "engine/object/Component.h"

namespace game {
namespace {

// Marks an object on a screen of skills. Has no effect, and no content file uses it.
class SlotBlock : public engine::Component {
 public:
  static void Describe(engine::Description<SlotBlock>&) {}
};
ENGINE_CLASS(SlotBlock);

}  // namespace
}  // namespace game
