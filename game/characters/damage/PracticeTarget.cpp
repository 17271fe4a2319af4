#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/physics/Collider.h"
#include "game/characters/damage/IDamageable.h"

namespace game {
namespace {

// A target for practice, such as a straw dummy. The hero can hit it, but it never breaks.
// Reachable() is false, so that the AI doesn't choose it as a target.
class PracticeTarget : public engine::Component, public IDamageable {
 public:
  game::Side Side() const override { return game::Side::None; }
  bool TakeDamage(const HitData&) override {
    hitEvent();
    return true;
  }
  bool IsAlive() const override { return true; }
  engine::Event<Character*>& DeathEvent() override { return deathEvent; }
  engine::Vector2 Position() const override {
    return engine::RequireComponent<engine::Collider>(*this).Bounds().Center();
  }
  bool Reachable() const override { return false; }

  static void Describe(engine::Description<PracticeTarget>& d) {
    d.Field("hitEvent", &PracticeTarget::hitEvent);
  }

 private:
  engine::AuthoredEvent<> hitEvent;
  engine::Event<Character*> deathEvent;  // never raised
};
ENGINE_CLASS(PracticeTarget);

}  // namespace
}  // namespace game
