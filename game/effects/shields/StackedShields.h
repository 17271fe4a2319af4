// Shields that are made of stacks, each of which keeps off a share of the damage. They last until
// the last stack is gone; whoever gives them keeps one and applies it again.
#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "game/characters/damage/HitData.h"
#include "game/effects/status/Effect.h"
#include "game/effects/status/EffectAsset.h"

namespace game {

// Shows as many of its objects as the shield has stacks.
class IceShieldWorldEffect : public engine::Component {
 public:
  void ShowStacks(int count);

  static void Describe(engine::Description<IceShieldWorldEffect>& d);

 private:
  std::vector<engine::Ref<engine::SceneObject>> visualStacks;
};

class IceShieldEffectAsset : public EffectAsset {
 public:
  std::shared_ptr<Effect> GetEffect() const override;
  std::string GetDescription() const;

  engine::Ref<engine::Sprite> icon;
  engine::TemplateOf<IceShieldWorldEffect> worldEffectTemplate;
  // In per cent of the damage, for each stack: what it does, and what the description says.
  float stackResistPer = 5;
  float shownStackResistPer = 5;
  int maxStacks = 5;

  static void Describe(engine::Description<IceShieldEffectAsset>& d);
};

// Grows with every hit, and melts stack by stack while there are none.
class IceShield : public Effect {
 public:
  explicit IceShield(const IceShieldEffectAsset& shieldAsset);

 protected:
  void OnInitialize(Character& target, Character* caster) override;
  void OnTerminate(Character& target, Character* caster) override;
  void OnUpdate(float delta) override;
  void OnStackAdded() override { ShowStacks(); }
  void OnStackRemoved() override { ShowStacks(); }

 private:
  void Reduce(Character* attacker, float& damage);
  void OnHit(const HitResult& hit);
  void ShowStacks();

  engine::Ref<const IceShieldEffectAsset> asset;
  engine::Ref<IceShieldWorldEffect> worldEffect;
  float timer = 0;
};

class MagicProtectionAsset : public EffectAsset {
 public:
  std::shared_ptr<Effect> GetEffect() const override;
  std::string GetDescription() const;

  engine::Ref<engine::Sprite> icon;
  engine::TemplateOf<WorldEffect> worldEffectTemplate;
  // The share of the damage that is kept off with one stack, with two, and so on, from 0 to 1.
  std::vector<float> damageReductionStacks;

  static void Describe(engine::Description<MagicProtectionAsset>& d);
};

// Every hit costs a stack.
class MagicProtectionEffect : public Effect {
 public:
  explicit MagicProtectionEffect(const MagicProtectionAsset& asset);

 protected:
  void OnInitialize(Character& target, Character* caster) override;
  void OnTerminate(Character& target, Character* caster) override;

 private:
  void Reduce(Character* attacker, float& damage);
  void OnHit(const HitResult& hit);

  std::vector<float> damageReductionStacks;
};

}  // namespace game
