// A passive skill that consists of events and actions, which are set in the JSON. When one of the
// events happens, its actions run.
#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"
#include "game/effects/passives/PassiveSkill.h"
#include "game/effects/status/EffectAsset.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Chance.h"

namespace game {
namespace {

// What happens after a PassiveEvent. An action has no state, so all copies of the passive skill
// share it.
class PassiveAction : public engine::Authored {
 public:
  virtual void Call(Character& character) const = 0;
  virtual const engine::Authored* HolderOfNumbers() const { return this; }
};

class GiveEffect : public PassiveAction {
 public:
  void Call(Character& character) const override {
    character.Effectable().TryApplyEffect(effectBase->GetEffect());
  }
  const engine::Authored* HolderOfNumbers() const override { return effectBase.Get(); }

  static void Describe(engine::Description<GiveEffect>& d) {
    d.Needed("effectBase", &GiveEffect::effectBase);
  }

 private:
  engine::Ref<EffectAsset> effectBase;
};
ENGINE_CLASS(GiveEffect);

// Base of the events to which a GenericPassive can react. Each event is itself a small passive
// skill, which listens while it runs.
class PassiveEvent : public PassiveSkill {
 public:
  std::vector<const engine::Authored*> HoldersOfNumbers() const override {
    std::vector<const engine::Authored*> all{this};
    for (const auto& action : actions) all.push_back(action->HolderOfNumbers());
    return all;
  }

  static void Describe(engine::Description<PassiveEvent>& d) {
    d.Field("callChance", &PassiveEvent::callChance)
        .Field("cooldownDuration", &PassiveEvent::cooldownDuration)
        .Needed("actions", &PassiveEvent::actions);
  }

 protected:
  void CallActions() {
    if (!cooldown.IsOver(*this) || !Chance(callChance)) return;
    cooldown.Start(*this, cooldownDuration);
    for (const auto& action : actions) action->Call(Owner());
  }

 private:
  float callChance = 0;
  float cooldownDuration = 0;
  std::vector<std::shared_ptr<const PassiveAction>> actions;
  PassiveCooldown cooldown;
};

class DamageTakenEvent : public PassiveKind<DamageTakenEvent, PassiveEvent> {
 public:
  static void Describe(engine::Description<DamageTakenEvent>& d) { d.Base<PassiveEvent>(); }

 protected:
  void OnInitialize() override {
    Listen(Owner().Stats().health.DamageTakenEvent, &DamageTakenEvent::CallActions);
  }
};
ENGINE_CLASS(DamageTakenEvent);

class GenericPassive : public PassiveKind<GenericPassive> {
 public:
  static void Describe(engine::Description<GenericPassive>& d) {
    d.Needed("passiveEvents", &GenericPassive::passiveEvents);
  }

 protected:
  std::vector<const engine::Authored*> HoldersOfNumbers() const override {
    std::vector<const engine::Authored*> all;
    for (const auto& event : passiveEvents) {
      for (const engine::Authored* each : event->HoldersOfNumbers()) all.push_back(each);
    }
    return all;
  }

  void OnInitialize() override {
    if (ownEvents.empty()) {
      for (const auto& event : passiveEvents) ownEvents.push_back(event->GetCopy());
    }
    for (const auto& event : ownEvents) event->Initialize(Owner());
  }
  void OnTerminate() override {
    for (const auto& event : ownEvents) event->Terminate();
  }

 private:
  std::vector<std::shared_ptr<const PassiveEvent>> passiveEvents;
  // Copies of passiveEvents, made when the passive skill starts for the first time. The copies are
  // kept after its end, so that their cooldowns continue.
  std::vector<std::shared_ptr<PassiveSkill>> ownEvents;
};
ENGINE_CLASS(GenericPassive);

}  // namespace
}  // namespace game
