#include "game/effects/passives/PassiveSkill.h"

#include <stdexcept>
#include <utility>

#include "engine/content/ClassInfo.h"
#include "engine/content/Writer.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/core/Localization.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Texts.h"

namespace game {

namespace {

// Replaces placeholders in the text, such as "{percent}", by the values of the object's fields.
void FillInNumbers(std::string& text, const engine::RegisteredClass& known,
                   const engine::Authored& holder) {
  const void* object = known.cast(const_cast<engine::Authored*>(&holder));
  for (const engine::FieldInfo& field : known.info().fields) {
    std::string place = "{" + field.name + "}";
    if (text.find(place) == text.npos) continue;
    engine::Writer number;
    field.write(object, number);
    text = Replace(text, place, Format("{0}", std::stof(number.Result())));
  }
}

}  // namespace

void PassiveSkill::Initialize(Character& character) {
  if (running) throw std::logic_error("This passive skill has been already initialized!");
  owner = &character;
  running = true;
  OnInitialize();
}

void PassiveSkill::Update(float deltaTime) {
  if (running) OnUpdate(deltaTime);
}

void PassiveSkill::Terminate() {
  if (!running) throw std::logic_error("This passive skill has NOT been initialized yet!");
  for (const auto& unsubscribe : std::exchange(subscriptions, {})) unsubscribe();
  SetModifiers({});
  OnTerminate();
  running = false;
}

void PassiveSkill::SetModifiers(std::vector<StatModifier> modifiers) {
  // An event can still reach a passive skill that has just ended. Such a skill must not give
  // modifiers any more.
  if (!running) return;
  // Update givenModifiers before the stats: a change of stats raises events at once, and this
  // passive skill may listen to them.
  Stats& stats = owner->Stats();
  stats.RemoveModifiers(std::exchange(givenModifiers, modifiers));
  stats.AddModifiers(modifiers);
}

void PassiveSkill::Give(Character& receiver, std::shared_ptr<Effect> effect) const {
  Character* caster = &receiver == &Owner() ? nullptr : &Owner();
  receiver.Effectable().TryApplyEffect(std::move(effect), caster);
}

std::string PassiveSkill::GetDescription() const {
  if (name.empty()) return "";
  std::string text = Localize(name + "Description");
  for (const engine::Authored* holder : HoldersOfNumbers()) {
    if (const engine::RegisteredClass* known = engine::ClassOf(*holder)) {
      FillInNumbers(text, *known, *holder);
    }
  }
  return text;
}

bool PassiveCooldown::IsOver(const PassiveSkill& passive) const {
  return passive.Owner().Time().Time() >= end;
}

void PassiveCooldown::Start(const PassiveSkill& passive, float seconds) {
  end = passive.Owner().Time().Time() + static_cast<double>(seconds);
}

}  // namespace game
