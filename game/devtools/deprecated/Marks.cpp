// Components that only mark objects of a scene. None of them has any effect.
#include "engine/content/Describe.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace game {
namespace {

// Stores the colour and the size of a box around its object. The box isn't drawn.
class GizmoTag : public engine::Component {
 public:
  static void Describe(engine::Description<GizmoTag>& d) {
    d.Field("color", &GizmoTag::color).Field("size", &GizmoTag::size);
  }

 private:
  engine::Color color;
  engine::Vector2 size;
};
ENGINE_CLASS(GizmoTag);

template <int>
class Mark : public engine::Component {
 public:
  static void Describe(engine::Description<Mark>&) {}
};

// Used to mark the object that gave ids to the objects of a location.
using IdBehaviourManager = Mark<0>;
ENGINE_CLASS(IdBehaviourManager);

// Used to mark objects that lie on a grid.
using Gride = Mark<1>;
using GrideLocal = Mark<2>;
using GrideUI = Mark<3>;
using GridSnapperLocal = Mark<4>;
ENGINE_CLASS(Gride);
ENGINE_CLASS(GrideLocal);
ENGINE_CLASS(GrideUI);
ENGINE_CLASS(GridSnapperLocal);

// Placeholders in the list of experiments, for experiments that were never written.
using RoutineTest = Mark<5>;
using PoolTest = Mark<6>;
using TimeGetter = Mark<7>;
ENGINE_CLASS(RoutineTest);
ENGINE_CLASS(PoolTest);
ENGINE_CLASS(TimeGetter);

}  // namespace
}  // namespace game
