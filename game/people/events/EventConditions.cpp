// Conditions that are true during a seasonal event: one for loot, one for objects in locations.
#include "engine/content/Describe.h"
#include "game/loot/LootTree.h"
#include "game/people/events/EventAsset.h"
#include "game/people/events/GameEventHandler.h"
#include "game/world/spawners/ObjectSpawners.h"

namespace game {
namespace {

// Asks the handler on each call and keeps no result, so the answer changes as soon as the active
// events are known. The int argument has no influence.
class LootEventLimiter : public ILootLimit {
 public:
  bool IsFulfilled(int) const override { return GameEventHandler::IsActive(*gameEvent); }

  static void Describe(engine::Description<LootEventLimiter>& d) {
    // Needed, because IsFulfilled dereferences gameEvent without a null check.
    d.Base<ILootLimit>().Needed("gameEvent", &LootEventLimiter::gameEvent);
  }

 private:
  engine::Ref<EventAsset> gameEvent;
};
ENGINE_CLASS(LootEventLimiter);

// Works like LootEventLimiter, but for IValidator. The location passed in isn't examined, so the
// answer is the same everywhere.
class EventValidator : public IValidator {
 public:
  bool Validate(const Location&) const override { return GameEventHandler::IsActive(*gameEvent); }

  static void Describe(engine::Description<EventValidator>& d) {
    d.Base<IValidator>().Needed("gameEvent", &EventValidator::gameEvent);
  }

 private:
  engine::Ref<EventAsset> gameEvent;
};
ENGINE_CLASS(EventValidator);

}  // namespace
}  // namespace game
