// Shields that consist of stacks. The more stacks a shield has, the more it reduces the damage of
// hits. A shield ends when it has lost its last stack. The passive skills that give these shields
// are in EffectPassives.cpp. They keep the effect object when the shield has ended, and apply the
// same object again for the next shield.
#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "game/characters/damage/HitData.h"
#include "game/effects/status/Effect.h"
#include "game/effects/status/EffectAsset.h"

namespace game {

// Shows an ice shield on its character: one object for each of its stacks.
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
  // How much each stack reduces the damage, in percent. stackResistPer is what hits use, and
  // shownStackResistPer is what the description says.
  float stackResistPer = 5;
  float shownStackResistPer = 5;
  int maxStacks = 5;

  static void Describe(engine::Description<IceShieldEffectAsset>& d);
};

// Gains a stack with every hit that its owner takes. Loses a stack whenever its owner hasn't been
// hit for a while.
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
  // The fraction of the damage that is prevented with one stack, with two stacks, and so on: 0 is
  // nothing, 1 is all.
  std::vector<float> damageReductionStacks;

  static void Describe(engine::Description<MagicProtectionAsset>& d);
};

// Loses a stack with every hit that its owner takes.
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
