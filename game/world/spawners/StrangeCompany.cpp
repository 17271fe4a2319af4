// Monsters that have never met before.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/spawners/WaveSpawner.h"

namespace game {
namespace {

// At each visit, every spawner below it brings a few kinds out of a pack, each spawner others.
// Where one stands below another, the inner one counts.
class StrangeCompany : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location&) override {
    for (auto* spawner : Object().GetAllInChildren<WaveSpawner>(true)) {
      spawner->SetEnemyStructs(Draw());
    }
  }

  static void Describe(engine::Description<StrangeCompany>& d) {
    d.Needed("pack", &StrangeCompany::pack).Field("kinds", &StrangeCompany::kinds);
  }

 private:
  std::vector<EnemyStruct> Draw() const {
    std::vector<EnemyStruct> left = pack->EnemyStructs, drawn;
    while (!left.empty() && static_cast<int>(drawn.size()) < kinds) {
      const auto* chosen = Choose(left);
      drawn.push_back({chosen->Enemy, 1});
      left.erase(left.begin() + (chosen - left.data()));
    }
    return drawn;
  }

  engine::Ref<EnemyPack> pack;
  int kinds = 2;
};
ENGINE_CLASS(StrangeCompany);

}  // namespace
}  // namespace game
