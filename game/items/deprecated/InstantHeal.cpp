#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/items/potions/HealthPotion.h"

namespace game {
namespace {

// Restores a fixed amount of health at once. No potion uses this effect at present.
class InstantHeal : public IPotionEffect {
 public:
  void Apply(Character& character) const override {
    character.Stats().health.Regenerate(healValue, true, true);
  }
  float HealthFor(const Character&) const override { return healValue; }
  std::string GetDescription() const override {
    return Replace(Localize("InstantHealEffectDescription"), "{value}",
                   Format("<color=white>{0}</color>", healValue));
  }

  static void Describe(engine::Description<InstantHeal>& d) {
    d.Base<IPotionEffect>().Field("healValue", &InstantHeal::healValue);
  }

 private:
  float healValue = 100;
};
ENGINE_CLASS(InstantHeal);

}  // namespace
}  // namespace game
