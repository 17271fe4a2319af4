#include "engine/content/Describe.h"
#include "game/foundation/Contracts.h"
#include "game/loot/Drop.h"

namespace game {

class Location;

namespace {

// Adds items to the loot of a monster, a chest or a spawner when the location is initialized. No
// file in content/ uses this class.
class AddDrops : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location&) override { target->AddDrop(drops); }

  static void Describe(engine::Description<AddDrops>& d) {
    d.Needed("target", &AddDrops::target).Needed("drops", &AddDrops::drops);
  }

 private:
  engine::Ref<IHasDrop> target;
  std::vector<Drop> drops;
};
ENGINE_CLASS(AddDrops);

}  // namespace
}  // namespace game
