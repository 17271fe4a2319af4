#include "engine/content/Describe.h"
#include "game/world/deprecated/Factory.h"
#include "game/world/mechanisms/ExplosiveBarrel.h"

namespace game {
namespace {

// Creates explosive barrels from a template. No file in content/ uses this class.
class ExplosiveBarrelFactory : public FactoryOf<ExplosiveBarrel> {
 public:
  ExplosiveBarrel& GetObject(engine::SceneObject& parent, engine::Vector2 position) const override {
    return barrelTemplate.CreateAt(position, &parent);
  }

  static void Describe(engine::Description<ExplosiveBarrelFactory>& d) {
    d.Base<Factory>().Needed("template", &ExplosiveBarrelFactory::barrelTemplate);
  }

 private:
  engine::TemplateOf<ExplosiveBarrel> barrelTemplate;
};
ENGINE_CLASS(ExplosiveBarrelFactory);

}  // namespace
}  // namespace game
