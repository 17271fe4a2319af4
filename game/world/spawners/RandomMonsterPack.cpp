// Chooses the kinds of monsters in a location anew each time the hero enters it.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/world/spawners/WaveSpawner.h"

namespace game {
namespace {

// When the hero enters, chooses a few kinds of monsters from a pack, and gives some of them to each
// WaveSpawner on this object and its children. The number of kinds is limited because the sprites
// of all of them have to fit into memory. If a child object has a RandomMonsterPack of its own,
// that one decides for the spawners there.
class RandomMonsterPack : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location&) override {
    const Enemies cast = Draw(pack->EnemyStructs, kinds);
    for (auto* spawner : Object().GetAllInChildren<WaveSpawner>(true)) {
      spawner->SetEnemyStructs(Draw(cast, kindsTogether));
    }
  }

  static void Describe(engine::Description<RandomMonsterPack>& d) {
    d.Needed("pack", &RandomMonsterPack::pack)
        .Field("kinds", &RandomMonsterPack::kinds)
        .Field("kindsTogether", &RandomMonsterPack::kindsTogether);
  }

 private:
  using Enemies = std::vector<EnemyStruct>;

  static Enemies Draw(Enemies from, int amount) {
    Enemies drawn;
    while (!from.empty() && static_cast<int>(drawn.size()) < amount) {
      const auto* chosen = Choose(from);
      drawn.push_back(*chosen);
      from.erase(from.begin() + (chosen - from.data()));
    }
    return drawn;
  }

  engine::Ref<EnemyPack> pack;
  int kinds = 5;
  int kindsTogether = 2;
};
ENGINE_CLASS(RandomMonsterPack);

}  // namespace
}  // namespace game
