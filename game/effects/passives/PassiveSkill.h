#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Authored.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/StatModifier.h"

namespace game {

class Character;
class Effect;
class EffectAsset;
class PassiveSkillAsset;

// A lasting rule for one character: a bonus, a change of its hits, an aura. It stands whole in an
// asset, with all its numbers, and is copied for each use. Runs from Initialize to Terminate and
// can then be started again, on whomever. See docs/passives.md for how to make one.
class PassiveSkill : public engine::Authored, public engine::Tracked {
 public:
  PassiveSkill() = default;
  // The copy doesn't run.
  PassiveSkill(const PassiveSkill& other) : Authored(other), Tracked(other), asset(other.asset) {}
  PassiveSkill& operator=(const PassiveSkill&) = delete;

  // For PassiveSkillsHolder only.
  void Initialize(Character& character);
  void Update(float deltaTime);
  void Terminate();

  virtual std::shared_ptr<PassiveSkill> GetCopy() const = 0;

  bool Running() const { return running; }
  // After its end still the last one, since an event that is being told reaches it once more.
  Character& Owner() const { return *owner; }
  // None for one that code has made.
  engine::Ref<const PassiveSkillAsset> Asset() const { return asset; }

  // The text that is called like the asset, with "Description" behind it. In place of "{percent}"
  // it shows the number that content has set as "percent", and so on.
  virtual std::string GetDescription() const;
  // For use within another coloured text.
  virtual std::string GetDescriptionNoColor() const { return GetDescription(); }

 protected:
  virtual void OnInitialize() = 0;
  virtual void OnTerminate() {}
  virtual void OnUpdate(float /*deltaTime*/) {}
  // Whose numbers the description may show; of two with one name, that of the first.
  virtual std::vector<const engine::Authored*> HoldersOfNumbers() const { return {this}; }

  // These two end by themselves with the passive skill.
  template <class... Args, class Kind, class... Params>
  void Listen(engine::Event<Args...>& event, void (Kind::*method)(Params...)) {
    auto* self = static_cast<Kind*>(this);
    event.Add(self, method);
    subscriptions.push_back([&event, self, method] { event.Remove(self, method); });
  }
  // What the owner's stats have from this passive skill from now on, in place of what was before.
  void SetModifiers(std::vector<StatModifier> modifiers);
  bool HasModifiers() const { return !givenModifiers.empty(); }

  // To an enemy it comes from the owner: what hurts over time measures by who has caused it.
  void Give(Character& receiver, std::shared_ptr<Effect> effect) const;
  void Give(Character& receiver, const std::vector<engine::Ref<EffectAsset>>& effects) const;

 private:
  friend class PassiveSkillAsset;

  engine::Ref<const PassiveSkillAsset> asset;
  engine::Ref<Character> owner;
  std::vector<std::function<void()>> subscriptions;
  std::vector<StatModifier> givenModifiers;
  bool running = false;
};

// What a kind of passive skill derives from:
//
//   class Thorns : public PassiveKind<Thorns> { ... };
//
// The base is given where several kinds have one in common.
template <class Kind, class Base = PassiveSkill>
class PassiveKind : public Base {
 public:
  std::shared_ptr<PassiveSkill> GetCopy() const override {
    return std::make_shared<Kind>(static_cast<const Kind&>(*this));
  }
};

// Keeps something from happening too often. Goes on while the passive skill doesn't run, so that
// nobody gains by putting it down and up again.
class PassiveCooldown {
 public:
  bool IsOver(const PassiveSkill& passive) const;
  void Start(const PassiveSkill& passive, float seconds);

 private:
  double end = 0;  // in game time
};

}  // namespace game
