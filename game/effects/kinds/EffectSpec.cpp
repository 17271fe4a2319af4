/*
 * Describes an effect as data, checks that data as it is read, and turns it into effects and text.
 * Make chooses between the asset, a knockback and the general MakeEffect. MakeEffectFactory wraps
 * a list of specs in a function that rolls the chances and calls Make anew each time. From and
 * WithPrevious return changed copies and leave the original spec as it was.
 */
#include "game/effects/kinds/EffectSpec.h"

#include "engine/content/Describe.h"
#include "engine/content/Reader.h"
#include "engine/object/SceneObject.h"
#include "game/core/Localization.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Texts.h"

namespace game {

ENGINE_CLASS(StatusEffectAsset);

namespace {

// A template, because each class passes its own type of Description for the same EffectSpec
// fields.
template <class T>
engine::Description<T>& DescribeEffect(engine::Description<T>& d) {
  return d.Field("kind", &EffectSpec::kind)
      .Field("duration", &EffectSpec::duration)
      .Field("strength", &EffectSpec::strength)
      .Field("stacks", &EffectSpec::stacks)
      .Field("frequency", &EffectSpec::frequency)
      .Field("speed", &EffectSpec::speed)
      .Field("ignorePartialResist", &EffectSpec::ignorePartialResist)
      .AfterReading(&EffectSpec::CheckStrength);
}

}  // namespace

void EffectSpec::Describe(engine::Description<EffectSpec>& d) {
  DescribeEffect(d)
      .Field("chance", &EffectSpec::chance)
      .Field("fromRank", &EffectSpec::fromRank)
      .Field("center", &EffectSpec::center)
      .Field("asset", &EffectSpec::asset);
}

void StatusEffectAsset::Describe(engine::Description<StatusEffectAsset>& d) { DescribeEffect(d); }

void EffectSpec::CheckStrength(const engine::Reader& reader) {
  // With an asset, Make ignores kind, strength and speed, so there is nothing to check.
  if (!reader.IsStrict() || asset) return;
  if (kind == EffectKind::KnockBack) {
    if (speed.x == 0) reader.Complain("KnockBack needs a speed to the side (speed[0])");
  } else if (kind == EffectKind::Slowness && strength < 1) {
    // A strength of 0.3 would mean 0.3 percent, not 30.
    reader.Complain("Slowness needs a strength in percent, so at least 1");
  } else if (strength == 0 && NeedsStrength(kind)) {
    reader.Complain(std::string(engine::NameOf(kind)) + " needs a strength");
  }
}

EffectSpec EffectSpec::From(int rank) const {
  EffectSpec spec = *this;
  spec.fromRank = rank;
  return spec;
}

EffectSpec EffectSpec::WithPrevious() const {
  EffectSpec spec = *this;
  spec.withPrevious = true;
  return spec;
}

std::shared_ptr<Effect> EffectSpec::Make() const {
  if (asset) return asset->GetEffect();
  if (kind == EffectKind::KnockBack) {
    // A duration of 0 or less stands for durationOfPush.
    return MakeKnockBack(speed, center, ignorePartialResist,
                         duration > 0 ? duration : durationOfPush);
  }
  auto effect = MakeEffect(kind, duration, strength, frequency);
  if (stacks > 0) {
    effect->SetStackable(stacks);
  } else if (effect->SingleResolution() == SingleResolution::Stronger) {
    // Allow one stack. If the target already has an equally strong effect, the new one then only
    // restarts its duration. Without a stack, the new effect would replace the old one, and the
    // visual would start again.
    effect->SetStackable(1).AddTag(EffectTag::Single);
  }
  return effect;
}

std::string EffectSpec::ToText() const {
  std::string text = Localize(std::string(engine::NameOf(kind)) + "Effect");
  auto add = [&text](const std::string& part) {
    // The first part follows a colon, and later parts follow a comma.
    text += (text.find(": ") == text.npos ? ": " : ", ") + part;
  };
  // The strength of these kinds is a multiplier, so 0.5 is shown as 50%. For other kinds it is
  // shown as it stands, so 30 gives 30%.
  bool multipliesDamage =
      kind == EffectKind::Bleeding || kind == EffectKind::Burning || kind == EffectKind::Poisoning;
  if (strength != 0) add(Format("{0:F0}%", multipliesDamage ? strength * 100 : strength));
  if (duration > 0) add(Format("{0} ", duration) + Localize("sec"));
  if (chance < 100) add(Localize("Chance") + Format(" {0}%", chance));
  return text;
}

EffectSpec KnockBackFrom(engine::Ref<engine::SceneObject> center, engine::Vector2 speed) {
  EffectSpec spec{EffectKind::KnockBack};
  spec.center = center;
  spec.speed = speed;
  return spec;
}

EffectFactory MakeEffectFactory(EffectSpecs specs) {
  if (specs.empty()) return {};
  return [specs = std::move(specs)] {
    std::vector<std::shared_ptr<Effect>> effects;
    bool comes = false;
    for (const EffectSpec& spec : specs) {
      // A spec with withPrevious shares the last roll: after a spec with a chance of 30, either
      // both come or neither does. At the head of the list it is left out, because there is no
      // roll to share yet.
      if (!spec.withPrevious) comes = Chance(spec.chance);
      if (comes) effects.push_back(spec.Make());
    }
    return effects;
  };
}

}  // namespace game
