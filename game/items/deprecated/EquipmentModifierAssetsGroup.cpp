#include <vector>

#include "engine/content/Describe.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/equipment/ModifierAssets.h"
#include "game/items/equipment/RandomStatModifier.h"

namespace game {
namespace {

// Draws modifiers that are all equally likely. One item can get the same modifier several times.
// Only tests use this group at present.
class EquipmentModifierAssetsGroup : public IEquipmentModifierAssetsGroup {
 public:
  RandomStatModifier GetRandomStatModifier(engine::SeededRandom* random) const override {
    const auto& chosen = random ? GetRandomElement(possibleStatModifiers, *random)
                                : GetRandomElement(possibleStatModifiers);
    return chosen->GetStatModifier(random);
  }
  // Keeps the modifiers that are already in the buffer.
  void GetRandomModifiers(int requestedAmount, Modifiers& buffer,
                          engine::SeededRandom* random) const override {
    while (std::ssize(buffer) < requestedAmount) buffer.push_back(GetRandomStatModifier(random));
  }

  static void Describe(engine::Description<EquipmentModifierAssetsGroup>& d) {
    d.Needed("possibleStatModifiers", &EquipmentModifierAssetsGroup::possibleStatModifiers);
  }

 private:
  std::vector<engine::Ref<EquipmentStatModifierAsset>> possibleStatModifiers;
};
ENGINE_CLASS(EquipmentModifierAssetsGroup);

}  // namespace
}  // namespace game
