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
class PassiveSkillAsset;

// A lasting rule for one character, such as a bonus, a change of its hits, or an aura. It is set in
// the JSON of a PassiveSkillAsset, and copied for each use. A passive skill runs from Initialize to
// Terminate. After that it can be started again, also on another character. docs/skills.md shows
// how to make one.
class PassiveSkill : public engine::Authored, public engine::Tracked {
 public:
  PassiveSkill() = default;
  // A copy doesn't run, even if the original does.
  PassiveSkill(const PassiveSkill& other) : Authored(other), Tracked(other), name(other.name) {}
  PassiveSkill& operator=(const PassiveSkill&) = delete;

  // Only PassiveSkillsHolder calls these functions. A passive skill that consists of several others
  // also calls them for its parts.
  void Initialize(Character& character);
  void Update(float deltaTime);
  void Terminate();

  virtual std::shared_ptr<PassiveSkill> GetCopy() const = 0;

  bool Running() const { return running; }
  // The character on which the passive skill runs, or on which it ran last. Event handlers need the
  // owner even after Terminate: if Terminate is called while an event is being raised, the passive
  // skill may receive that event afterwards.
  Character& Owner() const { return *owner; }

  // The text whose key is the name of the PassiveSkillAsset followed by "Description". Each
  // placeholder in it, such as "{percent}", shows the value of the field with that name. Empty for
  // a passive skill that code has made.
  virtual std::string GetDescription() const;
  // The description without colours of its own, for use in a text that is already coloured.
  virtual std::string GetDescriptionNoColor() const { return GetDescription(); }

 protected:
  virtual void OnInitialize() = 0;
  virtual void OnTerminate() {}
  virtual void OnUpdate(float /*deltaTime*/) {}
  // The objects whose fields can replace placeholders in the description. If two of them have a
  // field of the same name, the first one counts.
  virtual std::vector<const engine::Authored*> HoldersOfNumbers() const { return {this}; }

  // Subscriptions made with Listen and modifiers set with SetModifiers end together with the
  // passive skill.
  template <class... Args, class Kind, class... Params>
  void Listen(engine::Event<Args...>& event, void (Kind::*method)(Params...)) {
    auto* self = static_cast<Kind*>(this);
    event.Add(self, method);
    subscriptions.push_back([&event, self, method] { event.Remove(self, method); });
  }
  // Gives the owner these modifiers. They replace the modifiers that this passive skill gave
  // before.
  void SetModifiers(std::vector<StatModifier> modifiers);
  bool HasModifiers() const { return !givenModifiers.empty(); }

  // Applies an effect to a character. If the receiver isn't the owner, the owner counts as the
  // caster, because damage over time depends on the caster's damage.
  void Give(Character& receiver, std::shared_ptr<Effect> effect) const;

 private:
  friend class PassiveSkillAsset;

  std::string name;  // of the PassiveSkillAsset, which sets it
  engine::Ref<Character> owner;
  std::vector<std::function<void()>> subscriptions;
  std::vector<StatModifier> givenModifiers;
  bool running = false;
};

// Each kind of passive skill derives from this class, which can make copies of it:
//
//   class Thorns : public PassiveKind<Thorns> { ... };
//
// A kind that extends another class, such as IncreasedDamage, names that class as the second
// template argument.
template <class Kind, class Base = PassiveSkill>
class PassiveKind : public Base {
 public:
  std::shared_ptr<PassiveSkill> GetCopy() const override {
    return std::make_shared<Kind>(static_cast<const Kind&>(*this));
  }
};

// Limits how often a passive skill does something. The cooldown continues when the passive skill
// ends and starts again. Otherwise a player could skip the cooldown by taking an item off and
// putting it on again.
class PassiveCooldown {
 public:
  bool IsOver(const PassiveSkill& passive) const;
  void Start(const PassiveSkill& passive, float seconds);

 private:
  double end = 0;  // in game time
};

}  // namespace game
