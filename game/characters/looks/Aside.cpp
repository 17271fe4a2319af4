#include <array>
#include <vector>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {
namespace {

// Monsters that strike at the same enemy stand at the same spot. Draws each a little beside the one
// that came before it, so that one sees how many there are. Nothing but the picture moves.
class Aside : public engine::Component {
 public:
  static void Describe(engine::Description<Aside>& d) { d.Needed("parts", &Aside::parts); }

 protected:
  void Wake() override {
    constexpr std::array<engine::Vector2, 3> steps{{{-9, 0}, {9, 2}, {0, -2}}};
    static std::size_t came = 0;
    const engine::Vector2 step = steps[came++ % steps.size()];
    for (const auto& part : parts) part->SetLocalPosition(part->LocalPosition() + step);
  }

 private:
  std::vector<engine::Ref<engine::SceneObject>> parts;
};
ENGINE_CLASS(Aside);

}  // namespace
}  // namespace game
