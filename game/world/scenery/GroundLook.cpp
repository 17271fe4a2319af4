// Lets the ground of one location look different in different parts.
#include "engine/content/Describe.h"
#include "engine/graphics/tiles/GroundRenderer.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Contracts.h"
#include "game/world/locations/Location.h"

namespace game {
namespace {

// Changes the look of all ground to the right of its object.
class GroundLook : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location& location) override {
    engine::Tilemap& ground = location.Ground();
    const int column = ground.WorldToCell(Object().Position()).x;
    for (auto* renderer : ground.Object().GetAll<engine::GroundRenderer>()) {
      renderer->ChangeLookAt(column, look);
    }
  }

  static void Describe(engine::Description<GroundLook>& d) { d.Needed("look", &GroundLook::look); }

 private:
  engine::Ref<engine::SpriteSeries> look;
};
ENGINE_CLASS(GroundLook);

}  // namespace
}  // namespace game
