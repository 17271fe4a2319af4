#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"

namespace game {
namespace {

// Turns its object to a random angle when an event that is set in the JSON calls Rotate.
class RandomRotationSetter : public engine::Component {
 public:
  void Rotate() { Object().SetRotation(engine::SharedRandom().Range(min, max + 1)); }

  static void Describe(engine::Description<RandomRotationSetter>& d) {
    d.Field("min", &RandomRotationSetter::min)
        .Field("max", &RandomRotationSetter::max)
        .Method("Rotate", &RandomRotationSetter::Rotate);
  }

 private:
  float min = -30;
  float max = 60;
};
ENGINE_CLASS(RandomRotationSetter);

}  // namespace
}  // namespace game
