/*
 * Implements the effects that a potion can be made of: healing at once, healing over time and
 * removing negative effects. The classes are local to this place, so other code works with them
 * through IPotionEffect. Both healing effects base Apply on HealthFor, which keeps the health they
 * report in step with the health they try to give.
 */
#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"
#include "game/core/Localization.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Texts.h"
#include "game/items/potions/HealthPotion.h"

namespace game {
namespace {

// Puts the unit inside the colour tag, so that a number and its "%" appear together in white.
std::string White(float value, const char* unit = "") {
  return Format("<color=white>{0}", value) + unit + "</color>";
}

class InstantHealUniversal : public IPotionEffect {
 public:
  void Apply(Character& character) const override {
    character.Stats().health.Regenerate(HealthFor(character), true, true);
  }
  float HealthFor(const Character& character) const override {
    return character.Stats().health.GetHealthPer(healPercent);
  }
  std::string GetDescription() const override {
    return Replace(Localize("InstantHealEffectDescription"), "{value}", White(healPercent, "%"));
  }

  static void Describe(engine::Description<InstantHealUniversal>& d) {
    d.Base<IPotionEffect>().Field("healPercent", &InstantHealUniversal::healPercent);
  }

 private:
  // In percent, not as a factor: 60 stands for 60%.
  float healPercent = 60;
};
ENGINE_CLASS(InstantHealUniversal);

class PeriodicHeal : public IPotionEffect {
 public:
  // Always uses an effect that heals by health points. If healValue is a percentage, HealthFor
  // converts it. EffectKind::HealingPer heals by a percentage, but would leave out the last heal.
  void Apply(Character& character) const override {
    // Turns the total back into the size of a single heal. With healValue 100 as points, frequency
    // 2 and duration 10, HealthFor returns 500, and each heal is 500 * 2 / 10 = 100.
    const float eachTime = HealthFor(character) * frequency / duration;
    character.Effectable().TryApplyEffect(
        MakeEffect(EffectKind::Healing, duration, eachTime, frequency));
  }
  float HealthFor(const Character& character) const override {
    // Converts a percentage into points when called. Apply therefore hands over a fixed number of
    // points, based on the character's health at the moment of drinking.
    const float each = isShare ? character.Stats().health.GetHealthPer(healValue) : healValue;
    return each * duration / frequency;
  }
  std::string GetDescription() const override {
    std::string text = Replace(Localize("PeriodicHealEffectDescription"), "{value}",
                               White(healValue, isShare ? "%" : ""));
    // Each replacement works on the result of the one before, so a translation can put the
    // placeholders in any order.
    text = Replace(text, "{frequency}", White(frequency));
    return Replace(text, "{duration}", White(duration));
  }

  static void Describe(engine::Description<PeriodicHeal>& d) {
    d.Base<IPotionEffect>()
        .Field("healValue", &PeriodicHeal::healValue)
        .Field("isShare", &PeriodicHeal::isShare)
        .Field("frequency", &PeriodicHeal::frequency)
        .Field("duration", &PeriodicHeal::duration);
  }

 private:
  float healValue = 100;
  bool isShare = false;  // whether healValue is a percentage of the character's health
  // The time between two heals, not the number of heals per unit of time: 2 with a duration of 10
  // means five heals. HealthFor divides by it, so it must not be 0.
  float frequency = 1;
  // In the same unit as frequency. Apply divides by it, so it must not be 0 either.
  float duration = 10;
};
ENGINE_CLASS(PeriodicHeal);

class RemoveOneNegativeEffect : public IPotionEffect {
 public:
  void Apply(Character& character) const override {
    // Limits the removal to one effect. If there are several, Effectable decides which one goes.
    character.Effectable().RemoveNegativeEffects(1);
  }
  std::string GetDescription() const override { return Localize("RemovesOneNegativeEffect"); }

  static void Describe(engine::Description<RemoveOneNegativeEffect>& d) { d.Base<IPotionEffect>(); }
};
ENGINE_CLASS(RemoveOneNegativeEffect);

class RemoveAllNegativeEffects : public IPotionEffect {
 public:
  void Apply(Character& character) const override {
    character.Effectable().RemoveAllNegativeEffects();
  }
  std::string GetDescription() const override { return Localize("RemovesAllNegativeEffects"); }

  static void Describe(engine::Description<RemoveAllNegativeEffects>& d) {
    d.Base<IPotionEffect>();
  }
};
ENGINE_CLASS(RemoveAllNegativeEffects);

}  // namespace
}  // namespace game
