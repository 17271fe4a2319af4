#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {
namespace {

// The caster waits on guard for a while. An attack from the front then does little damage, and the
// caster strikes back. If nobody attacks, the caster stands without a guard for a moment
// afterwards.
class Riposte : public AttackSkill {
 public:
  Riposte() { damageMultip = 2.5f; }

  static void Describe(engine::Description<Riposte>& d) {
    d.Base<AttackSkill>()
        .Field("guardDuration", &Riposte::guardDuration)
        .Needed("overlapTrigger", &Riposte::overlapTrigger);
  }

 protected:
  void OnInitialized() override {
    Owner().Stats().health.AdditionalHitDataDecrease.Add(this, &Riposte::TurnAside);
  }
  void OnBeforeCast() override { OverrideBody().Facing().Movement(); }
  engine::Routine OnLongAction() override {
    guards = true;
    wasStruck = false;
    for (float left = guardDuration; left > 0 && !wasStruck; left -= Time().Delta()) {
      co_yield engine::NextFrame{};
    }
    if (!wasStruck) co_return;
    constexpr double warning = 0.35, swing = 0.2;
    Mark(overlapTrigger->Bounds());
    co_yield engine::Seconds{warning};
    Animator().Play("Attack");
    co_yield engine::Seconds{swing};
    HitAll(*overlapTrigger);
  }
  void OnAfterAction() override { guards = false; }

 private:
  void TurnAside(HitData& hit) {
    constexpr float share = 0.1f;  // the part of the damage that still gets through
    if (!guards || !hit.attacker || hit.isIndirect || hit.ofArea || hit.reflected) return;
    if ((hit.Center().x - Owner().Object().Position().x) * DirX() < 0) return;
    hit.damage *= share;
    hit.effects = {};
    wasStruck = true;
  }

  float guardDuration = 1.5f;
  engine::Ref<OverlapTrigger> overlapTrigger;
  bool guards = false;
  bool wasStruck = false;
};
ENGINE_CLASS(Riposte);

}  // namespace
}  // namespace game
